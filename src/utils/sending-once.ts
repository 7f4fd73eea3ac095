import type { Id } from '@/api/records/common'
import { Refused } from '@/api/refusal'
import { getLan } from '@/locales'
import { pause } from '@/platform/idle'
import { onShow, type Address } from '@/platform/navigation'
import { loginContext } from '@/session'
import { isEmpty, looseEqual } from './commonUtil'
import { compare } from './compare-stored'
import { modal, withLoading } from './ModalsManager'
import { discreetly, retryOnce } from './retry-once'
import { mayBeDone, unsure } from './tell-failure'
import { risksAnother, unheardOf, type KeptDraft } from './unheard'
import { ifWhole } from './whole-list'

// ---- by what the platform shows that something has arrived ----

type Found<Result> = { result: Result } | undefined

/** Made by `added`, `changed` or `reached`; nothing else is known again. */
export interface Arrival<Result> {
  /** How it stood before anything was sent: that proves nothing. */
  before(): Promise<unknown>
  /**
   * `isRefused`: the platform has said no. Then something alike was perhaps made on another phone, and only what agrees with
   * all that was chosen is a copy of this sending.
   */
  find(before: unknown, isRefused: boolean): Promise<Found<Result>>
}

/**
 * What a person has typed or chosen, under the names that the stored record has for it: something at least. Never what the
 * app or the platform adds, such as the ids of rows.
 */
export type Facts<Stored> = { [Name in keyof Stored]?: unknown } & {
  [Name in keyof Stored]-?: Record<Name, unknown>
}[keyof Stored]

interface Row {
  id?: Id
}

interface Added<Stored extends Row, Result, Whole extends object> {
  /**
   * Those among which it will stand, in the state that the sending brings about. The platform sorts them as it likes: ask so
   * narrowly that all of them come at once, or read on with `wholeList`. Rejects where the platform doesn't say.
   */
  among(): Promise<readonly Stored[]>
  /** The field that says who has made one; `null` where the list has only this person's own. */
  maker: keyof Stored | null
  /** For whom, what and when. */
  facts: Facts<Stored>
  /**
   * `read` asks the record itself for what its row leaves out. `facts` are what was chosen besides: they count only after a
   * refusal. Platforms word such things in their own way, and a copy that isn't known again would be sent twice.
   */
  details?: { read?(stored: Stored): Promise<Whole>; facts?: Facts<NoInfer<Whole>> }
  /** The records that were there before, where the last check has just read them. */
  known?: readonly (Id | undefined)[]
  result(stored: Stored): Result
}

/**
 * A record that wasn't there before. A new one of this person's own that contradicts nothing is the one that was sent; where
 * a platform keeps one for each traveller, the first is enough.
 */
export function added<Stored extends Row, Result, Whole extends object = Stored>({
  among,
  maker,
  facts,
  details,
  known,
  result,
}: Added<Stored, Result, Whole>): Arrival<Result> {
  const own = maker === null ? facts : { ...facts, [maker]: loginContext().userId }
  const isAlike = (stored: object) => compare(stored, own) !== 'other'

  async function isSent(row: Stored, isRefused: boolean): Promise<boolean> {
    const isSettled = !isRefused && compare(row, own) === 'same'
    const whole = (!isSettled && (await details?.read?.(row))) || row
    return isAlike(whole) && !(isRefused && compare(whole, details?.facts) === 'other')
  }

  return {
    before: async () => known?.map((id) => ({ id })) ?? rowsBefore(among),
    async find(before, isRefused) {
      const old = (before ?? []) as readonly Row[]
      const alike = (await among()).filter(isAlike)
      // Rows without ids are told apart by their number only.
      const unnamed = alike.filter(isUnnamed).slice(old.filter(isUnnamed).filter(isAlike).length)
      const named = alike.filter((row) => !isUnnamed(row) && !old.some(({ id }) => looseEqual(id, row.id)))
      for (const row of [...named, ...unnamed]) {
        if (!(await isSent(row, isRefused))) continue
        // It may have been there before.
        if (!before) throw unsure
        return { result: result(row) }
      }
      return undefined
    },
  }
}

/**
 * What is on a list before something is sent. Nobody is kept from sending by one that the platform refuses, or never gives as
 * a whole: after a lost answer, whatever is alike may then be older.
 */
export const rowsBefore = <Rows>(among: () => Promise<Rows>): Promise<Rows | undefined> =>
  retryOnce(() => ifWhole(among())).catch((failure) =>
    failure instanceof Refused ? undefined : Promise.reject(failure),
  )

const isUnnamed = ({ id }: Row): boolean => isEmpty(id)

interface Changed<Stored, Result> {
  /** The record, once it is in the state that the sending brings about. */
  now(): Promise<Stored | null | undefined>
  /**
   * What can be typed and chosen: somebody else's words aren't this person's. Of an `undefined` one only counts that it has
   * changed.
   */
  facts: Facts<Stored>
  result(stored: Stored): Result
}

/**
 * New contents, or an end, of something that is there. It has arrived once the record agrees with what was sent, and one of
 * these facts isn't what it was before. Contents that were there already may go out again: that does no harm.
 */
export const changed = <Stored extends object, Result>({
  now,
  facts,
  result,
}: Changed<Stored, Result>): Arrival<Result> => {
  const isAsBefore = (before: Stored, stored: Stored) =>
    (Object.keys(facts) as (keyof Stored)[]).every((name) => looseEqual(before[name], stored[name]))
  return {
    // Nor is anybody kept from changing what was looked for on such a list.
    before: () => retryOnce(() => ifWhole(now())),
    async find(before) {
      const stored = await now()
      if (!stored || compare(stored, facts) === 'other') return undefined
      return before && isAsBefore(before as Stored, stored) ? undefined : { result: result(stored) }
    },
  }
}

/**
 * A state in which it no longer matters who has brought it about: cancelled, withdrawn, on the list. Only for what wasn't in
 * it when the person tapped.
 */
export const reached = (isReached: () => Promise<boolean>): Arrival<undefined> => ({
  before: async () => undefined,
  find: async () => ((await isReached()) ? { result: undefined } : undefined),
})

/** No longer on a list that has all of its kind: deleted or dealt with, by whomever. */
export const gone = (id: Id | undefined, among: () => Promise<readonly Row[]>): Arrival<undefined> =>
  reached(async () => !(await among()).some((row) => looseEqual(row.id, id)))

// ---- sending ----

/** For a single tap, such as 取消订单: after a lost answer, or a refusal, the platform is asked how it stands. */
export async function sendOnce<Answer, Result>(
  work: () => Promise<Answer>,
  arrival: Arrival<Result>,
): Promise<Answer | Result> {
  return discreetly(async () => {
    const before = await arrival.before()
    return insist(work, (isRefused) => arrival.find(before, isRefused))
  })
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
  await pause(2000)
  return find().catch(() => {
    doubts++
    return Promise.reject(unsure)
  })
}

/** How often nobody could say what became of a lost answer. */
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
  /**
   * For new records, where people find them: what was sent is in doubt until an answer comes, even if the phone closes the app
   * meanwhile. What else is sent shows by the record that it has changed.
   */
  list?: Address
  /** What is typed there, if the phone keeps it. */
  draft?: KeptDraft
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
 *     const send = formSender<Reasons, Id>({ name: '退订', busy: text('submitting') })
 *     const sent = await send({ ...form }, async () => ((await isSure()) ? { work, arrival } : undefined))
 *     if (sent) await showResult(sent.typed)
 *
 * It rejects with the refusal, with what has failed, or `unsure`.
 */
export function formSender<Typed, Result>({ name, busy, list, draft, mayFollow }: Form<Result>) {
  /** The newest first. */
  let lost: { typed: Typed; before: unknown; find(): Promise<Found<Result>> }[] = []
  const doubt = list && unheardOf({ name, list }, draft)

  async function findEarlier(): Promise<Sent<Typed, Result> | undefined> {
    for (const { typed, find } of lost) {
      const found = await retryOnce(find).catch(() => Promise.reject(unsure))
      if (found) return { typed, ...found }
    }
    return undefined
  }

  /**
   * `prepare` asks and checks; nothing is sent when it answers nothing, or when the person would rather look for what was sent
   * before. `mayBeOwn`: an earlier attempt is still in doubt, so what has changed there since may be this form's own.
   * `risks`: he or she would rather have two than none. `isStored`: it is written into a record that is there, and can't
   * be there twice.
   */
  return async function send(
    typed: Typed,
    prepare: (earlier: Result | undefined, mayBeOwn: boolean) => Promise<Prepared<Result> | undefined>,
    { risks = false, isStored = false } = {},
  ): Promise<Sent<Typed, Result> | undefined> {
    const unheard = isStored ? undefined : doubt
    if (unheard && !risks && !(await unheard.mayFollow())) return undefined
    let earlier: Sent<Typed, Result> | undefined
    if (lost.length && !risks) {
      try {
        earlier = await withLoading(discreetly(findEarlier), busy)
      } catch (failure) {
        // Perhaps no list will ever tell: the person can.
        if (failure !== unsure || !list) throw failure
        if (!(await risksAnother({ name, list }))) return undefined
      }
    }
    if (earlier) {
      const isEdited = !looseEqual(earlier.typed, typed)
      if (!isEdited || !mayFollow?.(earlier.result)) {
        // It counts from now on: whatever the page sends next is another one.
        lost = []
        unheard?.settle(true)
        if (isEdited) await modal.showAlert(getLan('tips'), `${name}此前已提交成功，之后修改的内容未生效。`)
        return earlier
      }
    }
    const prepared = await prepare(earlier?.result, lost.length > 0)
    if (!prepared) return undefined
    const { work, arrival } = prepared
    const sending = discreetly(async () => {
      // What a lost attempt may have left there is no older record, unless it is known to be one.
      const before = !earlier && lost[0] ? lost[0].before : await arrival.before()
      unheard?.remember()
      try {
        const result = await insist(work, (isRefused) => arrival.find(before, isRefused))
        lost = []
        return { typed, result }
      } catch (failure) {
        if (failure === unsure || (!(failure instanceof Refused) && mayBeDone(failure)))
          lost = [{ typed, before, find: () => arrival.find(before, false) }, ...lost]
        throw failure
      } finally {
        unheard?.settle(!lost.length)
      }
    })
    return withLoading(sending, busy)
  }
}
