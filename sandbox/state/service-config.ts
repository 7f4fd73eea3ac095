import { settings } from '../settings.ts'
import { memory } from './platform.ts'

/** What the platform tells its clients about itself when they start. */
export const serviceConfigOf = memory(() => ({
  isOpenEncryption: true,
  nonceStr: settings.nonceStr,
  /** "base64", "sm2", "sm4" or "base64P". */
  encryptionType: 'base64',
  appId: '',
  /** 1: names and passwords come under SM2, otherwise under RSA. */
  isNationalSecret: 0,
  /** 1: password only, 2: SMS code only, 3: password first, 5: password and SMS code together, other: SMS code first. */
  loginMode: 3,
}))
