import type { RequestOptions } from '@/platform/request'
import type { Headers } from './headers'
import { send } from './send'

export { base64Decode, base64Encode } from './base64'
export { md5, rsaEncryptLong, SmCrypto } from './ciphers'
export { installRequestReactions, reactions, type FailedRequest } from './reactions'
export { BASE_KEYS, getRzServiceUrl, getTravelServiceUrl, servicesConfig } from './service-config'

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
