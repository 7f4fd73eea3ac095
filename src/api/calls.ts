import { doGet, doPost } from '@/request'
import { errorRes } from '@/request/failures'
import { copied, memberOf, parsed, succeeded, type Empty } from './answers'
import type { ServiceResult } from './result'

/**
 * A server area is a table of calls. Each row says how the call's answer is read, and where the call goes if that is
 * not the area's path and the call's own name:
 *
 *     getTravelApply: body([])                     the whole answer is `data`; an empty text counts as []
 *     submitOpinion: envelope('opinion/submit')    `code`, `data` and `message` are the platform's own
 *
 * The argument goes out as JSON by POST.
 */
export const calls = <Rows extends Record<string, Row<unknown>>>(
  area: string,
  rows: Rows,
): { [Name in keyof Rows]: ReturnType<Rows[Name]> } =>
  Object.fromEntries(Object.entries(rows).map(([name, row]) => [name, row(area, name)])) as never

type Row<Call> = (area: string, name: string) => Call

/**
 * A row may name the records that its call takes and gives. A caller may expect a richer record, and says what it
 * expects where the row doesn't.
 */
interface ResultRow<Rule extends unknown[]> {
  <Query = unknown, Data = unknown>(
    ...rule: Rule
  ): Row<<D extends Data = Data>(...query: Argument<Query>) => Promise<ServiceResult<D>>>
}

interface AnswerRow<Rule extends unknown[]> {
  <Query = unknown, Answer = unknown>(
    ...rule: Rule
  ): Row<<A extends Answer = Answer>(...query: Argument<Query>) => Promise<A>>
}

type Argument<Query> = unknown extends Query ? [query?: unknown] : [query: Query]

/** The path, or all that is special about a call. */
type Special =
  | string
  | {
      /** Absolute, or within the area. */
      path?: string
      method?: 'GET'
      /** Makes the body of the argument. */
      sends?: (query: never) => string | undefined
      /** Continues the path with values of the argument; the body is then empty. */
      asks?: (query: never) => string
      /** Reworks `data`. */
      gives?: (data: never) => unknown
    }

function row(read: (answer: unknown) => unknown, special: Special = {}): Row<never> {
  const {
    path,
    method,
    sends = JSON.stringify,
    asks,
    gives,
  } = typeof special === 'string' ? { path: special } : special
  return (area, name) => {
    const address = path?.startsWith('/') ? path : area + (path ?? name)
    const call = async (query: never): Promise<unknown> => {
      const url = address + (asks?.(query) ?? '')
      const answer = await (method === 'GET' ? doGet(url) : doPost(url, asks ? '' : sends(query)))
      return readOrTell(url, async () => {
        const result = read(answer)
        if (gives) (result as ServiceResult).data = (await gives((result as { data: never }).data)) ?? null
        return result
      })
    }
    return call as never
  }
}

/** An answer that can't be read is told like any other failure, so that pages need not do it. */
export async function readOrTell<Result>(url: string, read: () => Result | Promise<Result>): Promise<Result> {
  try {
    return await read()
  } catch (error) {
    errorRes({ status: 0 }, url)
    throw error
  }
}

// ---- calls that give a ServiceResult ----

/** Made by a function of the row's own. */
export const resultOf: ResultRow<[read: (answer: unknown) => ServiceResult, special?: Special]> = row

/** The whole answer is `data`; `code` is 0 whatever it says. */
export const body: ResultRow<[empty: Empty, special?: Special]> = (empty: Empty, special?: Special) =>
  row((answer) => succeeded(parsed(answer, empty)), special)

/** The same for an answer that is never parsed. */
export const plainBody: ResultRow<[special?: Special]> = (special?: Special) => row(succeeded, special)

/** One member of the answer is `data`; `code` is 0. */
export const member: ResultRow<[name: string, empty: Empty, special?: Special]> = (
  name: string,
  empty: Empty,
  special?: Special,
) =>
  row((answer) => succeeded(answer === '' ? structuredClone(empty) : memberOf(parsed(answer), name)), special)

const copying =
  (data: string, message: string): ResultRow<[special?: Special]> =>
  (special?: Special) =>
    row((answer) => copied(parsed(answer, {}), data, message), special)

/** {code, data, message} */
export const envelope = copying('data', 'message')
/** {code, result, msg} */
export const resultEnvelope = copying('result', 'msg')
/** {code, data, msg} */
export const dataMsgEnvelope = copying('data', 'msg')
/** {code, result, message} */
export const resultMessageEnvelope = copying('result', 'message')

// ---- calls that give the platform's own answer ----

export const answerOf: AnswerRow<[read: (answer: unknown) => unknown, special?: Special]> = row

export const answer: AnswerRow<[empty?: Empty, special?: Special]> = (empty?: Empty, special?: Special) =>
  row((given) => parsed(given, empty), special)

/** The same for an answer that is never parsed. */
export const plainAnswer: AnswerRow<[special?: Special]> = (special?: Special) =>
  row((given) => given, special)

// ---- requests ----

/** A text or number that goes out without quotes. */
export const unencoded = (value: string | number): string => String(value)

export const segment = (value: string | number): string => `/${encodeURIComponent(value)}`

export const queryString = (values: Record<string, string | number>): string =>
  `?${Object.entries(values)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&')}`
