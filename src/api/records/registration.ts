import type { Id } from './common'

/** What the registration calls answer themselves. */
export interface RegistrationAnswer<Result = unknown> {
  code?: Id
  result?: Result
  msg?: string
}

/** An employee as a company's staff records know him or her. */
export interface StaffRecord {
  /** The company's number in the client's own system. */
  compid: string
  xsmc?: string
  xtdxid?: string
  yhdm?: string
}

export interface StaffCompany {
  cid: string
  cname: string
  /** Its number in the client's own system. */
  thirdCompId: string
}
