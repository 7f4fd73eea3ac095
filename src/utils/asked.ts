import { shallowReactive } from 'vue'
import { pause } from '@/platform/idle'
import { TransportError } from '@/platform/transport-error'

/** What somebody has asked the platform for: to show as soon as it is there, and to decide by. */
export interface Asked<Data> {
  /** To show. Undefined until the first answer; then it stays until the next one is there. */
  data: Data | undefined
  state: 'loading' | 'done' | 'error'
  again(): Promise<void>
  /** To lay out a page that would jump otherwise: waits for the answer, but for a second at most. A later one shows in `data`. */
  soon(): Promise<void>
  /**
   * The answer, if it is there within a second. A later one is lost for good, so this is for what is settled once, or would
   * move what people are about to tap: whoever takes it says which.
   */
  inTime(): Promise<Data | undefined>
  /** To decide. Waits for the answer, asks again where it was lost, and rejects when it can't be had. */
  known(): Promise<Data>
}

/**
 * Asks at once, without holding up the page. Whoever books, applies, changes or cancels decides by `known()`, since what
 * isn't known yet is no "no":
 *
 *     const settings = ask(() => readSettings(parameters))
 *     await settings.soon()                                  the page shows with it, or after a second without it
 *     <Invoice v-if="settings.data?.showsInvoice" />         and fills it in when it comes
 *     const { isJudged } = await settings.known()            whoever decides waits for it
 *
 * Where what is asked for changes, as with the days of a stay, ask anew instead of `again`: nobody decides by the answer
 * to an earlier question. `isWanted`: whether anybody still waits for it.
 */
export function ask<Data>(question: () => Promise<Data>, isWanted = () => true): Asked<Data> {
  let failure: unknown
  /** So many ask again where an answer is lost: its failure isn't the last word, and doesn't show. */
  let insisting = 0
  const work = inTurn(async () => {
    try {
      const data = await question()
      if (isWanted()) Object.assign(asked, { data, state: 'done' })
    } catch (reason) {
      failure = reason
      if (isWanted() && !insisting) asked.state = 'error'
      // A fault of our own is the error hook's.
      if (reason instanceof Error && !(reason instanceof TransportError)) throw reason
    }
  })
  const asked: Asked<Data> = shallowReactive({
    data: undefined,
    state: 'loading',
    again: work.next,
    async soon() {
      await Promise.race([work.running(), pause(LONGEST_WAIT)])
    },
    async inTime() {
      await asked.soon()
      return asked.data
    },
    async known() {
      insisting++
      try {
        for (let tries = 2; tries && asked.data === undefined && isWanted(); tries--) await work.current()
      } finally {
        if (!--insisting && isWanted() && asked.state === 'loading') asked.state = 'error'
      }
      if (asked.data === undefined || !isWanted()) throw failure
      return asked.data
    },
  })
  void work.next()
  return asked
}

/** Nobody takes a page for stuck that shows within this time. */
const LONGEST_WAIT = 1000

/** One after the other: whoever asks meanwhile wants to know how things stand afterwards, and all of them ask once. */
function inTurn(work: () => Promise<void>) {
  let running: Promise<void> | undefined
  let following: Promise<void> | undefined
  const start = (): Promise<void> => (running = work().finally(() => (running = undefined)))
  const startNext = (): Promise<void> => {
    following = undefined
    return start()
  }
  return {
    next: (): Promise<void> => (running ? (following ??= running.then(startNext, startNext)) : start()),
    current: (): Promise<void> => running ?? start(),
    running: (): Promise<void> | undefined => running,
  }
}
