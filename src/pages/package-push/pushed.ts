/*
 * Reads one page of the trips that the logged-in person has handed over.
 */
import { read } from '@/api/read'
import type { Part } from '@/components/page/paged-list/use-paged-list'
import { loginContext } from '@/session'
import { orderTypeId } from '@/utils/common/codes'

const { flight, hotel, account, train, useCar } = orderTypeId

/** Trips that have been handed over; `queryType` 1: those of earlier times. */
export function readPushed({ offset, size }: Pick<Part, 'offset' | 'size'>, more: { queryType?: 1 } = {}) {
  const { userId, loginOrgId: cid } = loginContext()
  // Pages count from 0: offset 20 with size 10 asks for page 2, so the offset must be a multiple
  // of the size.
  return read.getPushedApplyPage({
    cid,
    userId,
    replaceUserId: userId,
    pageIndex: offset / size,
    pageSize: size,
    orderTypeIdList: [flight, hotel, account, train, useCar],
    ...more,
  })
}
