import { stamp } from './clock.ts'
import { memory, type Platform } from './platform.ts'

export const applicationState = {
  cancelled: 0,
  inEffect: 1,
  inReview: 2,
  rejected: 3,
  closed: 4,
  draft: 5,
} as const

/** The `applyType` of journeys that leave the country. */
export const ABROAD = 2

interface Row extends Record<string, unknown> {
  travelApplyId: string
}

/** What only the platform decides about an application. */
interface Own {
  id: string
  travelApplyNum: string
  cid: string
  /** Who made it; the travellers may be others. */
  userId: string
  user: { userId: string; userCnName: string }
  state: (typeof applicationState)[keyof typeof applicationState]
  createDate: string
  /** When it was last handed in, as a whole or with a change. */
  submitDate: string
}

/** What a client sends besides is kept and given back as it came. */
export interface Application extends Own, Record<string, unknown> {
  applyType: number
  reason: string
  startDate: string
  endDate: string
  startCity: string
  endCity: string
  travelApplyUsers: (Row & { userId: string; userCnName: string })[]
  /** What each cost centre bears; its approvers decide. */
  travelApplyDetail: (Row & { costCenterId: string; costCenterName?: string })[]
  /** The approvers that the applicant chose. */
  auditUserList: unknown[]
  /** "0" not reimbursed, "1" reimbursed, "2" in part, "3" nothing to reimburse. */
  orderReimburseStatus: string
  /** 1: passed on to the reimbursement system. */
  reiType: number
}

/** A draft may lack anything. */
const empty = {
  reason: '',
  startDate: '',
  endDate: '',
  startCity: '',
  endCity: '',
  travelApplyUsers: [],
  travelApplyDetail: [],
  orderReimburseStatus: '0',
  reiType: 0,
}

/** Who approves, and in which flow, is said anew with every submission. */
const noFlow = { auditUserList: [], processDefName: '', nextTaskAssignments: [] }

export function newApplication(earlier: object | undefined, sent: object, own: Own): Application {
  const application = { ...empty, ...earlier, ...noFlow, ...sent, ...own } as unknown as Application
  const { applyType, travelApplyUsers, travelApplyDetail } = application
  const withId = <Part extends object>(rows: Part[]) => rows.map((row) => ({ ...row, travelApplyId: own.id }))
  return {
    ...application,
    applyType: Number(applyType),
    travelApplyUsers: withId(travelApplyUsers),
    travelApplyDetail: withId(travelApplyDetail),
  }
}

export const travelsOn = ({ travelApplyUsers }: Application, userId: string): boolean =>
  travelApplyUsers.some((traveller) => String(traveller.userId) === userId)

export const travellersOf = ({ travelApplyUsers }: Application): string =>
  travelApplyUsers.map(({ userCnName }) => userCnName).join('、')

const numbersOf = memory(() => ({ last: 100 }))
/** It begins with the day on which the application was made. */
export const newApplicationNumber = (platform: Platform, createDate = stamp()): string =>
  `CL${createDate.slice(0, 10).replaceAll('-', '')}${++numbersOf(platform).last}`

/** Newest first. */
export const applicationsOf = memory<Application[]>(() => [])

const thisYear = (): number => Number(stamp().slice(0, 4))

/**
 * Trips of past years are kept in archives, one for each. Without a year, those from last year on are meant: in January
 * people still account for December.
 */
export const applicationsIn = (platform: Platform, year?: unknown): Application[] =>
  applicationsOf(platform).filter(({ endDate }) => {
    const ended = endDate ? Number(endDate.slice(0, 4)) : thisYear()
    return year ? ended < thisYear() && ended === Number(year) : ended >= thisYear() - 1
  })

/** Nobody sees another company's. */
export const findApplication = (
  platform: Platform,
  cid: string,
  id: string,
  year?: unknown,
): Application | undefined =>
  applicationsIn(platform, year).find((application) => application.id === id && application.cid === cid)
