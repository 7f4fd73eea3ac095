/*
 * Turns a request described by base address, parameters, grouped headers and time limit into one
 * call of the platform's `request`. Address and headers are put together first, and a timer may
 * abort the call. An expired limit resolves as "canceled", while other errors reach the caller as
 * rejections.
 */
import { request } from '@/platform/request'
import type { Headers } from '../headers'
import { valueOf } from '../texts'
import { dataMerge, type Fields, merge } from './merge'
import { buildURL, combineURLs, isAbsoluteURL } from './url'

/**
 * Keys of `headers` that hold groups, not header values.
 */
const GROUPS = ['common', 'get', 'post', 'put', 'patch', 'delete', 'head'] as const

export interface KitRequest {
  baseURL?: string
  url: string
  method: string
  params?: Record<string, string | number | boolean>
  data?: unknown
  transformRequest?: (data: unknown) => unknown
  /** Beside the headers themselves: groups of them for every request, or for those of one method. */
  headers: { [name: string]: string | Headers | undefined }
  /** Milliseconds; a limit of a second or less counts as none. */
  timeout?: number
  complete?: () => void
}

/**
 * Callers must look at `status` before they use `data`: a canceled request has none.
 */
export type KitResponse =
  | { status: number; statusText: 'ok'; data: unknown; headers: Headers }
  /** The time was up. */
  | { status: 'canceled' }

export async function dispatchRequest(config: KitRequest): Promise<KitResponse> {
  const { baseURL, method, transformRequest = (data) => data, timeout = 0 } = config
  // An absolute `url` wins over `baseURL`.
  const address = baseURL && !isAbsoluteURL(config.url) ? combineURLs(baseURL, config.url) : config.url
  const patience = new AbortController()
  const timer = timeout > 1000 ? setTimeout(() => patience.abort(), timeout) : undefined
  try {
    const { status, headers, data } = await request({
      url: buildURL(address, config.params),
      method: method.toUpperCase() as 'GET' | 'POST',
      data: (dataMerge(config.data, transformRequest(config.data)) || {}) as string | Fields,
      headers: headersFor(method, config.headers),
      signal: patience.signal,
    })
    return { status, statusText: 'ok', data: valueOf(data), headers }
  } catch (error) {
    // Nothing but the timer aborts this signal, so an aborted one means that the time was up.
    if (patience.signal.aborted) return { status: 'canceled' }
    throw error
  } finally {
    // Runs after success, cancellation and error alike.
    clearTimeout(timer)
    config.complete?.()
  }
}

function headersFor(method: string, headers: KitRequest['headers']): Headers {
  // The group is looked up by the method as the caller wrote it, so "post" finds its group and
  // "POST" doesn't.
  const merged = merge(headers.common as Headers | undefined, headers[method] as Headers | undefined, headers)
  // `headers` was merged whole, groups included; left in, they would go out as headers of their
  // own.
  for (const group of GROUPS) delete merged[group]
  return merged as Headers
}
