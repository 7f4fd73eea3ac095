import type { ServerResponse } from 'node:http'
import { refused, type File } from '../area.ts'
import { memory } from '../state/platform.ts'
import type { Exchange } from './answer.ts'
import { formsIn } from './forms.ts'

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

/** What changes nothing is answered as often as it is asked; so is a login, since its session went with the lost answer. */
const QUESTION =
  /\/(get|find|query|search|select|load|check|judge|is|has|exists|login|relogin)[^/]*$|(list|detail|page|info)$/i

/**
 * A browser sends a POST again by itself when the connection that it reused breaks. The repeat is the same to the last
 * letter, its time and signature too: the platform does such a request once, and gives the first answer again. Others refuse
 * the copy.
 */
export async function once(
  { platform, request, response, cookies }: Exchange,
  path: string,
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
  if (formsIn(cookies).has('copies') && !QUESTION.test(path)) return JSON.stringify(refused('请勿重复提交'))
  const set = first.response.getHeader('Set-Cookie')
  if (set) response.setHeader('Set-Cookie', set as string[])
  return result
}
