/*
 * Reads the cookies of a request into a record and adds cookies to a response, percent-encoding
 * values on the way out and decoding on the way in.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'

export function readCookies({ headers }: IncomingMessage): Record<string, string> {
  const pairs = (headers.cookie ?? '').split('; ').map((pair) => {
    const at = pair.indexOf('=')
    return [decode(pair.slice(0, at)), decode(pair.slice(at + 1))]
  })
  return Object.fromEntries(pairs)
}

/** No script of the page can read a secret one. */
export function setCookie(response: ServerResponse, name: string, value: string, isSecret: boolean): void {
  // An empty value deletes the cookie: `Max-Age=0` expires it at once.
  const end = value ? '' : '; Max-Age=0'
  const reach = isSecret ? '; HttpOnly' : ''
  response.appendHeader(
    'Set-Cookie',
    `${name}=${encodeURIComponent(value)}; Path=/; SameSite=Lax${reach}${end}`,
  )
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
