/**
 * Synchronous key-value storage that keeps the type of what it holds.
 *
 * Everything lies under a prefix of the app's own, because other apps share the browser's origin. Where the browser
 * refuses to keep a value (private mode, full store), it lives in memory until the app ends: a session survives that.
 */
const PREFIX = 'travel:'
const memory = new Map<string, string>()

function browserStore(): Storage | undefined {
  try {
    return globalThis.localStorage
  } catch {
    return undefined
  }
}

export function readStorage<T = unknown>(key: string): T | undefined {
  return parse<T>(memory.get(key) ?? readPersisted(key))
}

function parse<T>(text: string | null | undefined): T | undefined {
  try {
    return text ? (JSON.parse(text) as T) : undefined
  } catch {
    return undefined
  }
}

function readPersisted(key: string): string | undefined {
  try {
    return browserStore()?.getItem(PREFIX + key) ?? undefined
  } catch {
    return undefined
  }
}

/** `undefined` removes the key. */
export function writeStorage(key: string, value: unknown): void {
  fitsInStorage(key, value)
}

/** The same; false where the store is full. Whoever keeps much can make room then, and write again. */
export function fitsInStorage(key: string, value: unknown): boolean {
  const text = JSON.stringify(value)
  if (text === undefined) {
    removeStorage(key)
    return true
  }
  const store = browserStore()
  try {
    store?.setItem(PREFIX + key, text)
    if (store) memory.delete(key)
    else memory.set(key, text)
    return true
  } catch {
    memory.set(key, text)
    return false
  }
}

export function removeStorage(key: string): void {
  memory.delete(key)
  try {
    browserStore()?.removeItem(PREFIX + key)
  } catch {
    // A store that refuses access holds nothing of ours.
  }
}

/** Tells what a key held before another window of the app changed it, and since then. What it answers ends that. */
export function onForeignWrite<T>(
  key: string,
  react: (before: T | undefined, now: T | undefined) => void,
): () => void {
  const listen = (event: StorageEvent) => {
    if (event.key === PREFIX + key) react(parse<T>(event.oldValue), parse<T>(event.newValue))
  }
  window.addEventListener('storage', listen)
  return () => window.removeEventListener('storage', listen)
}

export function storageKeys(): string[] {
  const keys = new Set(memory.keys())
  try {
    const store = browserStore()
    for (let i = 0; i < (store?.length ?? 0); i++) {
      const key = store!.key(i)
      if (key?.startsWith(PREFIX)) keys.add(key.slice(PREFIX.length))
    }
  } catch {
    // See above.
  }
  return [...keys]
}
