import { doGet, doPost } from '@/request'
import { errorRes, type FailedResponse } from '@/request/failures'
import { withoutQuery } from '@/request/texts'
import { copied, memberOf, opened, openedText, parsed, succeeded, withoutBlanks, type Empty } from './answers'
import { judgeBy, keepRefusal, saysNone } from './refusal'
import type { ServiceResult } from './result'

/**
 * A server area is a table of calls. Each row says how the call's answer is read, and where the call goes if that is
 * not the area's path and the call's own name:
 *
 *     getTravelApply: body<{ id: Id }, TravelApply>([])   the whole answer is `data`; an empty text counts as []
 *     submitOpinion: envelope('opinion/submit')           `code`, `data` and `message` are the platform's own
 *     getCountryList: either({ nothing: [] })             `data` in an envelope or bare; where there is none, it is []
 *     cancelBill: body([], { isDone: hasNoObjection })    how to tell whether it was done, see `refusal`
 *
 * The argument goes out as JSON by POST. Without types in its row a call takes anything and gives `unknown`.
 */
export const calls = <Rows extends Record<string, AnyRow>>(
  area: string,
  rows: Rows,
): { [Name in keyof Rows]: Named<ReturnType<Rows[Name]>, Name> } =>
  Object.fromEntries(Object.entries(rows).map(([name, row]) => [name, row(area, name)])) as never

type AnyRow = (area: string, name: string) => (...query: any[]) => Promise<unknown>
type Row<Query, Answer> = (area: string, name: string) => (...query: Argument<Query>) => Promise<Answer>

type Argument<Query> = unknown extends Query ? [query?: unknown] : [query: Query]

declare const giver: unique symbol
/** The compiler knows which call an answer is from, so that nobody judges it by another call's rule. */
type Named<Call, Name> = Call extends (...query: infer Query) => Promise<infer Answer>
  ? (...query: Query) => Promise<From<Answer, Name>>
  : never
type From<Answer, Name> = Answer extends object ? Answer & { readonly [giver]?: Name } : Answer

/** The path, or all that is special about a call. */
type Special<Query, Data, Answer> = string | Specials<Query, Data, Answer>

interface Specials<Query, Data, Answer> {
  /** Absolute, or within the area. */
  path?: string
  method?: 'GET'
  /** Makes the body of the argument. */
  sends?: (query: Query) => string | undefined
  /** Continues the path with values of the argument; the body is then empty. */
  asks?: (query: Query) => string
  /** Reworks `data`. */
  gives?: (data: never) => Data | null | undefined | Promise<Data | null | undefined>
  /** Some of its records go back to the platform, which wants them as they came: see `asItCame`. */
  isGivenBack?: boolean
  /** What "there is none" stands for, in whatever form it comes: an empty list may be null, or have a code from 201 to 299. */
  nothing?: Data | null
  /** People go on without this data: an answer that has none stops nobody, unless its code is that of a failure. */
  isDispensable?: boolean
  /**
   * Whether the platform has done what was asked, where `refusal` can't tell by the usual signs; `undefined` leaves it to
   * them after all.
   */
  isDone?: (answer: NoInfer<Answer>) => boolean | undefined
}

function row<Query, Data, Answer>(
  read: (answer: unknown) => unknown,
  special: Special<Query, Data, Answer> = {},
): Row<Query, Answer> {
  const {
    path,
    method,
    sends = JSON.stringify,
    asks,
    gives,
    isGivenBack,
    nothing,
    isDispensable,
    isDone,
  }: Specials<Query, Data, Answer> = typeof special === 'string' ? { path: special } : special
  return (area, name) => {
    const address = path?.startsWith('/') ? path : area + (path ?? name)
    if (isDone) judgeBy(name, isDone)
    return async (...[query]) => {
      const url = address + (asks?.(query as Query) ?? '')
      const answer = await (method === 'GET' ? doGet(url) : doPost(url, asks ? '' : sends(query as Query)))
      return readOrTell(url, async () => {
        const result = read(withoutBlanks(answer, isGivenBack))
        keepRefusal(result, answer)
        const isNone = () => nothing !== undefined && saysNone(result as ServiceResult, isDispensable)
        if (gives && !isNone())
          (result as ServiceResult).data = (await gives((result as { data: never }).data)) ?? null
        return (isNone() ? succeeded(structuredClone(nothing)) : result) as Answer
      })
    }
  }
}

/** An answer that can't be read is told, and ends, like a request that failed. */
export async function readOrTell<Result>(url: string, read: () => Result | Promise<Result>): Promise<Result> {
  try {
    return await read()
  } catch (error) {
    console.warn('unreadable answer:', withoutQuery(url), error instanceof Error ? error.name : '')
    const failure: FailedResponse = { status: 0 }
    errorRes(failure, url)
    throw failure
  }
}

// ---- calls that give a ServiceResult ----

type SpecialResult<Query, Data> = Special<Query, Data, ServiceResult<Data>>
type ResultRow<Query, Data> = Row<Query, ServiceResult<Data>>

/** Made by a function of the row's own. */
export const resultOf = <Query = unknown, Data = unknown>(
  read: (answer: unknown) => ServiceResult,
  special?: SpecialResult<Query, Data>,
): ResultRow<Query, Data> => row(read, special)

/** The whole answer is `data`; `code` is 0 whatever it says. */
export const body = <Query = unknown, Data = unknown>(
  empty: Empty,
  special?: SpecialResult<Query, Data>,
): ResultRow<Query, Data> => row((answer) => succeeded(parsed(answer, empty)), special)

/** The same for an answer that is never parsed. */
export const plainBody = <Query = unknown, Data = unknown>(
  special?: SpecialResult<Query, Data>,
): ResultRow<Query, Data> => row(succeeded, special)

/** One member of the answer is `data`; `code` is 0. */
export const member = <Query = unknown, Data = unknown>(
  name: string,
  empty: Empty,
  special?: SpecialResult<Query, Data>,
): ResultRow<Query, Data> =>
  row((answer) => succeeded(answer === '' ? structuredClone(empty) : memberOf(parsed(answer), name)), special)

/**
 * The platform may put `data` into an envelope or not. For calls that only read; one that changes something must tell by
 * `isDone` what is a success.
 */
export const either = <Query = unknown, Data = unknown>(
  special?: SpecialResult<Query, Data>,
): ResultRow<Query, Data> => row(opened, special)

export const eitherText = <Query = unknown>(
  special?: SpecialResult<Query, string>,
): ResultRow<Query, string> => row(openedText, special)

/** What `nothing` is for a page of a list. */
export const noRows = { rows: [], total: 0 }

const copying =
  (data: string, message: string) =>
  <Query = unknown, Data = unknown>(special?: SpecialResult<Query, Data>): ResultRow<Query, Data> =>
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

type SpecialAnswer<Query, Answer> = Special<Query, never, Answer>

export const answerOf = <Query = unknown, Answer = unknown>(
  read: (answer: unknown) => unknown,
  special?: SpecialAnswer<Query, Answer>,
): Row<Query, Answer> => row(read, special)

export const answer = <Query = unknown, Answer = unknown>(
  empty?: Empty,
  special?: SpecialAnswer<Query, Answer>,
): Row<Query, Answer> => row((given) => parsed(given, empty), special)

/** The same for an answer that is never parsed. */
export const plainAnswer = <Query = unknown, Answer = unknown>(
  special?: SpecialAnswer<Query, Answer>,
): Row<Query, Answer> => row((given) => given, special)

// ---- requests ----

/**
 * For rows whose fields all have to be there. What has no value is undefined in the app, and would drop out of the text:
 * platforms miss the field, or keep what stood there.
 */
export const withBlanks = (record: unknown): string =>
  JSON.stringify(record, (_, value: unknown) => (value === undefined ? '' : value))

/** A text or number that goes out without quotes. */
export const unencoded = (value: string | number): string => String(value)

export const segment = (value: string | number): string => `/${encodeURIComponent(value)}`

export const queryString = (values: Record<string, string | number>): string =>
  `?${Object.entries(values)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&')}`
