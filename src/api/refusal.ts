import type { allCalls } from './all-calls'
import { codeIs } from './result'

type Calls = typeof allCalls
export type CallName = keyof Calls
/** What a call gives. */
export type AnswerOf<Name extends CallName> = Name extends unknown ? Awaited<ReturnType<Calls[Name]>> : never

/**
 * The platform's reason for refusing, '' where it gives none, or undefined when the call has done its work:
 *
 *     const answer = await httpService.cancelBill(bill)
 *     const reason = refusal('cancelBill', answer)
 *     if (reason !== undefined) return modal.showToast(reason || getLan('services.operateError'))
 *
 * Ask it after every call that changes something: the `code` of many answers is 0 whatever the platform said. The usual
 * signs are a `code` other than 0 and 200, a message in place of a result, or no answer at all. A call with signs of its
 * own names them in its row, by `isDone`.
 */
export function refusal<Name extends CallName>(call: Name, answer: AnswerOf<Name>): string | undefined {
  const given: unknown = answer
  const usual = refused.get(given as object) ?? refusalIn(given)
  const isDone = verdicts.get(call)
  if (!isDone) return usual
  return isDone(given as never) ? undefined : textOf(given) || textOf(dataOf(given)) || (usual ?? '')
}

/** Thrown where a page can't do without what the platform has refused; the reason may be ''. */
export class Refused {
  constructor(readonly reason: string) {}
}

type Verdict = (answer: never) => boolean
const verdicts = new Map<string, Verdict>()
export const judgeBy = (call: string, isDone: Verdict): unknown => verdicts.set(call, isDone)

/** Many answers are handed on without the code and the message that came with them. */
const refused = new WeakMap<object, string>()
export function keepRefusal(result: unknown, answer: unknown): void {
  const reason = isRecord(answer) ? complaintOf(answer) : undefined
  if (reason !== undefined && isRecord(result)) refused.set(result, reason)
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
  const record = complaint as Fields | null | undefined
  return String(record?.message || record?.msg || '').trim()
}

function refusalIn(answer: unknown): string | undefined {
  const saysNothing = isRecord(answer) ? !Object.values(answer).some(isSet) : !isSet(answer)
  if (saysNothing) return ''
  if (!isRecord(answer)) return undefined
  const complaint = complaintOf(answer)
  return complaint ?? (isRecord(answer.data) ? complaintOf(answer.data) : undefined)
}

/** A record that says more than these is no verdict: cities, too, have a `code`. */
const VERDICT = new Set(['code', 'message', 'msg', 'data', 'result', 'success', 'status', 'error'])

function complaintOf(record: Fields): string | undefined {
  if (!Object.keys(record).every((name) => VERDICT.has(name))) return undefined
  const hasResult = isSet(record.data) || isSet(record.result)
  const isRefused = isSet(record.code) ? !codeIs(record, 0, 200) : !hasResult && textOf(record) !== ''
  return isRefused ? textOf(record) : undefined
}
