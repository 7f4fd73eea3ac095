import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { looseEqual } from './commonUtil'

/** Recent entries under a storage key (searches, cities, keywords), the oldest first. */
export const StorageHistory = {
  getUsedCacheData: <T = unknown>(key: string): T[] => readStorage<T[]>(key) ?? [],

  /** Adds the record, and drops the oldest of a full list. One that stands there already keeps its place. */
  setUsedCacheData<T extends object>(key: string, record: T, field: keyof T, max: number): void {
    add(key, record, [field], max)
  },

  /** Two records are the same when both fields are. */
  setUsedCacheData2<T extends object>(
    key: string,
    record: T,
    field: keyof T,
    second: keyof T,
    max: number,
  ): void {
    add(key, record, [field, second], max)
  },

  removeStorageSync(key: string): void {
    if (key) removeStorage(key)
  },
}

function add<T extends object>(key: string, record: T, fields: (keyof T)[], max: number): void {
  const list = StorageHistory.getUsedCacheData<T>(key)
  if (list.some((entry) => fields.every((field) => looseEqual(entry[field], record[field])))) return
  writeStorage(key, [...(list.length >= max ? list.slice(1) : list), record])
}
