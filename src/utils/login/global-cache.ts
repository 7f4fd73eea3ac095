import { setEnv, setRZEnv, sysConfigTravel } from '@env/index'
import { globalData } from '@/global-data'
import { readStorage, removeStorage, storageKeys, writeStorage } from '@/platform/storage'
import { BASE_KEYS } from '@/request'
import { keysOfSession } from '@/session'
import { setTheme } from '@/store'
import { isOfKeptHome } from './kept-home'

/**
 * No copies of what the platform has: a budget that is still to be given back, a logout, records and payments that it may not
 * have heard of, and that a host app answers for the person.
 */
const OWN = ['heldBudget', 'owedLogout', 'sentUnheard', 'unheardRide', 'payments', 'tel', 'token', 'source']
const KEPT = ['menuList', 'hasTipResetPasswordDV', ...OWN]
const doneFlag = (): string => `clearStorageFlag${sysConfigTravel.version}`

/** The bases of this build replace whatever an earlier one stored. */
export function storeServiceBases(): void {
  writeStorage(BASE_KEYS.main, setEnv())
  writeStorage(BASE_KEYS.second, setRZEnv())
}

/** Empties the cache but keeps the session, with what it has stored: half a cost, for example. */
export function clearGlobalCache(): void {
  const kept = [...KEPT, ...keysOfSession()]
  setTheme(readStorage<string>('current-theme') || 'lum-blue')
  for (const key of storageKeys()) {
    if (kept.includes(key)) continue
    removeStorage(key)
    console.log(`已删除缓存: ${key}`)
  }
  storeServiceBases()
  globalData.reqExceptionCount = 0
  writeStorage(doneFlag(), true)
}

const isConversation = (key: string): boolean => key.endsWith('-messageMap')

/**
 * A new version may read its cache differently, so each begins with an empty one. A new phone has none. What the home page
 * has shown last stays: just when all files are new, its first frame must not wait for the platform as well. And so do
 * conversations with the assistant, which are nowhere else.
 */
export function clearCacheOfOlderVersion(): void {
  if (readStorage(doneFlag())) return
  const kept = storageKeys()
    .filter((key) => isOfKeptHome(key) || isConversation(key))
    .map((key) => [key, readStorage(key)] as const)
  if (storageKeys().length) clearGlobalCache()
  else writeStorage(doneFlag(), true)
  for (const [key, value] of kept) writeStorage(key, value)
}
