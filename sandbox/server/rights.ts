import type { IncomingHttpHeaders } from 'node:http'
import type { Member } from '../area.ts'
import { EVERY_COMPANY } from '../state/parameters.ts'
import { Refusal, status } from './refusal.ts'

/**
 * A session sees its own company only, whichever path it asks and however deep in its question the company stands; an
 * empty number is none. The platform-wide parameters are everybody's.
 */
export function checkCompany(question: unknown, own: string | undefined): void {
  if (typeof question !== 'object' || question === null) return
  const cid = 'cid' in question ? String(question.cid) : own
  if (cid !== own && cid !== EVERY_COMPANY)
    throw new Refusal(status.forbidden, `company "${cid}" is not theirs`)
  for (const part of Object.values(question)) checkCompany(part, own)
}

/** Of some things people may know only their own. */
export function checkSelf({ user }: Member, userId: unknown): void {
  if (String(userId) !== user.userId)
    throw new Refusal(status.forbidden, `${String(userId)} is not who is logged in`)
}

const NOBODY = '-1'

/** The headers name the user as well. A client that still shows somebody else gets nothing. */
export function checkUser({ loginuserid, logincid }: IncomingHttpHeaders, { user, company }: Member): void {
  const isTheirs = (named: unknown, own: string): boolean => named === own || named === NOBODY
  if (!isTheirs(loginuserid, user.userId) || !isTheirs(logincid, company.cid))
    throw new Refusal(status.forbidden, `the session is not that of ${String(loginuserid)}`)
}
