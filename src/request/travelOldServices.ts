import { globalData } from '@/global-data'
import { timestamp } from '@/platform/clock'
import { hideLoading } from '@/platform/dialogs'
import { pause } from '@/platform/idle'
import { type RequestOptions, request, type Response, TransportError } from '@/platform/request'
import { arrivingBody } from './arriving-body'
import { decodeData, encryptData, isForeign, setEncryptHeader } from './bodies'
import { md5 } from './ciphers'
import { errorRes, isConfigRequest } from './failures'
import { getDefHeader, isOfEarlierSession, type Headers } from './headers'
import { paths } from './paths'
import { reactions } from './reactions'
import { getReqUrl } from './routing'
import { az, cm } from './signatures'
import { valueOf } from './texts'

export interface Call {
  method: 'GET' | 'POST'
  path: string
  body?: string
  /** Win over the default ones. */
  headers?: Headers
  options?: Partial<RequestOptions>
}

const REPETITION_DELAY = 1000
const INTEGRITY = 605

/**
 * Sends one call and resolves with the value of its answer. When it rejects, the failure has been dealt with; the
 * reason is then the answer, if there was one. `resend` takes the way that the platform has asked for meanwhile.
 */
export async function send(
  call: Call,
  resend: (call: Call) => Promise<unknown>,
  isRepetition = false,
): Promise<unknown> {
  const { path } = call
  const wasSigned = globalData._kvx_service_state
  let sent: RequestOptions | undefined
  let response: Response | undefined
  try {
    sent = await build(call)
    const arriving = arrivingBody()
    response = await request({ onPiece: arriving.onPiece, ...sent })
    // The first requests of a start may go out before the platform has said that it wants signatures.
    if (response.status === INTEGRITY && !wasSigned && path !== paths.security) {
      await reactions.askForSecurity()
      if (globalData._kvx_service_state || globalData._kvx_remote_security === true) return resend(call)
    }
    const arrived = response.status === 200 ? arriving.end(response.headers) : undefined
    if (arrived) return arrived.value
    const body = valueOf(response.data)
    const isUsable = response.status === 200 && !isForeign(body, response.headers)
    if (isUsable) return await decodeData(body, response.headers, path)
  } catch (error) {
    const hasNoAnswer = error instanceof TransportError && error.reason !== 'aborted'
    if (!hasNoAnswer) {
      hideLoading()
      if (isConfigRequest(path)) reactions.serviceDown()
      throw error
    }
  }
  if (isOfEarlierSession(sent?.headers)) return Promise.reject(response)
  // An answer that did not come from the platform means trouble on the way to it.
  const failure = response?.status === 200 ? { ...response, status: 0 } : response
  const wantsRepetition = errorRes(failure, path)?.next && !isRepetition
  if (!wantsRepetition) return Promise.reject(response)
  await pause(REPETITION_DELAY)
  return send(call, resend, true)
}

async function build({ method, path, body, headers: given, options }: Call): Promise<RequestOptions> {
  const { _kvx_service_state: isSigned } = globalData
  const text = isSigned ? withoutPairs(body) : body
  const headers: Headers = { ...(await getDefHeader()), ...given, signTime: String(timestamp()) }
  setEncryptHeader(headers)
  const payload = await encryptData(text, headers)
  headers.sign = await md5((payload ?? '') + headers.signTime)
  const data = isSigned ? await signedParameters(text, method, headers) : payload
  return { url: getReqUrl(path), method, data, headers, ...options }
}

async function signedParameters(
  param: string | undefined,
  method: string,
  headers: Headers,
): Promise<Record<string, unknown>> {
  const { AZ, encryptedParam } = await az.sign(param === undefined ? {} : { param }, method)
  Object.assign(headers, { AZ, METHOD: method, CM: await cm.sign() })
  const values = Object.entries(encryptedParam)
  return Object.fromEntries(values.map(([name, value]) => [name, value && encodeURIComponent(value)]))
}

/** Scrambling would tear apart the two halves of an emoji, so a JSON text names them by their codes. */
const withoutPairs = (json?: string): string | undefined =>
  json?.replace(/[\ud800-\udfff]/g, (half) => `\\u${half.charCodeAt(0).toString(16)}`)
