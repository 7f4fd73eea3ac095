import type { Id } from '@/api/records/common'
import { Refused } from '@/api/refusal'
import { getLan } from '@/locales'
import { onShow } from '@/platform/navigation'
import { loginContext } from '@/session'
import { isEmpty, isOn, looseEqual } from './commonUtil'
import { formatDate, readDate } from './date-format'
import { modal, withLoading } from './ModalsManager'
import { retryOnce } from './retry-once'
import { mayBeDone } from './tell-failure'

// ---- by what the platform shows that something has arrived ----

type Ids = readonly (Id | undefined)[]
type Found<Result> = { result: Result } | undefined

/** Made by `added`, `changed` or `reached`; nothing else is known again. */
export interface Arrival<Result> {
  /** What was there before, and so isn't what is sent now. */
  before(): Promise<Ids>
  /**
   * `isRefused`: the platform has said no. Then something alike was perhaps made on another phone, and only what equals all
   * that was chosen is a copy of this sending.
   */
  find(known: Ids, isRefused: boolean): Promise<Found<Result>>
}

/** What was typed and chosen, under the names that the stored record has for it: something at least. */
export type Facts<Stored> = { [Name in keyof Stored]?: unknown } & {
  [Name in keyof Stored]-?: Record<Name, unknown>
}[keyof Stored]

interface Added<Stored extends { id?: Id }, Result, Whole extends object> {
  /** The newest of those among which it will stand, in the state that the sending brings about. Rejects where the platform doesn't say. */
  among(): Promise<readonly Stored[]>
  /** The field that says who has made one; `null` where the list has only this person's own. */
  maker: keyof Stored | null
  /**
   * For whom, what and when, as far as the list says it. Details that the platform may word otherwise stay out: it would
   * take a second one.
   */
  facts: Facts<Stored>
  /**
   * What was chosen besides: after a refusal that has to be the same, too. `read` asks the record itself for what its list
   * leaves out.
   */
  details?: { read?(stored: Stored): Promise<Whole>; facts: Facts<NoInfer<Whole>> }
  /** The records that were there before, where the last check has just read them. */
  known?: Ids
  /** How many are made at once. */
  count?: number
  result(stored: Stored): Result
}

/** A record that wasn't there before. */
export function added<Stored extends { id?: Id }, Result, Whole extends object = Stored>({
  among,
  maker,
  facts,
  details,
  known: given,
  count = 1,
  result,
}: Added<Stored, Result, Whole>): Arrival<Result> {
  const isOwn = (record: { [Name in keyof Stored]?: unknown }) =>
    maker === null || isEmpty(record[maker]) || looseEqual(record[maker], loginContext().userId)

  async function isCopy(stored: Stored): Promise<boolean> {
    if (!details) return true
    const whole = details.read ? await details.read(stored) : stored
    return isOwn(whole) && holds(whole, details.facts)
  }

  return {
    before: async () => given ?? (await retryOnce(among)).map(({ id }) => id),
    async find(known, isRefused) {
      const alike = (await among()).filter(
        (stored) => !known.some((one) => looseEqual(one, stored.id)) && isOwn(stored) && holds(stored, facts),
      )
      const areCopies = isRefused && (await Promise.all(alike.map(isCopy)))
      const arrived = areCopies ? alike.filter((_, at) => areCopies[at]) : alike
      return arrived.length >= count ? { result: result(arrived[0]!) } : undefined
    },
  }
}

interface Changed<Stored, Result> {
  /** The record, once it is in the state that the sending brings about. */
  now(): Promise<Stored | null | undefined>
  /** All that can be typed and chosen: the platform refuses a second one, and somebody else's words aren't this person's. */
  facts: Facts<Stored>
  result(stored: Stored): Result
}

/** New contents, or an end, of something that is there. */
export const changed = <Stored extends object, Result>({
  now,
  facts,
  result,
}: Changed<Stored, Result>): Arrival<Result> => ({
  before: async () => [],
  async find() {
    const stored = await now()
    return stored && holds(stored, facts) ? { result: result(stored) } : undefined
  },
})

/** A state in which it no longer matters who has brought it about: cancelled, withdrawn, on the list. */
export const reached = (isReached: () => Promise<boolean>): Arrival<undefined> => ({
  before: async () => [],
  find: async () => ((await isReached()) ? { result: undefined } : undefined),
})

/** Whether a stored value is what was sent, whatever else the platform has written beside it. */
function holds(stored: unknown, sent: unknown): boolean {
  if (isEmpty(sent)) return isEmpty(stored)
  if (typeof sent !== 'object' || typeof stored !== 'object' || !stored) return isSame(stored, sent)
  if (Array.isArray(sent) && sent.length !== (stored as unknown[]).length) return false
  return Object.entries(sent!).every(([name, value]) => holds(stored[name as never], value))
}

const DAY = /^\d{4}-\d\d-\d\d$/

/** Platforms give days with or without a time, numbers as texts, and switches as 1. A time that was sent counts. */
function isSame(stored: unknown, sent: unknown): boolean {
  if (looseEqual(stored, sent)) return true
  const either = [typeof stored, typeof sent]
  if (either.includes('boolean')) return isOn(stored) === isOn(sent)
  if (either.includes('number')) return Number(stored) === Number(sent)
  const [there, here] = [readDate(String(stored)), readDate(String(sent))]
  return DAY.test(String(sent)) ? formatDate(there) === sent : there.getTime() === here.getTime()
}

// ---- sending ----

/** For a single tap, such as 取消订单: after a lost answer, or a refusal, the platform is asked how it stands. */
export async function sendOnce<Answer, Result>(
  work: () => Promise<Answer>,
  arrival: Arrival<Result>,
): Promise<Answer | Result> {
  const known = await arrival.before()
  return insist(work, (isRefused) => arrival.find(known, isRefused))
}

async function insist<Answer, Result>(
  work: () => Promise<Answer>,
  find: (isRefused: boolean) => Promise<Found<Result>>,
): Promise<Answer | Result> {
  try {
    return await work()
  } catch (failure) {
    // Over a connection that breaks, a browser sends a request a second time without a word: what is refused is the copy.
    const isRefused = failure instanceof Refused
    const found = isRefused
      ? await find(true).catch(() => undefined)
      : mayBeDone(failure) && (await lookTwice(() => find(false)))
    if (!found) throw failure
    return found.result
  }
}

/** What has been done may show only a moment later, and a line that has lost an answer loses questions, too. */
async function lookTwice<Result>(find: () => Promise<Found<Result>>): Promise<Found<Result>> {
  const found = await find().catch(() => undefined)
  if (found) return found
  await new Promise((resolve) => setTimeout(resolve, 2000))
  return find().catch(() => {
    doubts++
    return Promise.reject(unsure)
  })
}

/** An answer is lost, and nobody can say what became of it. */
export const unsure = Symbol('unsure')
/** How often that has happened. */
let doubts = 0

/** For a page that shows what others send: it may be out of date when the person comes back from such a one. */
export function refreshAfterDoubt(refresh: () => unknown): void {
  let known = doubts
  onShow(() => {
    if (known === doubts) return
    known = doubts
    void refresh()
  })
}

export interface Sent<Typed, Result> {
  /** The form as it counts: what the page shows of it next. */
  typed: Typed
  result: Result
}

interface Form<Result> {
  /** What people call it: 订单此前已提交成功. */
  name: string
  busy: string
  /** Where the platform takes a correction, or a further one: then what was written since goes out, too. */
  mayFollow?(earlier: Result): boolean
}

/** What a form sends once nothing objects. */
export interface Prepared<Result> {
  work(): Promise<Result>
  arrival: Arrival<Result>
}

/**
 * For forms whose record must not be there twice. What became of a lost answer is found out before anything is checked or
 * sent again; whoever has changed the form since is told what counts. A page has one for each form:
 *
 *     const send = sendingOnce<Reasons, Id>({ name: '退订', busy: text('submitting') })
 *     const sent = await send({ ...form }, async () => ((await isSure()) ? { work, arrival } : undefined))
 *     if (sent) await showResult(sent.typed)
 *
 * It rejects with the refusal, with what has failed, or `unsure`.
 */
export function sendingOnce<Typed, Result>({ name, busy, mayFollow }: Form<Result>) {
  /** The newest first. */
  let lost: { typed: Typed; known: Ids; find(): Promise<Found<Result>> }[] = []

  async function findEarlier(): Promise<Sent<Typed, Result> | undefined> {
    for (const { typed, find } of lost) {
      const found = await retryOnce(find).catch(() => Promise.reject(unsure))
      if (found) return { typed, ...found }
    }
    return undefined
  }

  /** `prepare` asks and checks; nothing is sent when it answers nothing. `risks`: the person would rather have two than none. */
  return async function send(
    typed: Typed,
    prepare: (earlier?: Result) => Promise<Prepared<Result> | undefined>,
    { risks = false } = {},
  ): Promise<Sent<Typed, Result> | undefined> {
    const earlier = lost.length && !risks ? await withLoading(findEarlier(), busy) : undefined
    if (earlier) {
      const isEdited = !looseEqual(earlier.typed, typed)
      if (!isEdited || !mayFollow?.(earlier.result)) {
        // It counts from now on: whatever the page sends next is another one.
        lost = []
        if (isEdited) await modal.showAlert(getLan('tips'), `${name}此前已提交成功，之后修改的内容未生效。`)
        return earlier
      }
    }
    const prepared = await prepare(earlier?.result)
    if (!prepared) return undefined
    const { work, arrival } = prepared
    return withLoading(async () => {
      // What a lost attempt may have left there is no older record, unless it is known to be one.
      const known = (!earlier && lost[0]?.known) || (await arrival.before())
      try {
        const result = await insist(work, (isRefused) => arrival.find(known, isRefused))
        lost = []
        return { typed, result }
      } catch (failure) {
        if (failure === unsure || (!(failure instanceof Refused) && mayBeDone(failure)))
          lost = [{ typed, known, find: () => arrival.find(known, false) }, ...lost]
        throw failure
      }
    }, busy)
  }
}
