/**
 * Builds request addresses: a leading scheme or // makes one absolute, base and path meet in a
 * single slash, and parameters continue a query that is already there.
 */
export const isAbsoluteURL = (url: string): boolean => /^([a-z][a-z\d+\-.]*:)?\/\//i.test(url)

export const combineURLs = (base: string, relative: string): string =>
  relative ? `${base.replace(/\/+$/, '')}/${relative.replace(/^\/+/, '')}` : base

export function buildURL(url: string, params: Record<string, string | number | boolean> = {}): string {
  const query = Object.entries(params)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`)
    .join('&')
  return query ? url + (url.includes('?') ? '&' : '?') + query : url
}
