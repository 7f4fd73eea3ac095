/*
 * Builds the table that leads from a method and path to a handler, and looks requests up in it. A
 * route keeps the kind of caller beside its handler, because members' handlers take a Member and
 * the others a Visit. ownName turns other addresses into the names used here.
 */
import type { Area, Handler, Member, Visit } from '../area.ts'
import { Refusal, status } from './refusal.ts'

export type Route =
  | { for: 'members'; handle: Handler<Member> }
  | { for: 'visitors' | 'everyone'; handle: Handler<Visit> }

/** One table of all paths; two areas can't answer the same one. */
export function routesOf(areas: Area[]): Map<string, Route> {
  const routes = new Map<string, Route>()
  const add = (key: string, route: Route): void => {
    // A key is a POST unless it says otherwise: "/x" becomes "POST /x", so "GET /x" may stand
    // beside it.
    const withMethod = key.startsWith('GET ') ? key : `POST ${key}`
    if (routes.has(withMethod)) throw new Error(`two areas answer ${key}`)
    routes.set(withMethod, route)
  }
  for (const { members = {}, visitors = {}, everyone = {} } of areas) {
    for (const [key, handle] of Object.entries(members)) add(key, { for: 'members', handle })
    for (const [key, handle] of Object.entries(visitors)) add(key, { for: 'visitors', handle })
    for (const [key, handle] of Object.entries(everyone)) add(key, { for: 'everyone', handle })
  }
  return routes
}

/** 501 and never 404: by that one clients would understand that the whole service is down. */
export function findRoute(
  routes: Map<string, Route>,
  method: string,
  path: string,
): { route: Route; key: string; id?: string } {
  const key = `${method} ${path}`
  const route = routes.get(key)
  if (route) return { route, key }
  const end = path.lastIndexOf('/')
  // Tried after the exact path, which therefore wins. "GET /a/b/7" looks for "GET /a/b/{id}" and
  // gives the id "7".
  const keyOfIds = `${method} ${path.slice(0, end)}/{id}`
  const routeOfIds = routes.get(keyOfIds)
  if (routeOfIds) return { route: routeOfIds, key: keyOfIds, id: decodeURIComponent(path.slice(end + 1)) }
  const other = method === 'GET' ? 'POST' : 'GET'
  if (routes.has(`${other} ${path}`)) throw new Refusal(status.wrongMethod, `${path} wants ${other}`)
  throw new Refusal(status.unknownPath, `nothing answers ${method} ${path}`)
}

/** Addresses that clients of another set-up use for the same services. */
const otherNames: [RegExp, string][] = [
  [/^\/trbkms\//, '/'],
  [/^\/travel\/jt\/mapp\/travel\//, '/travel/'],
  [/^\/travel\/(jt\/qarn|nkvx|member)\//, '/$1/'],
]
const GREY = '/travel/grey/'

export function ownName(address: string): { path: string; isGrey: boolean } {
  // Each replacement works on the result of the one before, so their order matters:
  // "/trbkms/travel/jt/qarn/x" becomes "/travel/jt/qarn/x" and then "/qarn/x".
  const path = otherNames.reduce((known, [other, own]) => known.replace(other, own), address)
  const isGrey = path.startsWith(GREY)
  return { path: isGrey ? path.replace(GREY, '/travel/') : path, isGrey }
}
