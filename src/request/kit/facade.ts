/*
 * Sends requests signed with the session's token and settles their outcome. Both entry points turn
 * a path into an address, lay the caller's headers over the default ones and share one signing
 * step before the dispatch. A usable answer is unpacked by resDealWith, and otherwise the promise
 * rejects with the response itself. The two part on failure: a POST goes out once, a GET at most
 * twice. The headers also tell which session a request belongs to, so a failure from an earlier
 * one never reaches errorRes.
 */
import { pause } from '@/platform/idle'
import { isForeign, resDealWith } from '../bodies'
import { errorRes } from '../failures'
import { getDefHeader, isOfEarlierSession, type Headers } from '../headers'
import { dealwithRequestContent, getCmSign } from '../remote-signatures'
import { getReqUrl } from '../routing'
import type { Parameters } from '../signatures'
import { valueOf } from '../texts'
import { dispatchRequest, type KitRequest, type KitResponse } from './dispatch-request'
import { deepMerge, isRecord } from './merge'

/** The road to a platform that runs as micro-services and wants its requests signed: bodies go out as plain JSON. */
const DEFAULTS = { timeout: 60_000, headers: { common: { Accept: 'application/json' } } }
const POST_FAILURE_DELAY = 300
const REPETITION_DELAY = 1000

export async function doPost(path: string, body = '', given?: Headers): Promise<unknown> {
  const url = getReqUrl(path)
  const headers = { ...(await getDefHeader()), ...given }
  const response = await sendSigned('post', url, valueOf(body), headers)
  if (isUsable(response)) return resDealWith(response.data, url)
  await pause(POST_FAILURE_DELAY)
  // Tested after the pause, so that a login during those 300 ms counts too.
  if (!isOfEarlierSession(headers)) errorRes(response, url)
  // By its status whoever asked knows what was refused, and what may have been done.
  return Promise.reject(response)
}

export async function doGet(path: string, given?: Headers): Promise<unknown> {
  return get(getReqUrl(path), { ...(await getDefHeader()), ...given })
}

async function get(url: string, headers: Headers, isRepetition = false): Promise<unknown> {
  const response = await sendSigned('get', url, undefined, headers)
  if (isUsable(response)) return resDealWith(response.data, url)
  if (isOfEarlierSession(headers)) return Promise.reject(response)
  // errorRes stands first in the condition, so it also handles the failure of the repetition,
  // which then ends in the rejection.
  const wantsRepetition = errorRes(response, url)?.next && !isRepetition
  if (!wantsRepetition) return Promise.reject(response)
  await pause(REPETITION_DELAY)
  // Address and headers stay the same, but sendSigned makes the signature and the CM mark anew.
  return get(url, headers, true)
}

const isUsable = (response: KitResponse): response is Extract<KitResponse, { data: unknown }> =>
  response.status === 200 && !isForeign(response.data)

async function sendSigned(
  method: string,
  url: string,
  body: unknown,
  headers: Headers,
): Promise<KitResponse> {
  const signed = await dealwithRequestContent(url, method, parametersOf(body), true)
  const request = {
    url: signed.RequestURI,
    method,
    data: signed.encryptedParam,
    headers: { ...headers, AZ: signed.AZ, METHOD: method.toUpperCase(), CM: getCmSign() },
  }
  return dispatchRequest(deepMerge(DEFAULTS, request) as unknown as KitRequest)
}

/** Only texts can be scrambled. */
function parametersOf(body: unknown): Parameters {
  // A body that is no record travels under the name param: [1] becomes { param: '[1]' }. Null
  // stays null.
  const values = Object.entries(isRecord(body) ? body : { param: body }).map(([name, value]) => [
    name,
    value === null || typeof value === 'string' ? value : JSON.stringify(value),
  ])
  return Object.fromEntries(values) as Parameters
}
