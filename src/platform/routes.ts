/** Every page file adds its own route here (`build/page-types.cjs`). */
declare global {
  interface PageRoutes {}
}

export type Route = keyof PageRoutes
/** Its name behind "/src/pages/package-", for tables of pages. */
export type PackagePage = NameOf<Route>
type NameOf<R> = R extends `/src/pages/package-${infer Name}` ? Name : never
/** Pages of a folder of which each lies in one of its own, by name: `pageIn('/src/pages/package-my')('card-info')`. */
export const pageIn =
  <Folder extends string>(folder: Folder) =>
  (name: PageIn<Folder>): Route =>
    `${folder}/${name}/${name}` as Route
export type PageIn<Folder extends string, R = Route> = R extends `${Folder}/${infer Name}/${infer Again}`
  ? Again extends Name
    ? Name
    : never
  : never
/** A route, if need be with a query. */
export type Address = Route | `${Route}?${string}`

export type Query = Record<string, string>

export interface Target {
  /** Without the leading slash and without the query. */
  route: string
  query: Query
  /** Both of them, as the browser's address takes them. */
  address: string
}

/**
 * The one door for addresses that the compiler can't know: those of the server, of host apps, of editors. Undefined
 * when it leads to nothing of this app; whether there is such a page shows when it opens.
 */
export function outsideAddress(url: string): Address | undefined {
  const { route, address } = resolve(url.trim())
  return /^src\/[\w/-]+$/.test(route) ? (`/${address}` as Address) : undefined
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
  const route = parts
    .join('/')
    .replace(/^src\/package-/, 'src/pages/package-')
    // Other firms' pages send people here to pay, by the address that they have always known.
    .replace(/^cashier\/index$/, 'src/pages/package-pay/cashier/cashier')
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
