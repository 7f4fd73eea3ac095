import type { Visit } from '../area.ts'
import { findCompany } from '../state/companies.ts'
import { readParameter } from '../state/parameters.ts'
import {
  countWrongPassword,
  forgetWrongPasswords,
  isLockedOut,
  needsPicture,
} from '../state/password-tries.ts'
import { findAccount, postIn, type Person } from '../state/people.ts'
import { passesPicture } from '../state/pictures.ts'
import type { Platform } from '../state/platform.ts'
import { proofsOf } from '../state/proofs.ts'
import { serviceConfigOf } from '../state/service-config.ts'
import { checkSms } from '../state/sms.ts'

/** What the platform says to a login. Clients know some states by their code; the others come with a text. */
export interface Verdict {
  stauts: string
  message: string
}

export const welcome: Verdict = { stauts: '', message: '' }
/** A refusal that clients show as it is. */
export const tell = (message: string): Verdict => ({ stauts: '5', message })

const wrongCode: Verdict = { stauts: '4', message: '验证码错误!' }
const lockedOut = tell('密码错误次数过多，账号已被锁定，请10分钟后再试')
const tooManyTries: Verdict = { stauts: '6', message: '密码错误次数过多，请稍后再试' }
/** The one refusal without a state: clients count it. It never tells whether the account exists. */
const wrongPassword: Verdict = { stauts: '', message: '用户名或密码错误' }

export interface Credentials {
  account: string
  password: string
  /** What was typed as picture or SMS code. */
  code: string
}

export function judgePassword(visit: Visit, { account, password, code }: Credentials): Verdict {
  const { platform, browser } = visit
  const isKnown = isAtHome(visit, account)
  const who = triesKey(platform, account)
  if (isLockedOut(platform, who)) return isKnown ? tooManyTries : lockedOut
  // The form for a change of company shows no picture.
  if (needsPicture(platform, who) && !isKnown) {
    if (!code) return tooManyTries
    if (!passesPicture(platform, browser, code)) return wrongCode
  }
  return comparePassword(platform, account, password)
}

/** The code comes first, so that nobody without the phone can try passwords. */
export function judgeBothFactors({ platform }: Visit, { account, password, code }: Credentials): Verdict {
  const sms = judgeSms(platform, findAccount(platform, account)?.mobilePhone ?? account, code)
  if (sms !== welcome) return sms
  if (isLockedOut(platform, triesKey(platform, account))) return lockedOut
  return comparePassword(platform, account, password)
}

export function judgeSms(platform: Platform, mobilePhone: string, code: string): Verdict {
  const outcome = checkSms(platform, mobilePhone, code)
  if (outcome === 'locked') return tell('非法登录次数过多被锁定，请联系客服解锁')
  return outcome === 'right' ? welcome : wrongCode
}

/** All names of a person count together. */
export const triesKey = (platform: Platform, account: string): string =>
  findAccount(platform, account)?.userId ?? account

export function comparePassword(platform: Platform, account: string, password: string): Verdict {
  const who = triesKey(platform, account)
  if (findAccount(platform, account)?.password !== password) {
    countWrongPassword(platform, who)
    return wrongPassword
  }
  forgetWrongPasswords(platform, who)
  return welcome
}

/** Whether somebody who has proved who they are may work for this company. */
export function judgeEntry(platform: Platform, person: Person, cid: string): Verdict {
  if (person.isLocked) return tell('账号已被锁定，请联系客服解锁')
  const post = postIn(person, cid)
  if (cid === STOPPED || (post && findCompany(platform, cid)?.isStoped)) return tell('单位已停用!')
  if (!post) return tell('您在该单位没有账号')
  const isStaffOnly =
    !!readParameter(platform, cid, 'VIRTUAL_BUSINESS_PERMISSIONS') &&
    readParameter(platform, cid, 'BUSINESS_PERMISSIONS') === '1'
  return isStaffOnly && post.isVirtual ? tell('该账号无登录权限，请确认或联系相关人员处理') : welcome
}

/** What clients send in place of a stopped company's number. */
const STOPPED = '000'
const COMING_BACK = 10 * 60_000

/** Logged in here, or until a moment ago: a change of company starts with a logout. */
function isAtHome({ platform, browser, session }: Visit, account: string): boolean {
  const userId = findAccount(platform, account)?.userId
  const left = proofsOf(platform, browser).wasLoggedIn
  const isBack = left?.userId === userId && Date.now() - (left?.at ?? 0) < COMING_BACK
  return !!userId && (session?.userId === userId || isBack)
}

/** The login modes that close a way in. */
const closedIn = { password: [2, 5], sms: [1, 5] }
const closed = tell('当前登录方式不可用')

/** Who changes company logs in by password alone, whatever the mode. */
export function judgeWay(visit: Visit, way: keyof typeof closedIn, account: string): Verdict {
  const mode = Number(serviceConfigOf(visit.platform).loginMode)
  return closedIn[way].includes(mode) && !isAtHome(visit, account) ? closed : welcome
}
