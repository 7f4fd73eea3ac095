import { globalData } from '@/global-data'
import { fetchPart, keep } from '@/platform/on-demand'
import type { RequestOptions } from '@/platform/request'
import { getLoginContextSync } from '@/session'
import type { FailedResponse } from './failures'
import type { Headers } from './headers'
import { needsSession, saysLoggedOut } from './lost-session'
import { reactions } from './reactions'
import type { Call } from './travelOldServices'

export { base64Decode, base64Encode } from './base64'
export { md5, rsaEncryptLong, SmCrypto } from './ciphers'
export { installRequestReactions, reactions, type FailedRequest } from './reactions'
export { BASE_KEYS, getRzServiceUrl, getTravelServiceUrl, servicesConfig } from './service-config'

/** Whether the platform wants requests signed with the session's token. */
const isSecurity = (): boolean => globalData._kvx_remote_security === true

const plainClient = keep(() => import('./travelOldServices'))
const signedClient = keep(() => import('./kit/facade'))

const SESSION_ENDED = 601

/** A refusal because the session has ended is no answer: it ends as it does where platforms have a status for it. */
async function send(call: Call): Promise<any> {
  const wasIn = !!getLoginContextSync()
  const answer = await ask(call)
  if (!wasIn || !saysLoggedOut(answer) || !needsSession(call.path)) return answer
  reactions.loggedOut()
  const failure: FailedResponse = { status: SESSION_ENDED }
  throw failure
}

/** The client arrives with the first request, so that a page shows before it. Such a platform has a client of its own. */
async function ask(call: Call): Promise<any> {
  const { method, path, body, headers } = call
  if (isSecurity()) {
    const kit = await fetchPart(signedClient)
    return method === 'POST' ? kit.doPost(path, body, headers) : kit.doGet(path, headers)
  }
  const client = await fetchPart(plainClient)
  return client.send(call, ask)
}

/** `body` is a JSON text; a record or a list becomes one. */
export const doPost = <T = any>(
  path: string,
  body?: unknown,
  headers?: Headers,
  options?: Partial<RequestOptions>,
): Promise<T> =>
  send({
    method: 'POST',
    path,
    body: typeof body === 'string' ? body : JSON.stringify(body),
    headers,
    options,
  })

/** All that a GET says stands in its path. */
export const doGet = <T = any>(
  path: string,
  headers?: Headers,
  options?: Partial<RequestOptions>,
): Promise<T> => send({ method: 'GET', path, headers, options })
