/*
 * Turns opened credentials into a verdict and, when all checks agree, into a session. Password
 * routes share byPassword and differ in the judge they pass; the SMS route makes its own checks,
 * and both end in enter, the one place that logs a visitor in. Checks signal success by returning
 * the shared `welcome` itself, which callers compare by identity, so a copy with the same fields
 * would count as a refusal.
 */
import { asks, File, type Area, type Visit } from '../area.ts'
import { openAccount, openCredential, openTypedCode } from '../protocol/credentials.ts'
import {
  judgeBothFactors,
  judgeEntry,
  judgePassword,
  judgeSms,
  judgeWay,
  tell,
  welcome,
  type Credentials,
  type Verdict,
} from '../rules/login.ts'
import { drawDigits } from '../server/digits-picture.ts'
import { findCompany } from '../state/companies.ts'
import { findAccount, postIn, type Person } from '../state/people.ts'
import { newPictureCode } from '../state/pictures.ts'
import { proofsOf } from '../state/proofs.ts'
import { useUpSms } from '../state/sms.ts'

type PasswordLogin = Record<'userName' | 'loginPssd' | 'cid' | 'verifCode' | 'cardType', string>
/**
 * The key type catches a misspelt field but not a forgotten one, so a field added to PasswordLogin
 * must be added here too.
 */
const PASSWORD_LOGIN: (keyof PasswordLogin)[] = ['userName', 'loginPssd', 'cid', 'verifCode', 'cardType']

/**
 * The company id isn't part of the credentials; callers open request.cid themselves.
 */
const credentialsOf = ({ userName, loginPssd, verifCode }: PasswordLogin): Credentials => ({
  account: openCredential(userName),
  password: openCredential(loginPssd),
  code: openTypedCode(verifCode),
})

/** `judge` decides about the credentials; `initial` is the state by which a client knows an initial password. */
const byPassword = (judge: typeof judgePassword, initial: string) =>
  asks(PASSWORD_LOGIN, (request: PasswordLogin, visit: Visit) => {
    const { platform, browser } = visit
    const credentials = credentialsOf(request)
    const verdict = (): Verdict => {
      // The judge's refusal is returned before anything about the company or an initial password
      // is looked at.
      const outcome = judge(visit, credentials)
      const person = findAccount(platform, credentials.account)
      if (outcome !== welcome || !person) return outcome
      const cid = openCredential(request.cid)
      if (person.hasInitialPassword) {
        // Somebody with an initial password gets no session yet. The proof ties this browser to
        // the user, and the returned state differs by route: '3' or '-1'.
        proofsOf(platform, browser).initialPasswordOf = person.userId
        return { stauts: initial, message: '' }
      }
      // A company that is unknown or names no login way takes the request's own cardType, so the
      // comparison holds and judgeEntry in enter has the next word. With userAuthWay '1' and
      // cardType '2' the login is refused.
      const { userAuthWay = request.cardType } = findCompany(platform, cid) ?? {}
      return userAuthWay === request.cardType
        ? enter(visit, person, cid, credentials.account)
        : tell('该单位不支持此登录方式')
    }
    // By the echo a client sees that nobody changed its request on the way.
    return { ...verdict(), userName: request.userName, passWord: request.loginPssd }
  })

/**
 * The order matters: useUpSms and logIn run only after judgeEntry has agreed, so a refused entry
 * changes neither. Password logins pass through useUpSms as well.
 */
function enter(visit: Visit, person: Person, cid: string, loginKey: string): Verdict {
  const entry = judgeEntry(visit.platform, person, cid)
  if (entry !== welcome) return entry
  useUpSms(visit.platform, person.mobilePhone)
  visit.logIn({ userId: person.userId, cid, loginKey })
  return welcome
}

/** Login by password or SMS code, and the choice of a company before and after it. */
export const login: Area = {
  everyone: {
    'GET /travel/login/builderverifcode': (_, { platform, browser }) =>
      new File('image/png', drawDigits(newPictureCode(platform, browser))),
  },
  visitors: {
    '/travel/login/getCompanyList': asks(['userName'], ({ userName }, { platform }) =>
      (findAccount(platform, openAccount(userName))?.posts ?? []).map(({ cid }) => {
        // Every post must name a known company, or the destructuring throws. An unknown account
        // has no posts and gets an empty list.
        const { cname, isStoped, userAuthWay } = findCompany(platform, cid)!
        return { cid, cname, isStoped, userAuthWay }
      }),
    ),
    '/travel/login/getCostCenter': asks(['mobilePhone', 'cid'], ({ mobilePhone, cid }, { platform }) => {
      const person = findAccount(platform, mobilePhone)
      // An unknown person, or one without a post in that company, also gives 0.
      return { isVirtual: person && postIn(person, cid)?.isVirtual ? 1 : 0 }
    }),

    '/travel/login': byPassword((visit, credentials) => {
      // Whether this way of login is open to the account is judged first; the password is looked
      // at only after that.
      const way = judgeWay(visit, 'password', credentials.account)
      return way === welcome ? judgePassword(visit, credentials) : way
    }, '3'),
    '/travel/login/loginByDoubleFactor': byPassword(judgeBothFactors, '-1'),
    '/travel/login/loginVerification': asks(
      ['userName', 'mobilePhone', 'verifCode', 'cid'],
      (request, visit) => {
        const mobilePhone = openCredential(request.mobilePhone)
        const way = judgeWay(visit, 'sms', mobilePhone)
        if (way !== welcome) return way
        // The code is judged before the account is looked up, so a wrong code never reveals
        // whether the number has one.
        const code = judgeSms(visit.platform, mobilePhone, openCredential(request.verifCode))
        if (code !== welcome) return code
        const person = findAccount(visit.platform, mobilePhone)
        // The sent userName must open to the phone number of the account found. With no account
        // the left side is undefined and the comparison fails.
        const isSame = person?.mobilePhone === openCredential(request.userName)
        return isSame
          ? enter(visit, person, openCredential(request.cid), mobilePhone)
          : tell('该手机号没有账号')
      },
    ),

    /** 0: go ahead; 3: the password must be typed again. */
    '/travel/login/isCanChangeCompany': asks(PASSWORD_LOGIN, (request: PasswordLogin, visit: Visit) => {
      const credentials = credentialsOf(request)
      const person = findAccount(visit.platform, credentials.account)
      // The account must be that of the current session, and for another one the password isn't
      // even judged. Both failures answer '3'.
      const isOwn = !!person && person.userId === visit.session?.userId
      if (!isOwn || judgePassword(visit, credentials) !== welcome) return { stauts: '3', message: '' }
      // This only tells whether the change would be allowed; the session stays as it is.
      const entry = judgeEntry(visit.platform, person, openCredential(request.cid))
      return entry === welcome ? { stauts: '0', message: '' } : entry
    }),
  },
}
