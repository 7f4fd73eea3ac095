/*
 * Lets people in from the apps of client firms. The list of hosts gives out tickets, and a page
 * hands its ticket back to one of the visitor calls, which finds the person and notes in
 * vouchedFor, for this browser, a key that stands for the user id. wirteCookies then looks up that
 * key and opens the session, so it has to come after one of those calls. The second client takes
 * another way: it trades its ticket for a token in a cookie and is sent on to the main page.
 */
import { randomUUID } from 'node:crypto'
import { asks, envelope, File, refused, type Area, type Visit } from '../area.ts'
import { judgeEntry, welcome } from '../rules/login.ts'
import { Refusal, status } from '../server/refusal.ts'
import { newCentreToken } from '../state/centre-tokens.ts'
import { findCompany } from '../state/companies.ts'
import { newTicket, readTicket, staffOf, type Host } from '../state/host-apps.ts'
import { findAccount, findPerson, type Person } from '../state/people.ts'
import { proofsOf } from '../state/proofs.ts'

/**
 * The part after # stays in the browser, so a ticket in such a link reaches the server when the
 * page itself sends it.
 */
const pages = '/#/src/pages/package-integrate'

/** Where each host sends its people. */
const doors: Record<Host, { title: string; link(ticket: string): string }> = {
  portal: {
    title: 'Employee portal',
    // The name of the ticket's parameter differs between hosts, and so does the call that later
    // reads it.
    link: (ticket) => `${pages}/integrate-tamsel-login/integrate-tamsel-login?encrptCode=${ticket}`,
  },
  enterpriseApp: {
    title: 'Enterprise app',
    link: (ticket) => `${pages}/integrate-tavrin-login/integrate-tavrin-login?token=${ticket}`,
  },
  partner: {
    title: 'Partner platform',
    link: (ticket) => `${pages}/integrate-login/integrate-login?thirdUserId=${ticket}`,
  },
  secondClient: {
    title: 'Second client (editions with the user centre)',
    // This link leads to a handler below rather than to a page of the client, because the cookie
    // has to be set by the server.
    link: (ticket) => `/sandbox/hosts/second-client?ticket=${ticket}`,
  },
}

const html = (body: string): File =>
  new File('text/html', `<!doctype html><meta name="viewport" content="width=device-width">${body}`)

/**
 * Undefined both for a ticket that can't be read for this host and browser and for one whose
 * record has no user id yet.
 */
const accountOf = ({ platform, browser }: Visit, host: Host, ticket: string): Person | undefined => {
  const userId = readTicket(platform, host, ticket, browser)?.userId
  return userId ? findPerson(platform, userId) : undefined
}

/** Entry from the apps of client firms. Only what a host has vouched for opens a session, never what a link claims. */
export const hostApps: Area = {
  everyone: {
    'GET /sandbox/hosts'(_, { platform }) {
      const entries = Object.entries(doors).map(([host, { title, link }]) => {
        const links = staffOf(platform).map(({ staffCode, name }) => {
          // A new ticket for each person and host whenever the list is loaded: three people at
          // four hosts make twelve.
          const ticket = newTicket(platform, host as Host, staffCode)
          return `<li><a href="${link(ticket)}">${name}</a> ${staffCode}`
        })
        return `<h2>${title}</h2><ul>${links.join('')}</ul>`
      })
      return html(`<title>Host apps</title>${entries.join('')}`)
    },
    'GET /sandbox/hosts/second-client'(_, visit) {
      const { platform, query, setCookie } = visit
      // A link without a ticket is treated as one with an empty ticket, and both end in the
      // refusal below.
      const person = accountOf(visit, 'secondClient', query.get('ticket') ?? '')
      if (!person) throw new Refusal(status.forbidden, 'no such ticket')
      const { userId, posts } = person
      // The token is made for the company of the person's first post; somebody with several posts
      // isn't asked.
      setCookie(
        'kvxDataContext.tokenId',
        newCentreToken(platform, { userId, is: 'unit', cid: posts[0]!.cid }),
      )
      // The cookie comes with this same response, so the browser has it before it moves on at once
      // to the main page.
      return html(
        `<meta http-equiv="refresh" content="0;url=${pages}/integrate-main/integrate-main?source=pelxj">`,
      )
    },
  },
  visitors: {
    '/travel/login/loginByOssaryToken': asks(['code'], ({ code }, visit: Visit) => {
      const person = accountOf(visit, 'portal', code)
      if (!person) return refused('登录凭证无效或已过期')
      // The key is the user name, which the answer also returns. The client sends it back as the
      // token of wirteCookies.
      proofsOf(visit.platform, visit.browser).vouchedFor.set(person.userName, person.userId)
      return envelope(person.userName)
    }),
    '/travel/login/getCompanyListByToken': asks(['authToken'], ({ authToken }, visit: Visit) => {
      const { platform, browser } = visit
      const person = accountOf(visit, 'enterpriseApp', authToken)
      if (!person) return refused('临时授权码无效或已过期')
      const companies = person.posts.map(({ cid }) => {
        const { cname, isStoped } = findCompany(platform, cid)!
        // One token for each company, but all lead to the same person. The company isn't kept with
        // it; wirteCookies takes that from its own request and has judgeEntry decide.
        const accessToken = randomUUID()
        proofsOf(platform, browser).vouchedFor.set(accessToken, person.userId)
        return { cid, cname, isStoped, linkPhone: person.mobilePhone, accessToken }
      })
      return envelope(companies)
    }),
    /** The account's name, or nothing for a person who is not bound yet. */
    '/travel/login/getUserNameByInegrateInfo': asks(['thirdUserId'], ({ thirdUserId }, visit: Visit) => {
      const person = accountOf(visit, 'partner', thirdUserId)
      // Here the ticket itself becomes the key. A person who isn't bound gets no entry, so
      // wirteCookies would refuse that ticket.
      if (person) proofsOf(visit.platform, visit.browser).vouchedFor.set(thirdUserId, person.userId)
      return person?.userName ?? ''
    }),
    '/travel/login/checkIsBindSingleUser': asks(['userName'], ({ userName }, { platform }: Visit) => {
      const userId = findAccount(platform, userName)?.userId
      return envelope(!!userId && staffOf(platform).some((staff) => staff.userId === userId))
    }),
    /** Binds nobody but the person to whom both the staff code and the number belong. */
    '/travel/login/bindUser': asks(
      ['thirdUserId', 'mobilePhone'],
      ({ thirdUserId, mobilePhone }, { platform }: Visit) => {
        const staff = staffOf(platform).find(({ staffCode }) => staffCode === thirdUserId)
        const userId = findAccount(platform, mobilePhone)?.userId
        // Three things have to agree: the staff code exists, the number belongs to an account, and
        // the staff record holds that same number. The answer false doesn't say which one failed.
        if (!staff || !userId || staff.mobilePhone !== mobilePhone) return envelope(false)
        // Changes the shared staff record, which is what checkIsBindSingleUser looks at
        // afterwards.
        staff.userId = userId
        return envelope(true)
      },
    ),

    /** Opens the session. Clients call it once more with the user's id when they know it. */
    '/travel/login/wirteCookies': asks(['token', 'loginKey', 'authWay', 'cid'], (request, visit: Visit) => {
      const { platform, browser, session } = visit
      const { token, loginKey, authWay, cid } = request
      // The repeated call: with a session open and the user's own id as token, it succeeds and
      // leaves the session untouched.
      if (session && token === session.userId) return envelope(null)
      // With 'jc' the token carries the company in front: for cid '12', '12#anna' loses three
      // characters and becomes 'anna'. Other tokens are looked up as they are.
      const name = authWay === 'jc' && token.startsWith(`${cid}#`) ? token.slice(cid.length + 1) : token
      const userId = proofsOf(platform, browser).vouchedFor.get(name)
      const person = userId ? findPerson(platform, userId) : undefined
      // Compares the objects themselves, so the login key has to lead to the very person vouched
      // for, not just to some existing account. This relies on both lookups returning the same
      // stored object.
      if (!person || findAccount(platform, loginKey) !== person)
        return refused('没有获取到当前用户信息或被停用')
      // Being known isn't enough; the person also has to be admitted to this company. Any result
      // but the welcome object carries the reason for refusal.
      const entry = judgeEntry(platform, person, cid)
      if (entry !== welcome) return refused(entry.message)
      visit.logIn({ userId: person.userId, cid, loginKey })
      return envelope(null)
    }),
  },
}
