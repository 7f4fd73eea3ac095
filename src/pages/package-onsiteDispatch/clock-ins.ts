import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { ClockIn, ClockInDays, OfDispatch } from '@/api/records/onsite'
import { codeIs } from '@/api/result'
import { hasPendingChange } from '@/components/application/actions'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { getNowFormatDate } from '@/utils/DateUtil'
import { dayText } from '@/utils/day-text'
import { sumOf } from '@/utils/money'

/** Who was at a site when, and what it earns. */

export const ofDispatch = (applyId: Id): OfDispatch => {
  const { loginOrgId: cid, userId } = loginContext()
  return { cid, userId, applyId }
}

/** The whole dispatch at once. */
export async function readClockIns(applyId: Id): Promise<ClockInDays> {
  const answer = await read.travelOnsiteList({ ...ofDispatch(applyId), pageNum: 0, pageSize: 1000 })
  return answer?.data ?? {}
}

export const totalOfDays = (days: readonly ClockIn[][]): number =>
  sumOf(days.flat().map(({ subsidyAmount }) => subsidyAmount))

/** "yyyy-MM-dd" */
export const totalOfMonth = (days: ClockInDays, day: string): number =>
  totalOfDays(
    Object.entries(days)
      .filter(([one]) => one.slice(0, 7) === day.slice(0, 7))
      .map(([, records]) => records),
  )

export interface Moment {
  /** "HH:mm" */
  time: string
  place: string
}

export interface ClockInDay {
  first?: Moment
  second?: Moment
  /** What the day earns. */
  amount: number
  /** What it can earn at most. */
  limit: number
}

const momentOf = (record?: ClockIn): Moment | undefined =>
  record && {
    time: (record.replenishTime ?? '').slice(11, 16),
    place: record.location || record.replenishLocation || '',
  }

/** `most`: what the day was seen to earn before somebody lowered it, for platforms that don't tell what it can. */
export function clockInDay(records: readonly ClockIn[] = [], most = 0): ClockInDay {
  const amount = totalOfDays([[...records]])
  const limits = records.flatMap(({ defaultAmount }) => defaultAmount ?? [])
  return {
    first: momentOf(records[0]),
    second: momentOf(records[1]),
    amount,
    limit: limits.length ? sumOf(limits) : Math.max(amount, most),
  }
}

const IN_EFFECT = 1
const PUSHED = 1
export const isPushed = ({ reiType }: TravelApply): boolean => codeIs(reiType, PUSHED)

const isGivenUp = ({ isCanceledTrip }: TravelApply): boolean => codeIs(isCanceledTrip, 1)

/** Its travellers, until it is with the accounts. */
const takesClockIns = (application: TravelApply): boolean =>
  codeIs(application.state, IN_EFFECT) &&
  !isGivenUp(application) &&
  !isPushed(application) &&
  !!application.travelApplyUsers?.some(({ userId }) => looseEqual(userId, loginContext().userId))

/** Why there is nothing to do today: whoever comes too early or too late is told when. */
export function clockInHint(application: TravelApply): string {
  const { startDate = '', endDate = '' } = application
  if (isGivenUp(application)) return '该派工已取消出差，不再打卡'
  if (hasPendingChange(application)) return '派工变更审核中，生效后可补卡'
  if (!takesClockIns(application)) return ''
  if (getNowFormatDate() < startDate.slice(0, 10)) return `派工尚未开始，${dayText(startDate)}起可打卡`
  return getNowFormatDate() > endDate.slice(0, 10) ? '派工已结束，如有漏打，请选择当天日期补卡' : ''
}

/** What its travellers can do about a day: be there now, or tell what they have forgotten. An unknown one the platform judges. */
export function clockInsOpen(
  application: TravelApply | undefined,
  day: string,
  records: readonly ClockIn[] = [],
): { now: boolean; later: boolean } {
  const { startDate = '', endDate = '' } = application ?? {}
  const isOpen =
    records.length < 2 &&
    (!application ||
      (takesClockIns(application) && day >= startDate.slice(0, 10) && day <= endDate.slice(0, 10)))
  return { now: isOpen && day === getNowFormatDate(), later: isOpen && day <= getNowFormatDate() }
}
