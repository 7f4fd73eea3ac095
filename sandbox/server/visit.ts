import { randomUUID } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Member, Visit } from '../area.ts'
import { findCompany } from '../state/companies.ts'
import { findPerson } from '../state/people.ts'
import { memory, type Platform } from '../state/platform.ts'
import { closeSession, findSession, openSession } from '../state/sessions.ts'
import { setCookie } from './cookies.ts'
import { Refusal, status } from './refusal.ts'
import { checkCompany } from './rights.ts'

const SESSION_COOKIE = 'travel_session'
const BROWSER_COOKIE = 'travel_browser'

interface Caller {
  platform: Platform
  query: URLSearchParams
  cookies: Record<string, string>
  request: IncomingMessage
  response: ServerResponse
}

/** Who asks, as far as the browser's cookies tell. */
export function openVisit({ platform, query, cookies, request, response }: Caller): Visit {
  const session = findSession(platform, cookies[SESSION_COOKIE])
  const browser = cookies[BROWSER_COOKIE] ?? randomUUID()
  if (!cookies[BROWSER_COOKIE]) setCookie(response, BROWSER_COOKIE, browser, true)
  return {
    platform,
    query,
    cookies,
    origin: `http://${request.headers.host}`,
    browser,
    session,
    logIn(who) {
      checkFirstUse(platform, request)
      const opened = openSession(platform, who, session)
      setCookie(response, SESSION_COOKIE, opened.id, true)
      return opened
    },
    logOut() {
      if (session) closeSession(platform, session.id)
      setCookie(response, SESSION_COOKIE, '', true)
    },
    setCookie: (name, value) => setCookie(response, name, value, false),
  }
}

const usedOf = memory(() => new Set<string>())

/** Whoever has overheard a login can't send it again from another browser. */
function checkFirstUse(platform: Platform, { headers: { sign, secretkey } }: IncomingMessage): void {
  const signature = `${String(secretkey)} ${String(sign)}`
  if (usedOf(platform).has(signature)) throw new Refusal(status.integrity, 'this login has been used')
  usedOf(platform).add(signature)
}

/** Whom the user centre has let in, and out again: it says so by an answer like any other, and not by a status. */
export const hasLostCentre = ({ session, cookies }: Visit): boolean =>
  !session && !!cookies['kvxDataContext.tokenId']

/** The same for who must be logged in. Clients tell an ended session from none. */
export function memberOf(visit: Visit): Member {
  const { platform, session, cookies } = visit
  const user = session && findPerson(platform, session.userId)
  const company = session && findCompany(platform, session.cid)
  if (session && user && company) return { ...visit, session, user, company }
  throw new Refusal(cookies[SESSION_COOKIE] ? status.sessionEnded : status.loginNeeded, 'nobody is logged in')
}

/** On paths that are open to visitors, too: whose session is over learns that, and not that the company is another's. */
export function checkVisitor(question: unknown, { session, cookies }: Visit): void {
  try {
    checkCompany(question, session?.cid)
  } catch (refusal) {
    if (session || !cookies[SESSION_COOKIE]) throw refusal
    throw new Refusal(status.sessionEnded, 'the session is over')
  }
}
