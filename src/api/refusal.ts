import type { allCalls } from './all-calls'
import { codeIs, isBusy, type ServiceResult } from './result'

type Calls = typeof allCalls
export type CallName = keyof Calls
/** What a call gives. */
export type AnswerOf<Name extends CallName> = Name extends unknown ? Awaited<ReturnType<Calls[Name]>> : never

/**
 * The platform's reason for refusing, '' where it gives none, or undefined when the call has done its work. `read` and
 * `write` ask it for you, and throw; it is for callers that need the whole answer of a refusal.
 *
 * The `code` of many answers is 0 whatever the platform said. The usual signs are a `code` other than 0 and 200, a message
 * in place of a result, or no answer at all. A call with signs of its own names them in its row, by `isDone`; a code from
 * 400 to 599 is a refusal all the same.
 */
export function refusal<Name extends CallName>(call: Name, answer: AnswerOf<Name>): string | undefined {
  const given: unknown = answer
  const complaint = refused.get(given as object) ?? refusalIn(given)
  const isDone = verdicts.get(call)
  const isRefused = complaint?.isFailure || !(isDone?.(given as never) ?? !complaint)
  return isRefused ? complaint?.reason || textOf(given) || textOf(dataOf(given)) : undefined
}

/** Whether a refusal without words is that of a service that hasn't even looked. */
export const isOutOfOrder = (answer: { code?: unknown } | null): boolean =>
  Number(answer?.code ?? 0) >= 400 || !!refused.get(answer as object)?.isFailure

/** Thrown where a page can't do without what the platform has refused; the reason may be ''. */
export class Refused {
  constructor(readonly reason: string) {}
}

/** For answers with signs of their own, which a busy service leaves out: nobody goes by what isn't there. */
export function unlessBusy<Answer>(answer: Answer): Answer {
  if (isBusy(answer as { code?: string })) throw new Refused(textOf(answer))
  return answer
}

/** The platform has answered with nothing, and hasn't said why: mostly what was asked for is gone, or somebody else's. */
export class Missing extends Refused {
  constructor(reason = '') {
    super(reason)
  }
}

/**
 * What a page can't do without. An empty answer is no record; `reason` is what people read then, in place of the usual words:
 *
 *     const application = existing(await read.getTravelApply({ id }))
 */
export function existing<Found>(found: Found, reason?: string): NonNullable<Found> {
  const isThere = isRecord(found)
    ? 'id' in found
      ? !!found.id
      : Object.values(found).some(isSet) && ('rows' in found || !holdsNothing(found))
    : isSet(found)
  if (!isThere) throw new Missing(reason)
  return found!
}

/** `undefined` leaves it to the usual signs. */
type Verdict = (answer: never) => boolean | undefined
const verdicts = new Map<string, Verdict>()
export const judgeBy = (call: string, isDone: Verdict): unknown => verdicts.set(call, isDone)

/** Many answers are handed on without the code and the message that came with them. */
const refused = new WeakMap<object, Complaint>()
export function keepRefusal(result: unknown, answer: unknown): void {
  const complaint = isRecord(answer) ? complaintIn(answer) : undefined
  if (complaint && isRecord(result)) refused.set(result, complaint)
}

interface Complaint {
  reason: string
  /** By its code, which leaves no doubt, whatever a call's own signs are. */
  isFailure: boolean
  hasCode: boolean
  /** 201 and its like: it has done its work. */
  isOrderly: boolean
}

type Fields = Record<string, unknown>
const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export const isSet = (value: unknown): boolean => value !== null && value !== undefined && value !== ''

export const dataOf = (answer: unknown): Fields | null =>
  ((answer as Fields | null)?.data ?? null) as Fields | null

/** A complaint is a text, or stands in a record. */
export function textOf(complaint: unknown): string {
  if (typeof complaint === 'string') return complaint.trim()
  const { message, msg } = (complaint ?? {}) as Fields
  const said = message || msg || ''
  return typeof said === 'object' ? textOf(said) : String(said).trim()
}

function refusalIn(answer: unknown): Complaint | undefined {
  const saysNothing = isRecord(answer) ? !Object.values(answer).some(isSet) : !isSet(answer)
  if (saysNothing) return { reason: '', isFailure: false, hasCode: false, isOrderly: false }
  return isRecord(answer) ? complaintIn(answer) : undefined
}

/** The reason may stand deeper than the code. */
function complaintIn(answer: Fields): Complaint | undefined {
  const inner = isRecord(answer.data) ? complaintOf(answer.data) : undefined
  const outer = complaintOf(answer)
  if (!outer || !inner) return outer ?? inner
  return {
    reason: outer.reason || inner.reason,
    isFailure: outer.isFailure || inner.isFailure,
    hasCode: outer.hasCode || inner.hasCode,
    isOrderly: outer.isOrderly && inner.isOrderly,
  }
}

/** What platforms add for their logs. */
const ASIDE = /^(timestamp|traceId|requestId)$/i
const VERDICT = ['code', 'message', 'msg', 'data', 'result', 'success', 'status', 'error']

/**
 * Cities, too, have a `code`. Some platforms add the time, or a number for their logs, to whatever they answer: then a code in
 * figures tells, beside what was found or, where it refuses, a reason.
 */
function isVerdict(record: Fields): boolean {
  if (Object.keys(record).every((name) => VERDICT.includes(name) || ASIDE.test(name))) return true
  if (!isSet(record.code) || Number.isNaN(Number(record.code))) return false
  const beside = codeIs(record, 0, 200) ? ['data', 'result'] : ['data', 'result', 'message', 'msg']
  return beside.some((name) => name in record)
}

function complaintOf(record: Fields): Complaint | undefined {
  if (!isVerdict(record)) return undefined
  const hasResult = isSet(record.data) || isSet(record.result)
  const isRefused = isSet(record.code) ? !codeIs(record, 0, 200) : !hasResult && textOf(record) !== ''
  if (!isRefused) return undefined
  const code = Number(record.code)
  return {
    reason: textOf(record),
    isFailure: code >= 400 && code < 600,
    hasCode: isSet(record.code),
    isOrderly: code >= 200 && code < 300,
  }
}

/** Whether a record holds what was asked for, and isn't that itself. */
export const isEnvelope = (given: unknown): given is Fields =>
  isRecord(given) &&
  (isVerdict(given) || 'data' in given || ('code' in given && ('message' in given || 'msg' in given)))

/**
 * Whether the platform has looked and found nothing. Some say so by a code of success, and add words; any other code may be
 * that of a busy platform.
 */
export function saysNone(result: ServiceResult, isDispensable = false): boolean {
  if (!holdsNothing(result.data)) return false
  const complaint = refused.get(result) ?? complaintIn({ ...result })
  // An empty page that came as usual may tell more than its rows.
  if (!complaint) return !('rows' in Object(result.data))
  return complaint.isOrderly || (isDispensable && complaint.hasCode && !complaint.isFailure)
}

export function holdsNothing(data: unknown): boolean {
  if (Array.isArray(data)) return !data.length
  if (!isRecord(data)) return !isSet(data)
  if (Array.isArray(data.rows)) return !data.rows.length
  // Where the whole answer is `data`, its envelope lies there.
  const isEmptyEnvelope = isVerdict(data) && holdsNothing(data.data ?? data.result)
  return isEmptyEnvelope && (isSet(data.code) || !Object.keys(data).length)
}
