/*
 * Tells clients who is logged in and ends sessions. A user centre token in the cookies is tried
 * first and can start a session or replace one for another user or company; only when it leads
 * nowhere does the existing session count. Logging out therefore has to remove that token as well
 * as the session.
 */
import { asks, type Area, type Visit } from '../area.ts'
import { judgeEntry, welcome } from '../rules/login.ts'
import { centreTokenIn, dropCentreToken, findCentreToken } from '../state/centre-tokens.ts'
import { findCompany } from '../state/companies.ts'
import { findPerson, userRecord } from '../state/people.ts'
import { proofsOf } from '../state/proofs.ts'
import type { Session } from '../state/sessions.ts'

/** Another app of the same firm left the user centre's token in the browser. */
function sessionByToken({ platform, cookies, session, logIn }: Visit): Session | undefined {
  const token = findCentreToken(platform, centreTokenIn(cookies))
  // Only a token of the unit kind names a user; with any other kind, or none, the person stays
  // undefined and the token is ignored.
  const person = token?.is === 'unit' ? findPerson(platform, token.userId) : undefined
  if (!person || judgeEntry(platform, person, token!.cid!) !== welcome) return undefined
  const isIn = session?.userId === person.userId && session.cid === token!.cid
  // A session that already fits user and company is kept, so repeated calls do not log in again
  // and again.
  return isIn ? session : logIn({ userId: person.userId, cid: token!.cid!, loginKey: person.userName })
}

/** Who is logged in, and the end of it. */
export const session: Area = {
  visitors: {
    /** Without a session there is no user in it, and clients know by that. */
    '/travel/loginContext'(_, visit) {
      const { platform } = visit
      const session = sessionByToken(visit) ?? visit.session
      const person = session && findPerson(platform, session.userId)
      if (!person) return {}
      const user = userRecord(platform, person, session.cid)
      return {
        userVO: {
          ...user,
          loginKey: session.loginKey,
          accessToken: session.accessToken,
          userAuthWay: findCompany(platform, session.cid)!.userAuthWay,
          headPortrait: '',
        },
      }
    },
  },
  members: {
    'GET /travel/base/logout'(_, { platform, browser, cookies, session, logOut }) {
      proofsOf(platform, browser).wasLoggedIn = { userId: session.userId, at: Date.now() }
      // If the token stayed, the next loginContext call would log the same person in again through
      // sessionByToken.
      dropCentreToken(platform, centreTokenIn(cookies) ?? '')
      logOut()
      return []
    },
    '/travel/login/saveMobilePhone': asks(
      ['cid', 'mobilePhone', 'clientType'],
      ({ clientType }, { platform, user }) => {
        platform.log(`${user.userCnName} uses a client of type ${clientType}`)
        return {}
      },
    ),
  },
}
