import { watch } from 'vue'
import { timestamp } from '@/platform/clock'
import { onUnload } from '@/platform/navigation'
import { readStorage, removeStorage } from '@/platform/storage'
import { keepForSession } from '@/session'
import { isInDoubtSince } from '@/utils/unheard'

interface Kept<Values> {
  /** Which form it was. */
  place: string
  values: Values
  at: number
}

/**
 * What somebody was typing when the phone closed the app. Photos are too large to be kept. Called while the page is built:
 * whoever closes it has sent what was typed, or was asked whether to drop it.
 */
export function useKeptDraft<Values>(key: string) {
  let stop: (() => void) | undefined
  function drop(): void {
    stop?.()
    removeStorage(key)
  }
  onUnload(drop)

  return {
    /** `isSent`: since it was typed it has left the phone, and may have arrived. */
    find(place: string): { values: Values; isSent: boolean } | undefined {
      const kept = readStorage<Kept<Values>>(key)
      return kept?.place === place ? { values: kept.values, isSent: isInDoubtSince(kept.at) } : undefined
    },
    /** From now on what is typed is kept. `read` answers nothing as long as there is nothing to lose. */
    keep(place: string, read: () => Values | undefined): void {
      stop?.()
      stop = watch(read, (values) => {
        if (values) keepForSession(key, { place, values, at: timestamp() } satisfies Kept<Values>)
      })
    },
    /** Once it is sent. */
    drop,
  }
}
