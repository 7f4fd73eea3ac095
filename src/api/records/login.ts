import type { LoginContext } from '@/session'
import type { Id } from './common'

/** Texts arrive here already encrypted. */
export interface PasswordLogin {
  userName: string
  loginPssd: string
  cid: string
  /** How the chosen company tells its people apart. */
  cardType?: Id
  verifCode: string
}

/** Neither member: the person is in. */
export interface LoginAnswer {
  stauts?: Id
  message?: string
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

/** Without `userVO` there is no session. */
export interface SessionContext {
  userVO?: Record<string, unknown> & { userId?: Id }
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
