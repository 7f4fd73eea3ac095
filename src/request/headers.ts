import { protocol, sysConfigTravel } from '@env/index'
import { timestamp } from '@/platform/clock'
import { getLoginContextSync } from '@/session'
import { rsaEncryptLong } from './ciphers'
import { servicesConfig } from './service-config'

export type Headers = Record<string, string>

/** How a request says that nobody is logged in. */
export const NOBODY = '-1'

/** Tells who asks, and proves the application by its encrypted id and time. */
export async function getDefHeader(): Promise<Headers> {
  const { defaultAppId } = sysConfigTravel
  const appId = servicesConfig.appId || defaultAppId
  const seconds = String(Math.floor(timestamp() / 1000))
  const user = getLoginContextSync()?.LoginContext
  return {
    timeTemp: seconds,
    secretKey: await rsaEncryptLong(appId + seconds),
    'Content-Type': 'application/json;charset=UTF-8',
    loginCid: user?.loginOrgId ?? NOBODY,
    loginUserId: user?.userId ?? NOBODY,
    [protocol.appClientHeader]: 'true',
    ...(appId === defaultAppId && { defaultAppId }),
  }
}
