import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import { codeIs } from '@/api/result'
import { applyState } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { formatDate } from '@/utils/date-format'
import { addDay } from '@/utils/DateUtil'
import { loginContext } from '@/session'
import { Incomplete, wholeList } from '@/utils/whole-list'

type Sought = Pick<TravelApply, 'applyType' | 'startDate'>

/** All rows of this person's applications that begin on that day: platforms sort the list as they like. Archives have their own. */
export function readListed(
  { applyType, startDate }: Sought,
  archiveYear?: string,
): Promise<readonly TravelApply[]> {
  const { loginOrgId: cid, userId } = loginContext()
  const day = startDate && formatDate(startDate)
  const days = day ? { earlyStartDate: day, lateStartDate: addDay(day, 1) } : {}
  return wholeList(async ({ offset: pageNum, size: pageSize }) => {
    const query = { cid, userId, applyType, ...days, pageNum, pageSize }
    const part = archiveYear
      ? read.getHistoryTravelApplyList({ ...query, archiveYear })
      : read.getTravelApplyListWithParam(query)
    return (await part) ?? { rows: [], total: 0 }
  })
}

async function findRow(application: TravelApply, archiveYear?: string): Promise<TravelApply | undefined> {
  const isIt = ({ id }: TravelApply) => looseEqual(id, application.id)
  try {
    return (await readListed(application, archiveYear)).find(isIt)
  } catch (failure) {
    const row = failure instanceof Incomplete && (failure as Incomplete<TravelApply>).rows.find(isIt)
    return row || Promise.reject(failure)
  }
}

/** Whether its trip was given up while the application stays in effect. The record itself needn't say that, its row does. */
export async function isTripCancelled(application: TravelApply, archiveYear?: string): Promise<boolean> {
  const { isCanceledTrip, state } = application
  if (isCanceledTrip !== undefined || !codeIs(state, applyState.inEffect)) return isOn(isCanceledTrip)
  return isOn((await findRow(application, archiveYear))?.isCanceledTrip)
}

/** With all that tells how its trip has ended, for whoever is about to change something. */
export async function withListed(application: TravelApply): Promise<TravelApply> {
  const { isCanceledTrip, isConfirmed, state } = application
  const isKnown = isCanceledTrip !== undefined && isConfirmed !== undefined
  if (isKnown || !codeIs(state, applyState.inEffect, applyState.closed)) return application
  const row = await findRow(application)
  return { isCanceledTrip: row?.isCanceledTrip, isConfirmed: row?.isConfirmed, ...application }
}
