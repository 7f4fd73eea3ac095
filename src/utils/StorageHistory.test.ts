/*
 * Fills short histories through the public calls and reads them back, oldest first. The tests
 * share one storage key, which is emptied before each.
 */
import { beforeEach, expect, it } from 'vitest'
import { StorageHistory } from './StorageHistory'

const key = 'recent'
beforeEach(() => StorageHistory.removeStorageSync(key))

it('drops the oldest entry of a full list, and leaves a known one in its place', () => {
  const cities = () => StorageHistory.getUsedCacheData<{ ckey: string | number }>(key).map(({ ckey }) => ckey)
  expect(cities()).toEqual([])
  // 1, 2 and 3 fill the list; '1' loosely equals 1 and changes nothing; 4 then pushes out 1.
  for (const ckey of [1, 2, 3, '1', 4]) StorageHistory.setUsedCacheData(key, { ckey }, 'ckey', 3)
  expect(cities()).toEqual([2, 3, 4])
})

it('may tell entries apart by two fields', () => {
  const trips = [
    { from: 'a', to: 'b' },
    { from: 'a', to: 'c' },
    { from: 'a', to: 'b' },
  ]
  for (const trip of trips) StorageHistory.setUsedCacheData2(key, trip, 'from', 'to', 5)
  expect(StorageHistory.getUsedCacheData(key)).toEqual(trips.slice(0, 2))
})
