import { globalData } from '@/global-data'
import type { RequestOptions } from '@/platform/request'
import type { Headers } from './headers'
import type { Call } from './travelOldServices'

export { base64Decode, base64Encode } from './base64'
export { md5, rsaEncryptLong, SmCrypto } from './ciphers'
export { installRequestReactions, reactions, type FailedRequest } from './reactions'
export { BASE_KEYS, getRzServiceUrl, getTravelServiceUrl, servicesConfig } from './service-config'

/**
 * The road of a request arrives with the first of them: a page shows before it is there. A platform that wants its
 * requests signed with the session's token is reached by another one.
 */
async function send({ method, path, body, headers, options }: Call): Promise<any> {
  if (globalData._kvx_remote_security === true) {
    const kit = await import('./kit/facade')
    return method === 'POST' ? kit.doPost(path, body, headers) : kit.doGet(path, headers)
  }
  return (await import('./travelOldServices')).send({ method, path, body, headers, options })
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
