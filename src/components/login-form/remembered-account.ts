import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { base64Decode, base64Encode } from '@/request'

interface Keys {
  account: string
  flag: string
}
export const passwordKeys: Keys = { account: 'mobileH5key', flag: 'userNameRememberAccount' }
export const smsKeys: Keys = { account: 'mobilePhoneKey', flag: 'mobilePhoneRememberAccount' }

/** The account that the person asked to remember, else an empty text. */
export function readAccount({ account, flag }: Keys): string {
  const kept = readStorage<string>(account)
  return readStorage(flag) && kept ? base64Decode(base64Decode(kept)) : ''
}

export function saveAccount({ account, flag }: Keys, name: string, isRemembered: boolean): void {
  if (!isRemembered) return [account, flag].forEach(removeStorage)
  writeStorage(account, base64Encode(base64Encode(name)))
  writeStorage(flag, true)
}
