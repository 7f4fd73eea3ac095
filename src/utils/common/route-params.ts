import { sysConfigTravel } from '@env/index'
import { base64Decode, base64Encode } from '@/request/base64'

/**
 * Parameters that travel inside a route, mostly as "?transParams=…": they survive a reload and come in links from
 * outside. They are escaped twice, because such links are decoded on their way.
 */
export function urlTranParams(value: unknown): string {
  if (!value) return ''
  const text = typeof value === 'object' ? JSON.stringify(value) : String(value)
  const escaped = encodeURIComponent(base64Encode(text)).replace(/[%?#&=]/g, encodeURIComponent)
  return sysConfigTravel.minixStrStrart + escaped + sysConfigTravel.minixStrEnd
}

/** What `urlTranParams` was given; null without a text, and for a damaged one, which then counts as none. */
export function urlReceiveParams<T = Record<string, unknown>>(text: string | null | undefined): T | null {
  if (!text) return null
  try {
    const payload = decodeURIComponent(decodeURIComponent(text))
      .replace(sysConfigTravel.minixStrStrart, '')
      .replace(sysConfigTravel.minixStrEnd, '')
    return JSON.parse(base64Decode(payload.trim()))
  } catch {
    return null
  }
}

/** Puts the fields behind the route as they are, without any escaping. */
export const urlSplicing = (route: string, fields: Record<string, unknown>): string =>
  `${route}?${Object.entries(fields)
    .map(([name, value]) => `${name}=${String(value)}`)
    .join('&')}`
