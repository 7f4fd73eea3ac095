import { watch } from 'vue'
import type { TripToReimburse } from '@/api/records/home'
import { forgetOnLogout } from '@/session'

/** Shows something, and settles once the person is done with it. */
type Notice = () => Promise<unknown>

/** What people are told without having asked: one after the other, and only while they look at the home page. */
export function useNotices(isInFront: () => boolean) {
  const waiting = new Map<string, Notice>()
  let told: string | undefined

  async function tellNext(): Promise<void> {
    const [next] = waiting
    if (!next || told || !isInFront()) return
    const [name, notice] = next
    waiting.delete(name)
    told = name
    try {
      await notice()
    } finally {
      told = undefined
      void tellNext()
    }
  }
  watch(isInFront, () => void tellNext())

  /** What still waits under this name gives way to the newer notice; what is being read is not told again. */
  return (name: string, notice: Notice): void => {
    if (name === told) return
    waiting.set(name, notice)
    void tellNext()
  }
}

let toldTrips: string[] = []
forgetOnLogout(() => (toldTrips = []))
/**
 * The home page opens anew after each application that was sent. What has been told of a trip is no news then, nor is that
 * another one was handed over.
 */
export const areNews = (trips: readonly TripToReimburse[]): boolean =>
  trips.some((trip) => !toldTrips.includes(JSON.stringify(trip)))
export const rememberTold = (trips: readonly TripToReimburse[]) =>
  (toldTrips = trips.map((trip) => JSON.stringify(trip)))

let isAsked = false
forgetOnLogout(() => (isAsked = false))
/** Before it is overdue, once is enough, however often the home page opens anew. */
export const isAskedToConfirm = (): boolean => isAsked
export const rememberAsked = () => (isAsked = true)
