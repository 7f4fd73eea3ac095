import { findPerson, postIn } from './people.ts'
import { memory, newId, type Platform } from './platform.ts'

export const applicationState = {
  cancelled: 0,
  inEffect: 1,
  inReview: 2,
  rejected: 3,
  closed: 4,
  draft: 5,
} as const

/** What a client sends besides is kept and given back as it came. */
export interface Application extends Record<string, unknown> {
  id: string
  travelApplyNum: string
  cid: string
  /** Who made it; the travellers may be others. */
  userId: string
  user: { userId: string; userCnName: string }
  state: (typeof applicationState)[keyof typeof applicationState]
  applyType: number
  createDate: string
  reason: string
  startDate: string
  endDate: string
  startCity: string
  endCity: string
  travelApplyUsers: { userId: string; userCnName: string }[]
  /** What each cost centre bears; its approvers decide. */
  travelApplyDetail: { costCenterId: string; costCenterName?: string; percent: number | string }[]
  /** The approvers that the applicant chose. */
  auditUserList: unknown[]
}

const DAY = 86_400_000

/** In the platform's own time zone, "yyyy-MM-dd HH:mm:ss". */
export const stamp = (time = Date.now()): string =>
  new Date(time + 8 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ')
const dayFromNow = (days: number): string => stamp(Date.now() + days * DAY).slice(0, 10)

const numbersOf = memory(() => ({ last: 100 }))
export const newApplicationNumber = (platform: Platform): string =>
  `CL${stamp().slice(0, 10).replaceAll('-', '')}${++numbersOf(platform).last}`

/** Newest first. */
export const applicationsOf = memory<Application[]>((platform) => {
  const lilan = findPerson(platform, '2001')!
  const { costCenterId } = postIn(lilan, '1001')!
  const trip = (
    state: Application['state'],
    from: number,
    days: number,
    endCity: string,
    reason: string,
  ) => ({
    id: newId(platform),
    travelApplyNum: newApplicationNumber(platform),
    cid: '1001',
    userId: lilan.userId,
    user: { userId: lilan.userId, userCnName: lilan.userCnName },
    state,
    applyType: 0,
    billType: 1,
    createDate: stamp(Date.now() + (from - 7) * DAY),
    reason,
    startDate: dayFromNow(from),
    endDate: dayFromNow(from + days - 1),
    totalDate: days,
    travelTypeId: '3002',
    travelType: '项目实施',
    startCity: '北京',
    endCity,
    openBookFlight: 0,
    travelApplyUsers: [
      {
        userId: lilan.userId,
        userCnName: lilan.userCnName,
        mobilePhone: lilan.mobilePhone,
        idNumber: lilan.idNumber,
        costCenterId,
      },
    ],
    travelApplyDetail: [{ costCenterId, costCenterName: '研发中心', percent: 100, userId: lilan.userId }],
    auditUserList: [],
  })
  return [
    trip(applicationState.draft, 30, 2, '成都', '用户回访'),
    trip(applicationState.inEffect, 5, 3, '上海', '新系统上线支持'),
    trip(applicationState.closed, -20, 2, '杭州', '需求调研'),
  ]
})

/** Nobody sees another company's. */
export const findApplication = (platform: Platform, cid: string, id: string): Application | undefined =>
  applicationsOf(platform).find((application) => application.id === id && application.cid === cid)
