import type { Id } from '@/api/records/common'
import type { OrderAttribution } from '@/api/records/flight-order'
import { attributionFacts } from '@/components/application/travel-items'
import { findNamelessExpense, findTravelType } from '@/components/application/travel-type'
import { getLan } from '@/locales'
import { ask, type Asked } from '@/utils/asked'
import { isNullOrUndefined } from '@/utils/commonUtil'
import type { Fact } from '@/utils/fact'
import { isPrivate } from './paid-by'

export interface ChargedOrder {
  applyId?: Id
  costItemID?: Id
  travelType?: string
  travelTypeId?: Id
  orderCreateDetails?: OrderAttribution
}

/** The name of an expense item, where the order knows no more than its number, or what was typed. */
export type ExpenseName = Asked<string | undefined>

/** Asked for only where no application says it. */
export function askForExpense(order: ChargedOrder): ExpenseName | undefined {
  const { applyId, costItemID, travelType, travelTypeId, orderCreateDetails } = order
  if (orderCreateDetails?.costItemName || isNullOrUndefined(costItemID) || !isNullOrUndefined(applyId))
    return undefined
  return ask(async () => {
    const type = await findTravelType({ travelType, travelTypeId })
    return (await findNamelessExpense({ costItemID }, type))?.costItemName
  })
}

/** In place of a name: no row below it moves when it comes. */
const withoutName = { loading: '…', done: '-', error: '加载失败' }

/** To what an order is charged; with an application, that is said there. */
export function attributionOf({
  applyId,
  orderCreateDetails,
  expense,
}: ChargedOrder & { expense?: ExpenseName }): Fact[] {
  if (!isNullOrUndefined(applyId)) return []
  const costItemName = expense && (expense.data ?? withoutName[expense.state])
  return attributionFacts({ ...orderCreateDetails, ...(costItemName && { costItemName }) })
}

type Charged = Parameters<typeof attributionOf>[0] & Parameters<typeof isPrivate>[0] & { remark?: string }

/** What an order says below its reasons. Nobody else bears what its traveller pays. */
export const chargeFacts = (order: Charged): Fact[] =>
  isPrivate(order)
    ? [{ label: '支付方式', text: getLan('personalPay') }]
    : [
        ...attributionOf(order),
        { label: getLan('travel_order_details.remarkLabel'), text: order.remark || '-' },
      ]
