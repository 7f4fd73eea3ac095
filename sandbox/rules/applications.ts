import type { Member } from '../area.ts'
import { CAR, objectionToRide } from './cars.ts'
import { findMischarge } from './charges.ts'
import { usualLimit } from './flight-standards.ts'
import { objectionToVisit, VISIT } from './family-visits.ts'
import { objectionToRecuperation, RECUPERATION } from './recuperation.ts'
import { findCompany } from '../state/companies.ts'
import {
  applicationsOf,
  applicationState,
  findApplication,
  travelsOn,
  type Application,
} from '../state/applications.ts'
import { findPerson, postIn, userRecord } from '../state/people.ts'
import type { Platform } from '../state/platform.ts'
import { travelTypesOf, type TravelType } from '../state/travel-types.ts'

/** What an application must say before it can be judged. A form may ask before it says all of it. */
export interface Sent extends Record<string, unknown> {
  id?: string | number
  applyType?: string | number
  startDate?: string
  endDate?: string
  travelApplyUsers?: { userId: string | number; userCnName?: string }[]
  travelApplyDetail?: { costCenterId: string | number; percent?: string | number }[]
  isCostShare?: unknown
  /** The contents of all attachments. A change sends them only if it says that they are other ones. */
  pictureData?: string[]
  isChangeAccountFile?: unknown
}

/** Only who made an application may change, cancel or delete it. */
export function findOwnApplication({ platform, company, user }: Member, id: string): Application | undefined {
  const application = findApplication(platform, company.cid, id)
  return application?.userId === user.userId ? application : undefined
}

const isLive = ({ state, isCanceledTrip }: Application): boolean =>
  !isCanceledTrip && (state === applicationState.inEffect || state === applicationState.inReview)

const dayOf = (date = ''): string => date.slice(0, 10)

/** Nobody travels twice at the same time. */
export function findClash(platform: Platform, cid: string, sent: Sent): string {
  const others = applicationsOf(platform).filter(
    (other) =>
      other.cid === cid &&
      isLive(other) &&
      other.id !== String(sent.id) &&
      other.applyType === Number(sent.applyType) &&
      dayOf(other.startDate) <= dayOf(sent.endDate) &&
      dayOf(sent.startDate) <= dayOf(other.endDate),
  )
  for (const { userId } of sent.travelApplyUsers ?? []) {
    const clash = others.find((other) => travelsOn(other, String(userId)))
    const name = findPerson(platform, String(userId))?.userCnName
    if (clash) return `${name}在${clash.startDate}至${clash.endDate}已有出差申请${clash.travelApplyNum}`
  }
  return ''
}

export function isColleague(platform: Platform, cid: string, userId: unknown): boolean {
  const person = findPerson(platform, String(userId))
  return !!person && !!postIn(person, cid)
}

/** Clients name a traveller by a few fields; whoever reads the application again finds all that the company knows. */
export const wholeTravellers = (platform: Platform, cid: string, named: { userId: string | number }[]) =>
  named.map((traveller) => {
    const person = findPerson(platform, String(traveller.userId))
    const known = person && postIn(person, cid) ? userRecord(platform, person, cid) : undefined
    const chaibiaoDiscount = usualLimit(known?.rankId)
    return { ...known, chaibiaoDiscount, ...traveller } as NonNullable<typeof known>
  })

export const withWholeTravellers = (
  platform: Platform,
  cid: string,
  { travelApplyUsers, ...said }: Sent,
): Sent =>
  travelApplyUsers ? { ...said, travelApplyUsers: wholeTravellers(platform, cid, travelApplyUsers) } : said

/** Orders of the same type need none. */
const findMissingFiles = ({ accessory }: TravelType, { pictureData }: Sent): string =>
  accessory === '1' && !(pictureData as unknown[] | undefined)?.length ? '缺少附件' : ''

/** Some applications, such as those for a car, have no kinds. What is in effect keeps its own, stopped or gone by now. */
function findMistakenKind(platform: Platform, sent: Sent, inEffect?: Application): string {
  const kinds = travelTypesOf(platform).filter(({ applyTypes }) =>
    applyTypes.includes(Number(sent.applyType)),
  )
  if (!kinds.length) return ''
  const kind = kinds.find(({ id }) => id === String(sent.travelTypeId))
  if (kind && !kind.isStop) return findMischarge(kind, sent) || findMissingFiles(kind, sent)
  const isKept = inEffect && String(inEffect.travelTypeId ?? '') === String(sent.travelTypeId ?? '')
  return isKept ? '' : '出差类别有误'
}

/** `inEffect`: what a change begins with. */
export function findMistake(platform: Platform, cid: string, sent: Sent, inEffect?: Application): string {
  const { startDate, endDate, travelApplyUsers: travellers = [], travelApplyDetail: shares = [] } = sent
  if (!sent.reason) return '出差事由有误'
  const mistakenKind = findMistakenKind(platform, sent, inEffect)
  if (mistakenKind) return mistakenKind
  if (!startDate || !endDate || endDate < startDate) return '出差日期有误'
  const areColleagues = travellers.every(({ userId }) => isColleague(platform, cid, userId))
  if (!travellers.length || !areColleagues) return '出行人有误'
  const { costCenters } = findCompany(platform, cid)!
  const isUsable = ({ costCenterId }: { costCenterId: string | number }) =>
    costCenters.some(({ id, isStopped }) => id === String(costCenterId) && !isStopped)
  if (!shares.length || !shares.every(isUsable)) return '费用归属部门有误'
  const sum = shares.reduce((whole, { percent }) => whole + Number(percent), 0)
  if (['true', '1'].includes(String(sent.isCostShare)) && sum !== 100) return '费用分摊比例有误'
  // Nobody is in the way of a second ride on the same day.
  if (Number(sent.applyType) === CAR) return objectionToRide(sent)
  const objectionOfKind = { [VISIT]: objectionToVisit, [RECUPERATION]: objectionToRecuperation }[
    Number(sent.applyType)
  ]
  return findClash(platform, cid, sent) || (objectionOfKind?.(platform, cid, sent) ?? '')
}
