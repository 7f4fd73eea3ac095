import { Refusal, status } from '../server/refusal.ts'
import { findCompany } from '../state/companies.ts'
import {
  applicationsOf,
  applicationState,
  newApplication,
  newApplicationNumber,
  type Application,
} from '../state/applications.ts'
import { DAY, dayFromNow, stamp } from '../state/clock.ts'
import { dutiesOf } from '../state/duties.ts'
import { findPerson, userRecord } from '../state/people.ts'
import { newId, type Platform } from '../state/platform.ts'

/**
 * What a platform can begin with. A record names what matters about it, in the fields of the protocol; the rest is that of
 * an ordinary trip of 李岚.
 */
export interface Things {
  applications?: Partial<Application>[]
  /** Whose trip, and in which company. */
  tripsToReimburse?: { userId: string; cid: string }[]
  /** Who has used bookings without confirming them. */
  ordersToConfirm?: string[]
}

/** Answers the applications as they stand on the platform, in the order in which they were named. */
export function add(platform: Platform, things: Things): { applications: Application[] } {
  const { applications = [], tripsToReimburse = [], ordersToConfirm = [] } = things
  const duties = dutiesOf(platform)
  duties.tripsToReimburse.push(...tripsToReimburse)
  duties.ordersToConfirm.push(...ordersToConfirm)
  return { applications: applications.map((application) => addApplication(platform, application)) }
}

/** Applications are filed a week before the trip. */
const filedFor = (startDate: string): string =>
  stamp(Math.min(Date.parse(startDate.slice(0, 10)) - 7 * DAY, Date.now()))

function addApplication(platform: Platform, special: Partial<Application>): Application {
  const { userId = '2001', cid = '1001', state = applicationState.inEffect, ...content } = special
  const { startDate = dayFromNow(5), endDate = dayFromNow(7) } = special
  const maker = findPerson(platform, userId)
  if (!maker || !findCompany(platform, cid))
    throw new Refusal(status.badRequest, `nobody is ${userId} in ${cid}`)
  const user = userRecord(platform, maker, cid)
  const { userCnName, costCenterId, costCenterName } = user
  const date = filedFor(startDate)
  const ordinary = {
    applyType: 0,
    billType: 1,
    reason: '新系统上线支持',
    startDate,
    endDate,
    totalDate: (Date.parse(endDate.slice(0, 10)) - Date.parse(startDate.slice(0, 10))) / DAY + 1,
    travelTypeId: '3002',
    travelType: '项目实施',
    startCity: '北京',
    endCity: '上海',
    openBookFlight: 0,
    travelApplyUsers: [user],
    travelApplyDetail: [{ costCenterId, costCenterName, percent: 100, userId }],
  }
  const application = newApplication(ordinary, content, {
    id: newId(platform),
    travelApplyNum: newApplicationNumber(platform),
    cid,
    userId,
    user: { userId, userCnName },
    state,
    createDate: date,
    submitDate: date,
  })
  applicationsOf(platform).unshift(application)
  return application
}
