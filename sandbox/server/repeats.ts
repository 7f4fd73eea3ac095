import type { IncomingMessage, ServerResponse } from 'node:http'
import type { File } from '../area.ts'
import { memory, type Platform } from '../state/platform.ts'

/** The body before it is wrapped, or a file. */
export type Result = string | File

interface First {
  at: number
  result: Promise<Result>
  /** The cookies that it set. */
  response: ServerResponse
}

const KEPT = 30_000
const firstOf = memory(() => new Map<string, First>())

/**
 * A browser sends a POST again by itself when the connection that it reused breaks. The repeat is the same to the last
 * letter, its time and signature too: the platform does such a request once, and gives the first answer again.
 */
export async function once(
  platform: Platform,
  request: IncomingMessage,
  response: ServerResponse,
  work: () => Promise<Result>,
): Promise<Result> {
  const { sign, signtime, secretkey, cookie } = request.headers
  if (request.method !== 'POST' || !sign) return work()
  const all = firstOf(platform)
  for (const [key, { at }] of all) {
    if (Date.now() - at < KEPT) break
    all.delete(key)
  }
  const key = [request.url, sign, signtime, secretkey, cookie].join(' ')
  const first = all.get(key)
  if (!first) {
    const result = work()
    all.set(key, { at: Date.now(), result, response })
    return result
  }
  const result = await first.result
  const cookies = first.response.getHeader('Set-Cookie')
  if (cookies) response.setHeader('Set-Cookie', cookies as string[])
  return result
}
