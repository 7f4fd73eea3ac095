import { randomUUID } from 'node:crypto'
import { asks, envelope, File, refused, type Area, type Visit } from '../area.ts'
import { judgeEntry, welcome, type Verdict } from '../rules/login.ts'
import { Refusal, status } from '../server/refusal.ts'
import { staffOf } from '../state/host-apps.ts'
import { findPerson, type Person } from '../state/people.ts'
import { memory, type Platform } from '../state/platform.ts'

/** Each code names a person once, to whoever brings it first. */
const codesOf = memory(() => new Map<string, string>())
const boundToWeChat = memory(() => new Set<string>())

function newCode(platform: Platform, userId: string): string {
  const code = randomUUID()
  codesOf(platform).set(code, userId)
  return code
}

function useCode(platform: Platform, code: string): Person | undefined {
  const userId = codesOf(platform).get(code)
  codesOf(platform).delete(code)
  return userId ? findPerson(platform, userId) : undefined
}

const door = '/#/src/pages/package-integrate/integrate-main/integrate-main'

/** The site vouches for the person; whether the company still works with us is another question. */
function enter(visit: Visit, person: Person): Verdict {
  const { cid } = person.posts[0]!
  const entry = judgeEntry(visit.platform, person, cid)
  if (entry === welcome) visit.logIn({ userId: person.userId, cid, loginKey: person.userName })
  return entry
}

/** Where a firm's people sign in before they come to us. The site sends them back with a code, or with a session. */
export const signInSites: Area = {
  everyone: {
    'GET /sandbox/sign-in'(_, { platform, query }) {
      const back = query.get('back') === 'code' ? `${door}?code=` : '/sandbox/sign-in/done?code='
      const links = staffOf(platform).flatMap(({ name, userId }) =>
        userId ? `<li><a href="${back}${newCode(platform, userId)}">${name}</a>` : [],
      )
      return new File(
        'text/html',
        `<!doctype html><meta name="viewport" content="width=device-width"><title>Sign in</title><ul>${links.join('')}</ul>`,
      )
    },
    'GET /sandbox/sign-in/done'(_, visit) {
      const person = useCode(visit.platform, visit.query.get('code') ?? '')
      if (!person) throw new Refusal(status.forbidden, 'no such code')
      enter(visit, person)
      return new File('text/html', `<!doctype html><meta http-equiv="refresh" content="0;url=${door}">`)
    },
  },
  visitors: {
    '/travel/login/getOnlineOauthorAddress': () => '/sandbox/sign-in',
    /** With quotes of its own, as the client's platform has it. */
    '/travel/login/getMoraHubOauthorAddress': () => '"/sandbox/sign-in?back=code"',
    '/travel/login/moraHubSingLogin': asks(['code'], ({ code }, visit: Visit) => {
      const person = useCode(visit.platform, code)
      if (!person) return refused('登录凭证无效或已过期')
      const entry = enter(visit, person)
      return entry === welcome ? envelope(null) : refused(entry.message)
    }),
  },
  members: {
    /** 1: bound from now on; 2: not possible; 0: this account was bound before. */
    '/travel/home/weChatOauth2': asks(
      ['cid', 'oauthCode', 'userId'],
      ({ oauthCode }, { platform }: Visit) => {
        const account = useCode(platform, oauthCode)?.userId
        if (!account) return 2
        if (boundToWeChat(platform).has(account)) return 0
        boundToWeChat(platform).add(account)
        return 1
      },
    ),
  },
}
