import { parseJson } from '@/request/texts'
import { isEnvelope } from './refusal'
import type { Code, ServiceResult } from './result'

/**
 * What a call makes of the platform's answer. An answer is normally a decoded value, and a text only where the platform
 * sent it uncoded.
 */

/** What an empty text stands for. */
export type Empty = never[] | Record<string, never> | false | null

/** Where null is no missing value: a limit of car rules is 0 then, and a record whose `id` is null is none. */
const MAY_BE_NULL = new Set(['limitTimes', 'dailyUseLimit', 'id'])

/** Where an empty text is an answer: nothing was objected to, and the company pays for the order. */
const MAY_BE_EMPTY = new Set(['message', 'msg', 'corpPersonType'])

const isBlank = (name: string, value: unknown): boolean =>
  value === '' ? !MAY_BE_EMPTY.has(name) : value === null && !MAY_BE_NULL.has(name)

/** Records with their blanks, of the calls whose rows say `isGivenBack`. */
const originals = new WeakMap<object, object>()

/** Such records as they came. */
export function asItCame<Value>(value: Value): Value {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(asItCame) as Value
  const members = Object.entries(value).map(([name, one]) => [name, asItCame(one)])
  return { ...originals.get(value), ...Object.fromEntries(members) }
}

/**
 * Some platforms name every field of a record, with null or an empty text where there is no value; others leave such fields
 * out. The app knows only the last way, so that defaults hold. What has no blanks stays the same object.
 */
export function withoutBlanks<Value>(value: Value, isGivenBack = false): Value {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) {
    value.forEach((one, at) => {
      const clean = withoutBlanks(one, isGivenBack)
      if (clean !== one) value[at] = clean
    })
    return value
  }
  const record = value as Record<string, unknown>
  let isWhole = true
  for (const name in record) {
    const one = record[name]
    if (typeof one === 'object' && one !== null) record[name] = withoutBlanks(one, isGivenBack)
    else if (isBlank(name, one)) isWhole = false
  }
  if (isWhole) return value
  // Made anew: an object from which members were deleted is slow to read. A loop, since lists are long and phones slow.
  const clean: Record<string, unknown> = {}
  for (const name in record) if (!isBlank(name, record[name])) clean[name] = record[name]
  if (isGivenBack) originals.set(clean, record)
  return clean as Value
}

/** Without an `empty`, an empty text is an error like any other text that is no JSON. */
export function parsed(answer: unknown, empty?: Empty, isGivenBack = false): unknown {
  if (typeof answer !== 'string') return answer
  if (answer === '' && empty !== undefined) return structuredClone(empty)
  try {
    return withoutBlanks(parseJson(answer), isGivenBack)
  } catch {
    // The parser's own words would quote the answer in the console.
    throw new SyntaxError('the answer is no JSON')
  }
}

/** For rows whose `data` some platforms send as it is, others as its JSON text: `gives: unpacked`. */
export const unpacked = <Data>(data: unknown): Data => parsed(data, null) as Data

/** For rows whose `data` is a list: `gives: eachRow(rework)`. A refusal stands in the list's place, and stays as it is. */
export const eachRow =
  <Sent, Row>(rework: (row: Sent) => Row) =>
  (rows: Sent[] | null): Row[] | null =>
    Array.isArray(rows) ? rows.map(rework) : rows

/** Null where the record lacks it. An answer that is null has no members: the call fails. */
export const memberOf = (record: unknown, name: string): unknown =>
  (record as Record<string, unknown>)[name] ?? null

export const succeeded = (data: unknown): ServiceResult => ({ code: 0, data: data ?? null, message: '' })

/** The areas name the members of their envelopes differently. */
export const copied = <Data = unknown>(
  envelope: unknown,
  data = 'data',
  message = 'message',
): ServiceResult<Data> => ({
  code: memberOf(envelope, 'code') as Code,
  data: memberOf(envelope, data) as Data | null,
  message: memberOf(envelope, message) as string | null,
})

/** What was asked for comes bare, or in an envelope whose members have either pair of names. */
export function opened(answer: unknown): ServiceResult {
  const given = parsed(answer, {}) ?? {}
  if (!isEnvelope(given)) return succeeded(given)
  const result = copied(given, 'data' in given ? 'data' : 'result', 'message' in given ? 'message' : 'msg')
  return { ...result, code: result.code ?? 0 }
}

/** The same for a text, which is no JSON by itself. */
export const openedText = (answer: unknown): ServiceResult =>
  typeof answer === 'string' && !/^\s*[{"]/.test(answer) ? succeeded(answer) : opened(answer)

/** For calls whose empty answer says nothing at all. */
export const unlessEmpty =
  (read: (answer: unknown) => ServiceResult) =>
  (answer: unknown): ServiceResult =>
    answer === '' ? succeeded(null) : read(parsed(answer))
