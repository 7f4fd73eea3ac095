/*
 * Decides whether a request is served and turns its payload into the value that the client meant.
 * checkApplication looks at the headers alone; openRequest checks the signature and then unwraps
 * and parses the body. With signing on, openRequest takes another path, where the text comes out
 * of a signed parameter. Failures leave as a Refusal: an unknown mode or unreadable JSON as a bad
 * request, the rest as a breach of integrity.
 */
import type { IncomingHttpHeaders } from 'node:http'
import { Refusal, status } from '../server/refusal.ts'
import { settings } from '../settings.ts'
import { isKnownMode, isRepeatable, readBody, unwrapBody, wrapBody } from './body.ts'
import { md5, rsaDecryptLong } from './ciphers.ts'
import { openSignedParameter, readUniqueMark } from './signing.ts'

/** By how much a client's clock may be wrong. */
const WINDOW_MS = 10 * 60_000

interface Arrived {
  method: string
  headers: IncomingHttpHeaders
  /** The payload as it came over the wire; a GET may carry one in its query. */
  payload: string
  query: URLSearchParams
}

/** What a platform wants of all requests. */
export interface Demands {
  /** Whether clients must add the two further signatures. */
  signing: boolean
  /** A journey may set the clock of its phone. */
  anyTime?: boolean
}

/**
 * Node keeps header names in lower case, hence the conversion. An empty value counts as missing.
 */
const header = (headers: IncomingHttpHeaders, name: string): string => {
  const value = headers[name.toLowerCase()]
  if (typeof value !== 'string' || value === '')
    throw new Refusal(status.integrity, `the header ${name} is missing`)
  return value
}

/**
 * Holds in both directions and leaves out the limit itself: a clock 599,999 ms off passes, one
 * 600,000 ms off does not.
 */
const inWindow = (ms: number, { anyTime }: Pick<Demands, 'anyTime'>): boolean =>
  !!anyTime || Math.abs(Date.now() - ms) < WINDOW_MS

const must = (holds: boolean, message: string): void => {
  if (!holds) throw new Refusal(status.integrity, message)
}

/** Only a known application, whose clock is right, is served. */
export function checkApplication(headers: IncomingHttpHeaders, demands: Pick<Demands, 'anyTime'>): void {
  const time = header(headers, 'timeTemp')
  must(/^\d{10}$/.test(time) && inWindow(Number(time) * 1000, demands), 'timeTemp is not the time in seconds')
  const proof = attempt(() => rsaDecryptLong(header(headers, 'secretKey')), 'secretKey does not open')
  // The proof is the id with the time directly behind it. Comparing it with the timeTemp of this
  // request keeps an old proof from serving with a new time.
  const appId = settings.appIds.find((id) => proof === id + time)
  must(!!appId, 'secretKey holds no known application and its time')
  // May be absent, but must not contradict the proof.
  const named = headers.defaultappid
  must(named === undefined || named === appId, 'defaultAppId is not the application that secretKey proves')
  must(header(headers, settings.appClientHeader) === 'true', 'not an app client')
  must(/^application\/json\b/.test(header(headers, 'Content-Type')), 'the body is not announced as JSON')
  must(!!header(headers, 'loginCid') && !!header(headers, 'loginUserId'), 'nobody is named')
}

export const modeOf = (headers: IncomingHttpHeaders): string => String(headers.jtentt ?? '1')

/** Checks the signature and gives back what the client wanted to say. */
export function openRequest(request: Arrived, demands: Demands): unknown {
  const { headers, payload } = request
  const mode = modeOf(headers)
  // Has to come first, as wrapping and unwrapping look the mode up without checking it.
  if (!isKnownMode(mode)) throw new Refusal(status.badRequest, `unknown mode ${mode}`)
  const signTime = header(headers, 'signTime')
  must(
    /^\d{13}$/.test(signTime) && inWindow(Number(signTime), demands),
    'signTime is not the time in milliseconds',
  )
  const signs = (text: string): boolean => header(headers, 'sign') === md5(text + signTime)

  if (demands.signing) {
    // The payload holds only the parameter here, so the body is wrapped again to compare it with
    // sign. Modes 3 and 5 give another result each time; for them sign isn't read, and the
    // signature in AZ has to do.
    const text = openSigned(request, demands)
    must(!isRepeatable(mode) || signs(wrapBody(text, mode)), 'sign does not fit the body')
    return read(text)
  }
  // Over the payload as it arrived, so nothing is unwrapped before the signature fits.
  must(signs(payload), 'sign does not fit the body')
  return read(attempt(() => unwrapBody(payload, mode), `the body is not in mode ${mode}`))
}

function openSigned({ method, headers, payload, query }: Arrived, demands: Demands): string {
  const time = attempt(() => readUniqueMark(header(headers, 'CM')), 'CM does not fit')
  must(inWindow(time, demands), 'CM is too old')
  must(header(headers, 'METHOD') === method, 'METHOD is another one')
  // Without a parameter in body or query this stays undefined: AZ then covers the method alone,
  // and the text is empty.
  const param = payload
    ? (attempt(() => JSON.parse(payload), 'the parameters are no JSON') as { param?: string }).param
    : (query.get('param') ?? undefined)
  return attempt(
    () => openSignedParameter(header(headers, 'AZ'), method, param && decodeURIComponent(param)),
    'AZ does not fit',
  )
}

function read(text: string): unknown {
  try {
    return readBody(text)
  } catch {
    throw new Refusal(status.badRequest, 'the body is no JSON')
  }
}

/**
 * A Refusal from within, such as that of a missing header, keeps its own status and message; other
 * errors become the given one.
 */
function attempt<T>(work: () => T, otherwise: string): T {
  try {
    return work()
  } catch (error) {
    throw error instanceof Refusal ? error : new Refusal(status.integrity, otherwise)
  }
}
