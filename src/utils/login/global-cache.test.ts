/*
 * Fills the storage with entries that must outlive a change of version and others that must not,
 * then compares the keys that `clearCacheOfOlderVersion` leaves.
 */
import { sysConfigTravel } from '@env/index'
import { afterEach, expect, test } from 'vitest'
import { readStorage, removeStorage, storageKeys, writeStorage } from '@/platform/storage'
import { setTheme, store } from '@/store'
import { clearCacheOfOlderVersion } from './global-cache'

const flag = `clearStorageFlag${sysConfigTravel.version}`
afterEach(() => {
  storageKeys().forEach(removeStorage)
  setTheme('lum-blue')
})

test('a new version begins with an empty cache, but with the session, the theme and what people have asked', () => {
  const kept = {
    loginTallowenContext: { LoginContext: {} },
    menuList: [],
    keptForSession: ['costDraft'],
    costDraft: 'half a cost',
    payments: { 7: 1 },
    heldBudget: { id: '7' },
    hasTipResetPasswordDV: true,
    'smart/138-messageMap': {},
  }
  // The theme goes from `current-theme` into the store before that key is deleted, so 'lum-green'
  // is looked for there. A flag for 2.4.8 doesn't stop the clearing.
  const older = { 'current-theme': 'lum-green', jsError: [], 'clearStorageFlag2.4.8': true }
  for (const [key, value] of Object.entries({ ...kept, ...older })) writeStorage(key, value)

  clearCacheOfOlderVersion()
  expect(storageKeys().toSorted()).toEqual(
    [...Object.keys(kept), flag, 'rzServicesUrl', 'servicesUrl'].toSorted(),
  )
  expect(readStorage('loginTallowenContext')).toEqual(kept.loginTallowenContext)
  expect(store.activeTheme).toBe('lum-green')

  // The flag is set by now: the second call returns at once and leaves `jsError`, which the first
  // one deleted.
  writeStorage('jsError', [])
  clearCacheOfOlderVersion()
  expect(storageKeys()).toContain('jsError')
})
