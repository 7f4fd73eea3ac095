import { globalData } from '@/global-data'
import { fetchPart, keep } from '@/platform/on-demand'
import type { RequestOptions } from '@/platform/request'
import type { Headers } from './headers'
import type { Call } from './travelOldServices'

export { base64Decode, base64Encode } from './base64'
export { md5, rsaEncryptLong, SmCrypto } from './ciphers'
export { installRequestReactions, reactions, type FailedRequest } from './reactions'
export { BASE_KEYS, getRzServiceUrl, getTravelServiceUrl, servicesConfig } from './service-config'

/** Whether the platform wants requests signed with the session's token. */
const isSecurity = (): boolean => globalData._kvx_remote_security === true

const plainClient = keep(() => import('./travelOldServices'))
const signedClient = keep(() => import('./kit/facade'))

/** The client arrives with the first request, so that a page shows before it. Such a platform has a client of its own. */
async function send(call: Call): Promise<any> {
  const { method, path, body, headers } = call
  if (isSecurity()) {
    const kit = await fetchPart(signedClient)
    return method === 'POST' ? kit.doPost(path, body, headers) : kit.doGet(path, headers)
  }
  const client = await fetchPart(plainClient)
  return client.send(call, send)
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
