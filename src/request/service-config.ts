import { protocol, setEnv, setRZEnv } from '@env/index'
import { readStorage, writeStorage } from '@/platform/storage'

export interface ServicesConfig {
  isOpenEncryption: boolean
  /** Marks every encoded body. */
  nonceStr: string
  encryptionType: string
  /** Empty: the edition's own application id. */
  appId: string
  /** Credentials are encrypted with SM2 instead of RSA. */
  isNationalSecret: boolean | number
  servicesUrl: string
  rzServicesUrl: string
}

const ofBuild: ServicesConfig = {
  isOpenEncryption: true,
  nonceStr: protocol.nonceStr,
  encryptionType: 'base64',
  appId: '',
  isNationalSecret: false,
  servicesUrl: '',
  rzServicesUrl: '',
}

/**
 * The one live record: the platform's answer is written into it, and the next request follows it. Until the answer is
 * there, and when it doesn't come, the last one holds.
 */
export const servicesConfig: ServicesConfig = { ...ofBuild, ...lastAnswer() }

function lastAnswer(): Partial<ServicesConfig> {
  const stored = readStorage<Partial<ServicesConfig>>('servicesConfig') ?? {}
  // A new build renews the bases, which have keys of their own, and the marker: with the old one nobody could read it.
  const isUsable = ([name, value]: [string, unknown]) =>
    name in ofBuild && !/Url$|^nonceStr$/.test(name) && value !== null && value !== ''
  return Object.fromEntries(Object.entries(stored).filter(isUsable))
}

/** Where the start-up keeps the two service bases of the build. */
export const BASE_KEYS = { main: 'servicesUrl', second: 'rzServicesUrl' }

export const getTravelServiceUrl = (): string => resolveBase('servicesUrl', BASE_KEYS.main, setEnv)
export const getRzServiceUrl = (): string => resolveBase('rzServicesUrl', BASE_KEYS.second, setRZEnv)

function resolveBase(field: 'servicesUrl' | 'rzServicesUrl', key: string, baseOfBuild: () => string): string {
  servicesConfig[field] ||= readStorage<string>(key) ?? ''
  if (!servicesConfig[field]) {
    servicesConfig[field] = baseOfBuild()
    writeStorage(key, servicesConfig[field])
  }
  return servicesConfig[field]
}
