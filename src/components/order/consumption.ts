import type { Id } from '@/api/records/common'
import { textsOf, type KeyIn } from '@/locales'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { orderTypeId } from '@/utils/common'

/** After a trip the traveller confirms what was consumed, or objects: how far an order has come with that. */
export interface ConsumedOrder {
  orderCreateDetails?: { consumeConfirmFlag?: Id }
}

interface Consumption {
  stamp: string
  tip: KeyIn<'orderOpinion'>
}

const states: Record<string, Consumption> = {
  0: { stamp: 'warning', tip: 'unconfirmedOpinion' },
  1: { stamp: 'success', tip: 'noObjectionOpinion' },
  2: { stamp: 'error', tip: 'objectionsOpinion' },
}
const commonTips: Record<number, KeyIn<'orderOpinion'>> = {
  [orderTypeId.flight]: 'flightCommonTips',
  [orderTypeId.train]: 'trainCommonTips',
  [orderTypeId.hotel]: 'hotelCommonTips',
  [orderTypeId.useCar]: 'carCommonTips',
}
const text = textsOf('orderOpinion')

/** What the traveller has said stands among an order's details, or beside them. */
export const withOpinion = <Order extends ConsumedOrder & { comfirmStatus?: Id }>(order: Order): Order => {
  const { orderCreateDetails, comfirmStatus } = order
  const consumeConfirmFlag = orderCreateDetails?.consumeConfirmFlag ?? comfirmStatus
  return { ...order, orderCreateDetails: { ...orderCreateDetails, consumeConfirmFlag } }
}

/** Nothing where the platform doesn't say. */
export function consumptionOf({ orderCreateDetails }: ConsumedOrder) {
  if (!orderCreateDetails) return undefined
  const { consumeConfirmFlag: flag } = orderCreateDetails
  const state = states[isNullOrUndefined(flag) ? 0 : String(flag)]
  return state && { stamp: `/static/images/common/consume-${state.stamp}.png`, tip: text(state.tip) }
}

/** What the traveller reads: how far it is, and what counts as consumed. */
export const consumptionNotices = (order: ConsumedOrder, typeId: number): string[] => {
  const common = commonTips[typeId]
  return [consumptionOf(order)?.tip, common && text(common)].filter((tip) => !!tip) as string[]
}
