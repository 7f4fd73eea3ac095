/*
 * Logs people in by password or SMS code and answers the calls about their session. The first step
 * yields a token of kind 'person'; choosing a unit then yields one of kind 'unit' and opens the
 * session of the travel platform through visit.logIn. Somebody who still has the initial password
 * gets a 'newPassword' token instead, which serves to change the password but not to choose a
 * unit. Handlers take the token from the cookies or from the query, depending on the call.
 */
import { asks, envelope, File, refused, type Area, type Visit } from '../area.ts'
import { openForUserCentre } from '../protocol/credentials.ts'
import { comparePassword, judgeEntry, judgeWay, triesKey, welcome } from '../rules/login.ts'
import { changePassword, CHANGED } from '../rules/new-password.ts'
import { drawDigits } from '../server/digits-picture.ts'
import { centreTokenIn, dropCentreToken, findCentreToken, newCentreToken } from '../state/centre-tokens.ts'
import { findCompany } from '../state/companies.ts'
import { isLockedOut, needsPicture } from '../state/password-tries.ts'
import { findAccount, findPerson, type Person } from '../state/people.ts'
import { newPictureCode, passesPicture } from '../state/pictures.ts'
import type { Platform } from '../state/platform.ts'
import { serviceConfigOf } from '../state/service-config.ts'
import { checkSms, sendSms, useUpSms } from '../state/sms.ts'

/** Clients know the first four by their words. */
const said = {
  wrongPassword: '用户名或密码错误',
  wrongCode: '验证码错误，请重新输入。',
  lateCode: '验证码已经过期，请重新输入。',
  initialPassword: '初始登录，请修改密码。',
  lockedOut: '密码错误次数过多，账号已被锁定，请10分钟后再试',
}

/**
 * `movetelyzm` decides the way: if it is true, movetelValidateCode is judged and passWord is never
 * compared.
 */
interface CentreLogin {
  userName: string
  passWord: string
  /** `rc` is the number of a picture and `rvc` what was read off it; the other two belong to a login by SMS. */
  clientInfo?: { rc?: string; rvc?: string; movetelValidateCode?: string; movetelyzm?: boolean }
  /** The SMS code beside a password, encrypted. */
  verifyCode?: string
}

/** The refusal, or nothing when this is the person. */
function refusalOf(visit: Visit, request: CentreLogin): string | undefined {
  const { platform } = visit
  const { userName, passWord, clientInfo = {}, verifyCode } = request
  const isSms = !!clientInfo.movetelyzm
  // Here a password and its SMS code come by the same call.
  const takesBoth = Number(serviceConfigOf(platform).loginMode) === 5 && !isSms
  // In loginMode 5 a password login skips judgeWay, as it brings both proofs at once. A login by
  // SMS alone is still put to judgeWay in that mode.
  const way = takesBoth ? welcome : judgeWay(visit, isSms ? 'sms' : 'password', userName)
  if (way !== welcome) return way.message
  // An unknown account falls back to the name as typed, so that checkSms has something to judge.
  // The login handler refuses it later for want of a person.
  const phone = findAccount(platform, userName)?.mobilePhone ?? userName
  if (isSms) return smsRefusal(platform, phone, String(clientInfo.movetelValidateCode))

  const who = triesKey(platform, userName)
  // Stands before the code and the password, so neither is looked at while the lockout lasts.
  if (isLockedOut(platform, who)) return said.lockedOut
  // With both proofs the SMS code takes the place of the picture; otherwise a picture is asked for
  // only when needsPicture says so. Its key, 'centre ' and the client's number, must be built just
  // as in getGraphicValidteCode, or no picture would be found.
  if (takesBoth) {
    // A missing code is judged as an empty one without being decrypted. A wrong code ends the
    // login before the password is compared.
    const refusal = smsRefusal(platform, phone, verifyCode ? openForUserCentre(verifyCode) : '')
    if (refusal) return refusal
  } else if (
    needsPicture(platform, who) &&
    !passesPicture(platform, `centre ${clientInfo.rc}`, clientInfo.rvc ?? '')
  ) {
    return said.wrongCode
  }
  return comparePassword(platform, userName, passWord) === welcome ? undefined : said.wrongPassword
}

/**
 * Undefined means that the code was right. Any further outcome of checkSms needs an entry of its
 * own here, since a missing one would read as no refusal.
 */
const smsRefusal = (platform: Platform, phone: string, code: string): string | undefined =>
  ({
    right: undefined,
    wrong: said.wrongCode,
    late: said.lateCode,
    locked: '非法登录次数过多被锁定，请联系客服解锁',
  })[checkSms(platform, phone, code)]

/**
 * Tokens of kind 'person' and 'unit' both count, so somebody who already works for one unit can go
 * on to choose another.
 */
function whoAsks({ platform, cookies }: Visit): Person | undefined {
  const token = findCentreToken(platform, centreTokenIn(cookies))
  return token && token.is !== 'newPassword' ? findPerson(platform, token.userId) : undefined
}

/**
 * Built once and returned by several handlers, so none of them may alter it.
 */
const notLoggedIn = refused('登录已失效,请重新登录')

/** Login in two steps: first the person, then the unit to work for. */
export const userCentre: Area = {
  everyone: {
    'GET /nkvx/mapp/4a/api/login/v1/getGraphicValidteCode': (_, { platform, query }) =>
      new File('image/png', drawDigits(newPictureCode(platform, `centre ${query.get('randomCode')}`))),
  },
  visitors: {
    '/travel/login/loginPassWordRtq': asks(['userName', 'passWord'], (request, visit: Visit) => {
      const { platform } = visit
      const refusal = refusalOf(visit, request as unknown as CentreLogin)
      const person = findAccount(platform, request.userName)
      // An unknown account gets the same words as a wrong password.
      if (refusal || !person) return refused(refusal ?? said.wrongPassword)
      const { userId, hasInitialPassword, isLocked } = person
      // This mark on the account is separate from the lockout after failed tries, and is told only
      // to somebody who has passed refusalOf.
      if (isLocked) return refused('账号已被锁定，请联系客服解锁')
      if (hasInitialPassword) {
        // whoAsks turns this token away, so the units stay out of reach. The answer to the
        // password change brings no new token, so another login has to follow.
        const rET_MODIFYTOEKN = newCentreToken(platform, { userId, is: 'newPassword' })
        return { code: 500, message: said.initialPassword, data: { rET_MODIFYTOEKN } }
      }
      return envelope({ newToken: newCentreToken(platform, { userId, is: 'person' }) })
    }),
    '/member/nkvx/mapp/rtq/user/sendLoginSmsVerifiCode': (_, { platform, query }) =>
      sendSms(platform, query.get('movetel') ?? '')
        ? envelope(null, 200, '验证码已发送')
        : refused('发送过于频繁，请稍后再试'),
    '/travel/iam/sendSMSCode': asks(['userName'], ({ userName }, { platform }: Visit) => {
      // A missing account, a missing phone number and a refused sending all lead to the same
      // answer.
      const phone = findAccount(platform, userName)?.mobilePhone
      return phone && sendSms(platform, phone) ? envelope(null, 0, '验证码已发送') : refused('验证码发送失败')
    }),
    '/member/nkvx/mapp/rtq/portalmdm/modifypswforsecurityByLocaleNew'(_, { platform, query }) {
      const sent = (name: string): string => openForUserCentre(query.get(name) ?? '')
      const token = findCentreToken(platform, query.get('tokenId'))
      const account = sent('newUsername')
      const person = findAccount(platform, account)
      // The token must belong to the very account whose password is to change. Any kind of token
      // will do, 'newPassword' included, and an unknown account fails here too.
      if (!token || token.userId !== person?.userId) return notLoggedIn
      // From here on failures travel as the data of an ordinary envelope: clients get either the
      // text 'right' or the reason.
      if (isLockedOut(platform, person.userId)) return envelope(said.lockedOut)
      if (comparePassword(platform, account, sent('oldPsw')) !== welcome) return envelope('旧密码错误')
      const outcome = changePassword(platform, person, sent('newPsw'))
      return envelope(outcome === CHANGED ? 'right' : outcome)
    },

    '/nkvx/mapp/4a/api/login/v1/getContext'(_, { platform, query }) {
      // A token without a unit falls back to the company of the person's first post, which
      // supposes that everybody has at least one.
      const token = findCentreToken(platform, query.get('tokenId'))
      const person = token && findPerson(platform, token.userId)
      return person ? envelope({ loginOrgId: token.cid ?? person.posts[0]!.cid }, 0) : notLoggedIn
    },
    '/member/nkvx/mapp/rtq/multiUnit/findUnitTree': (_, visit) => {
      const posts = whoAsks(visit)?.posts
      if (!posts) return notLoggedIn
      // The `!` expects a company for each post. A stopped company stays in the tree, with
      // `permission` false.
      const units = posts.map(({ cid }) => findCompany(visit.platform, cid)!)
      return envelope(
        units.map(({ cid, cname, isStoped }) => ({
          compid: cid,
          compname: cname,
          organflag: 1,
          permission: !isStoped,
          orgtypecode: '0',
        })),
      )
    },
    '/member/nkvx/mapp/rtq/org/multiTrans': ({ compid }: { compid: string[] }, visit) =>
      whoAsks(visit)
        ? envelope(
            Object.fromEntries(compid.map((cid) => [cid, findCompany(visit.platform, cid)?.cname ?? null])),
          )
        : notLoggedIn,
    /** An empty record means that the session is valid. */
    '/member/nkvx/mapp/rtq/nkvx/login/validsession': (_, { platform, query }) =>
      envelope(findCentreToken(platform, query.get('tokenid'))?.is === 'unit' ? {} : { isValid: false }),

    '/member/nkvx/mapp/rtq/nkvx/login/reloginSessionForNew'(_, visit) {
      const { platform, query } = visit
      const person = whoAsks(visit)
      if (!person) return notLoggedIn
      const cid = query.get('loginUnitCode') ?? ''
      // A missing unit code becomes '' and is left to judgeEntry like any other. The steps that
      // change something come after this, so a refused choice uses up no SMS code and opens no
      // session.
      const entry = judgeEntry(platform, person, cid)
      if (entry !== welcome) return refused(entry.message)
      useUpSms(platform, person.mobilePhone)
      // Only a token of this kind passes validsession; one of kind 'person' is reported there as
      // not valid.
      const newToken = newCentreToken(platform, { userId: person.userId, is: 'unit', cid })
      visit.logIn({ userId: person.userId, cid, loginKey: person.userName })
      // It knows no ranks and no departments: those are the travel platform's to tell.
      return envelope({ LoginContext: { userId: person.userId, loginOrgId: cid }, newToken })
    },
    '/nkvx/mapp/4a/api/login/v1/logout'(_, { platform, cookies, logOut }) {
      // Ends both sessions, the centre's by its token and the platform's by logOut. A visitor
      // without a token gets the same answer.
      dropCentreToken(platform, centreTokenIn(cookies) ?? '')
      logOut()
      return envelope(null)
    },
  },
}
