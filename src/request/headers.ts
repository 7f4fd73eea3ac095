import { protocol, sysConfigTravel } from '@env/index'
import { timestamp } from '@/platform/clock'
import { getLoginContextSync, loginContext } from '@/session'
import { rsaEncryptLong } from './ciphers'
import { servicesConfig } from './service-config'

export type Headers = Record<string, string>

/** How a request says that nobody is logged in. */
const NOBODY = '-1'

let proof: { of: string; secretKey: Promise<string> } | undefined
/** A page asks many questions at once: for those of one second the slow cipher runs once. */
function prove(text: string): Promise<string> {
  if (proof?.of !== text) {
    proof = { of: text, secretKey: rsaEncryptLong(text) }
    // A lost line: the next question tries again.
    proof.secretKey.catch(() => (proof = undefined))
  }
  return proof.secretKey
}

/** Tells who asks, and proves the application by its encrypted id and time. */
export async function getDefHeader(): Promise<Headers> {
  const { defaultAppId } = sysConfigTravel
  const appId = servicesConfig.appId || defaultAppId
  const seconds = String(Math.floor(timestamp() / 1000))
  const user = getLoginContextSync()?.LoginContext
  return {
    timeTemp: seconds,
    secretKey: await prove(appId + seconds),
    'Content-Type': 'application/json;charset=UTF-8',
    loginCid: user?.loginOrgId ?? NOBODY,
    loginUserId: user?.userId ?? NOBODY,
    [protocol.appClientHeader]: 'true',
    ...(appId === defaultAppId && { defaultAppId }),
  }
}

/** Whoever has logged out, or in as somebody else, hears nothing more of what was asked before. */
export function isOfEarlierSession({ loginUserId = NOBODY, loginCid }: Headers = {}): boolean {
  const { userId, loginOrgId } = loginContext()
  return loginUserId !== NOBODY && (loginUserId !== userId || loginCid !== loginOrgId)
}
