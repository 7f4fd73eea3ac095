import type { LoginContext } from '@/session'
import type { Id } from './common'
import type { User } from './people'

/** Texts arrive here already encrypted. */
export interface PasswordLogin {
  userName: string
  loginPssd: string
  cid: string
  /** How the chosen company tells its people apart. */
  cardType?: Id
  verifCode: string
}

/** Neither `stauts` nor `message`: the person is in. */
export interface LoginAnswer {
  stauts?: string
  message?: string
  /** What was sent, for the client to see that nobody changed it on the way. */
  userName?: string
  passWord?: string
}

/** Whose initial password is to be changed. */
export interface InitialAccount {
  cid?: string
  userAuthWay?: string
  mobilePhone?: string
  loginKey?: string
}

/** 1: the code is on its way. */
export interface SmsAnswer {
  code?: Id
  message?: string
  /** The number it went to, with most digits hidden. */
  mobile?: string
}

/** What the user centre gives to whoever has proved to be its user. */
export interface CentreToken {
  newToken?: string
  /** Allows no more than to change an initial password. */
  rET_MODIFYTOEKN?: string
}

/** A company that an account may log into. */
export interface CompanyChoice {
  cid: string
  cname: string
  /** 1: the company no longer travels with us. */
  isStoped?: Id
  userAuthWay?: string
  linkPhone?: string
  accessToken?: string
}

/** The logged-in person. */
export interface SessionUser extends User {
  cid: Id
  company?: string
  /** "LOCAL": by a password of this platform. */
  userAuthWay?: string
  /** Goes with every change of the profile. */
  accessToken?: string
}

/** Without `userVO` there is no session. */
export interface SessionContext {
  userVO?: SessionUser & Record<string, unknown>
}

/** A unit of the user centre. */
export interface Unit {
  compid: string
  compname: string
  /** 1: people can work in it. */
  organflag?: Id
  permission?: unknown
  orgtypecode?: string
}

/** A session that the user centre renewed for the chosen unit. */
export interface UnitSession {
  LoginContext: LoginContext
  newToken?: string
}

/** By it the app of a client firm knows that a web page may use its functions. */
export interface HostSignature {
  appId: string
  timestamp: string | number
  nonceStr: string
  signatureStr: string
}
