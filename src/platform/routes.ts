export type Query = Record<string, string>

export interface Target {
  /** Without the leading slash and without the query. */
  route: string
  query: Query
  /** Both of them, as the browser's address takes them. */
  address: string
}

/**
 * Reads an address as pages write it: absolute ("/src/pages/package-my/about/about"), without the leading slash, or
 * relative to the page that opens it ("../about/about"), with a query if need be.
 */
export function resolve(url: string, opener = ''): Target {
  const [path = '', ...rest] = url.split('?')
  const parts = /^\/|^src\//.test(path) ? [] : opener.split('/').slice(0, -1)
  for (const part of path.split('/')) {
    if (part === '..') parts.pop()
    else if (part && part !== '.') parts.push(part)
  }
  // Not every page lies as deep as the others, yet all of them say "../../package-common".
  const route = parts.join('/').replace(/^src\/package-/, 'src/pages/package-')
  const query = parseQuery(rest.join('?'))
  // Written anew, since openers leave some values unescaped: after a reload they must read the same.
  const search = Object.entries(query).map((pair) => pair.map(encodeURIComponent).join('='))
  return { route, query, address: search.length ? `${route}?${search.join('&')}` : route }
}

function parseQuery(search: string): Query {
  const query: Query = {}
  for (const pair of search.split('&')) {
    if (!pair) continue
    const [name = '', ...value] = pair.split('=')
    query[decode(name)] = decode(value.join('='))
  }
  return query
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
