/*
 * Builds the sheet that the pages of a train order show, out of the order and the booking data
 * inside it. `trainSheet` puts it together: `costsOf` picks the calculation by order type, and
 * `factsOf` tells the reasons in the order that `reasonsOn` sets for the page. Nothing is fetched
 * here; the sums of a refund have to be on the order already, or its costs stay undefined.
 */
import type { TrainOrder, TrainRefundAmounts } from '@/api/records/train-order'
import { getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'
import { orderType, orderTypeId } from '@/utils/common'
import { isNullOrUndefined, isOn } from '@/utils/commonUtil'
import type { Costs } from '@/utils/money'
import { trainChangeCosts, trainCosts, trainRefundCosts } from '@/utils/train/order-amounts'
import { attributionOf } from '../attribution'
import { consumptionNotices } from '../consumption'
import { contact, traveller } from '../people'
import type { Fact } from '@/utils/fact'
import type { OrderSheet } from '../sheet'
import { isToConfirm } from './actions'
import { stateOf, trainDataOf, type TrainBill } from './record'

/** What the pages of a train order say. `isConfirming`: the company has travellers confirm what they consumed. */
export function trainSheet(order: TrainBill, isConfirming = false): OrderSheet {
  const data = trainDataOf(order)
  // The first passenger alone is shown; without one the group of travellers is empty.
  const [passenger] = data.passengerList ?? []
  // This one flag drives both the mark in the head and the consumption notices, so the two appear
  // together.
  const hasOpinion = isConfirming && isToConfirm(order, loginContext())
  return {
    head: {
      order: { ...order, ticketNum: order.ticketNum ?? '', orderStatus: undefined },
      state: stateOf(order),
      hasOpinion,
      ticketLabel: text('ticketNum'),
    },
    notices: [
      ...(order.dizMessage ? [`${getLan('train_order_detail.failReason')}：${order.dizMessage}`] : []),
      ...(hasOpinion ? consumptionNotices(order, orderTypeId.train) : []),
    ],
    costs: costsOf(order),
    sums: order.sums,
    trip: { ...order, isCostShare: data.isCostShare ?? order.isCostShare },
    facts: factsOf(order, order.orderType ?? 'O'),
    people: [
      {
        title: '乘车人',
        people: passenger ? [traveller({ ...passenger, name: passenger.userCnName })] : [],
      },
      {
        title: getLan('flight_order_detail.contactTitle'),
        people: [
          contact({
            name: order.userCnName ?? data.bookedName ?? data.contactName,
            mobilePhone: data.userCnNameMobile ?? data.bookedPhone ?? data.contactPhone,
            email: data.contactEmail,
          }),
        ],
      },
    ],
  }
}

function costsOf(order: TrainBill): Costs | undefined {
  // A refund is reckoned from its separately read sums, not from the order; until they are there
  // it has no costs.
  if (order.orderType === orderType.T) return order.sums?.data && refundCosts(order.sums.data)
  return order.orderType === orderType.G ? trainChangeCosts(order) : trainCosts(order)
}

/**
 * The overrides follow the spread so that they win over fields of the same name. The fare
 * difference is the change's total less its fee: 120 and 20 give 100. A missing amount counts as
 * 0.
 */
function refundCosts(sums: TrainRefundAmounts): Costs {
  const { haveGorder, totalAmountG, changeFeeG } = sums
  return trainRefundCosts({
    ...sums,
    isShowGFee: isOn(haveGorder),
    gDiffFee: Number(totalAmountG ?? 0) - Number(changeFeeG ?? 0),
    changeAmountG: changeFeeG,
  })
}

// ---- reasons ----

/** Stands in the reason for leaving the standard when the cities aren't the application's. */
const OTHER_CITIES = 'strictTrainCity'

/**
 * `trainSheet` stands above this constant but uses it only when called, after the module has been
 * evaluated.
 */
const text = textsOf('train_order_detail')
/**
 * Absent parts are left out before joining, so a reason without an explanation gets no trailing
 * colon.
 */
const explained = (reason?: string, explanation?: string): string =>
  [reason, explanation].filter((part) => !isNullOrUndefined(part)).join('：')

/**
 * For each reason, its label and what was said. Absent words are fine here, as `factsOf` drops
 * such a pair.
 */
const reasons = {
  over: (order: TrainOrder) => [
    text('overstandardReason'),
    order.overproofReason?.replace(OTHER_CITIES, '').trim(),
  ],
  // Comes from the order data, unlike the others; the key must stay spelt as it is there.
  emergency: (order: TrainOrder) => [getLan('emergencyReason'), trainDataOf(order).emergencyResaon],
  objection: ({ comfirmReason }: TrainOrder) => [getLan('noSuggestReson'), comfirmReason],
  refund: (order: TrainOrder) => [
    text('refundReasonLabel'),
    explained(order.refundReason, order.refundRcExplain),
  ],
  change: (order: TrainOrder) => [text('changeReason'), explained(order.changeReason, order.rcExplain)],
  // Reads the same field as `over`. A field holding just the mark gives this fact and no `over`.
  city: ({ overproofReason }: TrainOrder) => [
    getLan('common.cityRestrictionsTitle'),
    overproofReason?.includes(OTHER_CITIES) ? getLan('common.cityRestrictions') : '',
  ],
} satisfies Record<string, (order: TrainOrder) => [string, string | undefined] | (string | undefined)[]>

/** Which reasons a page tells, the one first that it is about. */
const reasonsOn = {
  O: ['over', 'emergency', 'objection', 'city'],
  G: ['over', 'objection', 'emergency', 'change', 'city'],
  T: ['refund', 'over', 'objection', 'emergency', 'city'],
  approver: ['over', 'emergency', 'objection', 'refund', 'change', 'city'],
} as const

/** With an application, the costs are attributed there. */
export const factsOf = (order: TrainOrder, page: keyof typeof reasonsOn): Fact[] => [
  ...reasonsOn[page].flatMap((name) => {
    const [label = '', said] = reasons[name](order)
    // An empty list makes `flatMap` drop the label along with the missing words.
    return isNullOrUndefined(said) ? [] : { label, text: said! }
  }),
  ...attributionOf(order),
  { label: text('remarkLabel'), text: order.remark || '-' },
]
