import { watch } from 'vue'
import { timestamp } from '@/platform/clock'
import { onUnload } from '@/platform/navigation'
import { onForeignWrite, readStorage, removeStorage } from '@/platform/storage'
import { getLoginContextSync, keepForOwner } from '@/session'
import { isInDoubtSince } from '@/utils/unheard'

interface Kept<Values> {
  /** Which form it was. */
  place: string
  values: Values
  at: number
  /** When it was begun: another window that goes on with it has the same. */
  begun: number
}

/**
 * What somebody was typing when the phone closed the app. Photos are too large to be kept. Called while the page is built:
 * whoever closes it has sent what was typed, or was asked whether to drop it.
 */
export function useKeptDraft<Values>(key: string) {
  let own: Pick<Kept<Values>, 'place' | 'begun'> | undefined
  const findAt = (place: string | undefined): Kept<Values> | undefined => {
    const kept = readStorage<Kept<Values>>(key)
    return kept?.place === place ? kept : undefined
  }

  let stop: (() => void) | undefined
  function drop(): void {
    stop?.()
    if (findAt(own?.place)) removeStorage(key)
  }
  onUnload(drop)

  const stopListening = onForeignWrite<Kept<Values>>(key, (before, now) => {
    const isOwn = !!before && before.place === own?.place && before.begun === own.begun
    // It goes with the session, too.
    if (isOwn && !now && getLoginContextSync()) draft.isDoneElsewhere = true
  })
  onUnload(stopListening)

  const draft = {
    /** For the form's sender, which asks then. */
    isDoneElsewhere: false,
    /** `isSent`: since it was typed it has left the phone, and may have arrived. */
    find(place: string): { values: Values; isSent: boolean } | undefined {
      const kept = findAt(place)
      return kept && { values: kept.values, isSent: isInDoubtSince(kept.at) }
    },
    /** From now on what is typed is kept. `read` answers nothing as long as there is nothing to lose. */
    keep(place: string, read: () => Values | undefined): void {
      stop?.()
      const { begun } = (own = { place, begun: findAt(place)?.begun ?? timestamp() })
      stop = watch(read, (values) => {
        if (values) keepForOwner(key, { place, values, at: timestamp(), begun } satisfies Kept<Values>)
      })
    },
    /** Once it is sent. */
    drop,
  }
  return draft
}
