import { getLan } from '@/locales'

/**
 * The codes that the app and the platform share. The platform sends a code now as a number, now as its text, so compare
 * a record's code with `looseEqual`.
 */

/** What runs through approval. The last five but one are kinds of application, compared with an `applyType`. */
export const billTypeTravel = {
  apply: '10001',
  hotel: '10002',
  train: '10004',
  flight: '10003',
  flightChange: '10005',
  /** A car that is over the standard. */
  car: '10006',
  /** A cost confirmation. */
  account: '10007',
  insure: '99999',
  toPrivateFlightRefund: '10008',
  toPrivateFlightChange: '10009',
  toPrivateTrainRefund: '10010',
  toPrivateTrainChange: '10011',
  toPrivateHotelRefund: '10012',
  nationalTravelApply: '10013',
  trainAlternate: '100040',
  trainAlternateBatch: '1000400',
  recuperateApplyApprove: '10014',
  visitFamilyApplyApprove: '10015',
  onsiteDispatchApplyApprove: '10016',
  recuperateOrderRefundApprove: '10017',
  internationalApply: '2',
  onsiteDispatchApply: '3',
  recuperateApply: '4',
  visitFamilyApply: 5,
  useCarApply: 1,
  registerApprove: '10018',
} as const

/** An application's `applyType`. */
export const applyType = {
  business: 0,
  car: 1,
  international: 2,
  /** On-site dispatch. */
  fieldAssignment: 3,
  recuperation: 4,
  visitFamily: 5,
} as const

/** An application's `state`. */
export const applyState = {
  cancelled: 0,
  inEffect: 1,
  inReview: 2,
  rejected: 3,
  closed: 4,
  draft: 5,
} as const

/** An order's `typeId`. */
export const orderTypeId = {
  flight: 0,
  hotel: 1,
  /** A bookkeeping record of a subsidy or cost. */
  account: 2,
  train: 6,
  useCar: 7,
  recuperation: 14,
} as const

/** An order's `orderType`: as booked, changed, refunded. */
export const orderType = { O: 'O', G: 'G', T: 'T' } as const

/** The approval back ends: the platform's own flow and the workflow engine. */
export const flowSource = { travel: 'travel', qarn: 'qarn' } as const

/** A usage guide's `sType`. */
export const guideType = {
  apply: 13,
  flight: 14,
  train: 15,
  hotel: 16,
  carApply: 17,
  national: 18,
  pushBill: 19,
  teambuilding: 20,
  publicToPrivate: 23,
  personTravel: 24,
  useCar: 25,
  dispatchOnsite: 26,
  travelConfirm: 27,
  subsidyConfirm: 28,
  visitFamily: 29,
  hotelRefund: 30,
} as const

/** Cost types of subsidies and costs; they decide which fields the form asks for. */
export const subsidyCostTypeId = {
  foodSubsidy: '14917998',
  publicSubsidy: '14916000',
  shuttleSubsidy: '14900001',
  transportationSubsidy: '14917101',
  accommodationFee: '14900002',
  natFee: '14918000',
  flightCommonSeat: '14917317',
  trainNotCommonSeat: '14917312',
  trainCommonSeat: '14917318',
  shipNotCommonSeat: '14917315',
  shipCommonSeat: '14917321',
  car: '14917458',
  selfDriveCar: '14917459',
  otherFee: '14917999',
  taxi: '14900003',
} as const

/** Names of the home tabs, in the language of the start: role menus are searched by them. */
export const mainPageName = getLan('mainPageName', { home: '', trip: '', message: '', support: '', my: '' })

const billOfOrder = new Map<unknown, string>([
  [orderTypeId.flight, billTypeTravel.flight],
  [orderTypeId.hotel, billTypeTravel.hotel],
  [orderTypeId.train, billTypeTravel.train],
  [orderTypeId.account, billTypeTravel.account],
])

/** The bill type of an order's type, else -1. Here the text "0" is no flight. */
export const billTypeIdConvertToOrderTypeId = (id: unknown): string | -1 => billOfOrder.get(id) ?? -1

/** The order's type itself where it is one that can be booked or kept in the books, else -1. */
export const orderTypeIdConvertToBillTypeId = (id: unknown): number => {
  const { flight, hotel, train, useCar, account } = orderTypeId
  return [flight, hotel, train, useCar, account].find((known) => known === id) ?? -1
}
