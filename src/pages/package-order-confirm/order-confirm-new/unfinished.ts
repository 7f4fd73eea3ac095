import type { OrderToConfirm } from '@/api/records/order-confirmation'
import { orderTypeId } from '@/utils/common/codes'
import { codeIs } from '@/api/result'
import { readDate } from '@/utils/date-format'

const { flight, hotel, train } = orderTypeId

/** Suppliers still work at these. */
const pending: Record<number, number[]> = {
  [flight]: [40100, 50201, 50301],
  [hotel]: [3, 8],
  [train]: [2, 4, 13],
}
const CHECK_OUT = '14:00'

/** It is still on its way, or its traveller is. */
export function isUnfinished(order: OrderToConfirm, now: Date): boolean {
  const { typeId, orderStatus, endDate = '', takeoffTime } = order
  const statuses = pending[Number(typeId)]
  // Other kinds are finished whatever their status or date.
  if (!statuses) return false
  if (codeIs(orderStatus, ...statuses)) return true
  // Without a departure time midnight counts, so such an order is over once its last day has
  // begun.
  const time = Number(typeId) === hotel ? CHECK_OUT : takeoffTime || '00:00'
  // The exact minute still counts as unfinished; without an end date only the status can.
  return !!endDate && readDate(`${endDate.slice(0, 10)} ${time}`) >= now
}
