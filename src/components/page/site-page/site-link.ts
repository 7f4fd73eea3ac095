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
  return (
    (given && {
      url: textOf(given.url)?.trim() ?? '',
      title: textOf(given.title),
      type: textOf(given.type),
    }) ??
    undefined
  )
}
