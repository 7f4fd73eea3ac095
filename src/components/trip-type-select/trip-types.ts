import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { TravelType } from '@/api/records/parameters'
import { loginContext } from '@/session'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'

/** The kinds of trip that a company knows, of one kind of application or of all. */
export async function readTripTypes(applyTypes?: Id): Promise<TravelType[]> {
  const data = await read.getTravelTypeList({
    cid: loginContext().loginOrgId,
    paramName: 'TRAVEL_TYPE',
    isStop: 0,
    pageNum: 0,
    pageSize: 10000,
    ...(!isNullOrUndefined(applyTypes) && { applyTypes }),
  })
  return (data ?? []).filter(({ isStop }) => !isStop || looseEqual(isStop, 0))
}

/**
 * What an order without an application can be charged to. Not every company has types of their own for journeys abroad:
 * there any will do.
 */
export async function readTypesForOrders(applyTypes: Id): Promise<TravelType[]> {
  const fitting = await readTripTypes(applyTypes)
  return fitting.length ? fitting : readTripTypes()
}
