import { reactive } from 'vue'

/** What a page has to fetch before it can show it: `start` runs at the opening, and again after a failure. */
export function useLoad(fetch: () => Promise<unknown>) {
  const load = reactive({ state: 'loading' as 'loading' | 'done' | 'error', start })
  async function start(): Promise<void> {
    load.state = 'loading'
    try {
      await fetch()
      load.state = 'done'
    } catch (failure) {
      load.state = 'error'
      // A fault of our own is the error hook's.
      if (failure instanceof Error) throw failure
    }
  }
  return load
}
export type Load = ReturnType<typeof useLoad>
