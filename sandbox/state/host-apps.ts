import { randomUUID } from 'node:crypto'
import { memory, type Platform } from './platform.ts'

/** Apps of client firms from which people come without typing a password. */
export type Host = 'portal' | 'enterpriseApp' | 'partner' | 'secondClient'

interface Ticket {
  host: Host
  staffCode: string
  givenAt: number
  /** Who has brought it first. */
  browser?: string
}

/** The hosts' own list of staff. Who is bound to an account of ours gets in. */
export interface Staff {
  staffCode: string
  name: string
  mobilePhone: string
  userId?: string
}

export const staffOf = memory<Staff[]>(() => [
  { staffCode: 'E2001', name: '李岚', mobilePhone: '13800002001', userId: '2001' },
  { staffCode: 'E2002', name: '王建业', mobilePhone: '13800002002', userId: '2002' },
  { staffCode: 'E2004', name: '陈屿', mobilePhone: '13800002004', userId: '2004' },
  { staffCode: 'E2007', name: '何琳', mobilePhone: '13800002007' },
  { staffCode: 'E2008', name: '许波', mobilePhone: '13800002008', userId: '2008' },
])

const LIFETIME = 30 * 60_000
const ticketsOf = memory(() => new Map<string, Ticket>())

/** What a host adds to its link. Nobody can guess one. */
export function newTicket(platform: Platform, host: Host, staffCode: string): string {
  const code = randomUUID()
  ticketsOf(platform).set(code, { host, staffCode, givenAt: Date.now() })
  return code
}

/**
 * The host's employee, as long as the link is fresh. Only the browser that has brought it first may bring it again, as
 * it must when an answer gets lost.
 */
export function readTicket(platform: Platform, host: Host, code: string, browser: string): Staff | undefined {
  const ticket = ticketsOf(platform).get(code)
  if (ticket?.host !== host || Date.now() - ticket.givenAt > LIFETIME) return undefined
  ticket.browser ??= browser
  if (ticket.browser !== browser) return undefined
  return staffOf(platform).find(({ staffCode }) => staffCode === ticket.staffCode)
}
