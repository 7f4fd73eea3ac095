/*
 * Stores an account name, encoded twice in Base64, beside a flag that says it is to be remembered.
 * Each login form has its own pair of keys.
 */
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { base64Decode, base64Encode } from '@/request'

export interface AccountKeys {
  account: string
  flag: string
}
export const passwordKeys: AccountKeys = { account: 'mobileH5key', flag: 'userNameRememberAccount' }
export const smsKeys: AccountKeys = { account: 'mobilePhoneKey', flag: 'mobilePhoneRememberAccount' }

/** The account that the person asked to remember, else an empty text. */
export function readAccount({ account, flag }: AccountKeys): string {
  const kept = readStorage<string>(account)
  // Needs both the flag and a kept name, then undoes the two rounds of encoding from
  // `saveAccount`.
  return readStorage(flag) && kept ? base64Decode(base64Decode(kept)) : ''
}

export function saveAccount({ account, flag }: AccountKeys, name: string, isRemembered: boolean): void {
  // Removes an earlier name too, not just the flag.
  if (!isRemembered) return [account, flag].forEach(removeStorage)
  writeStorage(account, base64Encode(base64Encode(name)))
  writeStorage(flag, true)
}
