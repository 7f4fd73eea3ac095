import type { Id } from '@/api/records/common'
import { Refused } from '@/api/refusal'
import { isEmpty, looseEqual } from './commonUtil'
import { retryOnce } from './retry-once'
import { mayBeDone } from './tell-failure'

/** By what the platform shows that something has arrived whose answer was lost. */
export interface Expected<Stored extends { id?: Id }, Result> {
  /** Set for a draft or a change: it has arrived when this record is as it was sent. Anything else is a new record. */
  id?: Id
  /**
   * What the person has typed and chosen, under the names that the stored record has for it. It may be kept with more than
   * that; an empty value is the same as none.
   */
  contents: object
  /**
   * The record under this `id`, or the newest of those among which a new one will stand; only such as are in the state that
   * the sending brings about. It rejects where the platform doesn't say.
   */
  read(): Promise<readonly Stored[]>
  /** The records that were there before, where the last check has just read them. */
  known?: readonly (Id | undefined)[]
  /** The form as it was sent, so that `findEarlier` can say whether it was edited since. */
  typed?: unknown
  /** How many records are made at once. */
  count?: number
  /** What `send` gives in place of the lost answer. */
  result(stored: Stored): Result
}

/**
 * For what must not be there twice. After a lost answer nobody knows whether the platform has done its work, so it is
 * looked for: at once, and again before anything else is sent from the same form. A page has one for each form:
 *
 *     const sending = sendingOnce<Id>()
 *     const earlier = await sending.findEarlier(form)
 *     if (earlier) return done(earlier.result)   // `isEdited`: what was written since has not been sent
 *     const id = await sending.send(async () => (await write.submitBill(record))!.id, {
 *       typed: { ...form },
 *       contents: { reason, endCity },
 *       read: async () => (await read.getBills({ pageNum: 0, pageSize: 10 }))?.rows ?? [],
 *       result: (stored) => stored.id,
 *     })
 *
 * `send` rejects with the refusal, or with what has failed; the work itself tells nothing.
 */
export function sendingOnce<Result>() {
  let lost: Attempt<Result> | undefined
  let isUnsure = false

  return {
    /** What an earlier attempt has brought about after all. Rejects where the platform doesn't say. */
    async findEarlier(typed?: unknown): Promise<{ result: Result; isEdited: boolean } | undefined> {
      const found = lost && (await retryOnce(lost.find))
      return found && { ...found, isEdited: !looseEqual(lost!.typed, typed) }
    },

    /** Whether the last answer was lost, and nobody could say what became of it. */
    isUnsure: () => isUnsure,

    async send<Stored extends { id?: Id }>(
      work: () => Promise<Result>,
      expected: Expected<Stored, Result>,
    ): Promise<Result> {
      isUnsure = false
      // What the first attempt has found there is still what was there before any of them.
      const known = lost?.known ?? expected.known ?? (expected.id ? [] : idsOf(await expected.read()))
      const attempt = { known, typed: expected.typed, find: () => find(expected, known) }
      try {
        const result = await work()
        lost = undefined
        return result
      } catch (failure) {
        const found = await lookFor(attempt, failure)
        if (!found) throw failure
        lost = undefined
        return found.result
      }
    },
  }

  async function lookFor(attempt: Attempt<Result>, failure: unknown): Promise<Found<Result>> {
    // Over a connection that breaks, a browser sends a request a second time without a word: what is refused is the copy.
    if (failure instanceof Refused) return attempt.find().catch(() => undefined)
    if (!mayBeDone(failure)) return undefined
    lost = attempt
    try {
      return await lookTwice(attempt.find)
    } catch {
      isUnsure = true
      return undefined
    }
  }
}

export type SendingOnce<Result> = ReturnType<typeof sendingOnce<Result>>

type Found<Result> = { result: Result } | undefined
interface Attempt<Result> {
  known: readonly (Id | undefined)[]
  typed: unknown
  find(): Promise<Found<Result>>
}

const idsOf = (records: readonly { id?: Id }[]) => records.map(({ id }) => id)

async function find<Stored extends { id?: Id }, Result>(
  { id, contents, read, count = 1, result }: Expected<Stored, Result>,
  known: readonly (Id | undefined)[],
): Promise<Found<Result>> {
  const isMeant = (stored: Stored) =>
    id ? looseEqual(stored.id, id) : !known.some((one) => looseEqual(one, stored.id))
  const arrived = (await read()).filter((stored) => isMeant(stored) && holds(stored, contents))
  return arrived.length && arrived.length >= count ? { result: result(arrived[0]!) } : undefined
}

/** Whether a stored value is what was sent, whatever else the platform has written beside it. */
function holds(stored: unknown, sent: unknown): boolean {
  if (isEmpty(sent)) return isEmpty(stored)
  if (typeof sent !== 'object' || typeof stored !== 'object' || !stored) return looseEqual(stored, sent)
  if (Array.isArray(sent) && sent.length !== (stored as unknown[]).length) return false
  return Object.entries(sent!).every(([name, value]) => holds(stored[name as never], value))
}

/** What has been done may show only a moment later, and a line that has lost an answer loses questions, too. */
async function lookTwice<Result>(look: () => Promise<Found<Result>>): Promise<Found<Result>> {
  const found = await look().catch(() => undefined)
  if (found) return found
  await new Promise((resolve) => setTimeout(resolve, 2000))
  return look()
}
