import { urlReceiveParams } from '@/utils/common'

/** Which web page a link opens. */
export interface SiteLink {
  url: string
  title?: string
  type?: string
}

const textOf = (value: unknown): string | undefined => (typeof value === 'string' ? value : undefined)

/** Links come from outside: nothing in them need be what it should. Undefined for a damaged one. */
export function readSiteLink(params: string | undefined): SiteLink | undefined {
  const given = urlReceiveParams(params)
  if (!given) return undefined
  const { url, title, type } = given
  return { url: textOf(url)?.trim() ?? '', title: textOf(title), type: textOf(type) }
}
