import { ref } from 'vue'
import { onLoad } from '@/platform/navigation'
import { readHandOver, type HandOver } from './hand-over'

/** The life of a page that people only pass: it works by itself, and what has failed can be tried again. */
export function usePassage(pass: (handOver: HandOver) => Promise<unknown>) {
  const state = ref<'working' | 'failed' | 'done'>('working')
  let handOver: HandOver = {}
  let latest: () => Promise<unknown>

  async function run(work: () => Promise<unknown>): Promise<void> {
    latest = work
    state.value = 'working'
    try {
      await work()
      state.value = 'done'
    } catch (failure) {
      state.value = 'failed'
      // A fault of our own is the error hook's.
      if (failure instanceof Error) throw failure
    }
  }
  const start = (): Promise<void> => run(() => pass(handOver))

  onLoad((query) => {
    handOver = readHandOver(query)
    return start()
  })
  return { state, run, start, retry: () => run(latest) }
}
