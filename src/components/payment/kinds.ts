import type { Id } from '@/api/records/common'
import type { FlightOrder } from '@/api/records/flight-order'
import type { HotelOrder } from '@/api/records/hotel-order'
import { codeIs } from '@/api/result'
import { existing } from '@/api/refusal'
import { tellOrderChanged } from '@/components/order/flight/actions'
import { findFlightOrder } from '@/components/order/flight/record'
import { tellStayChanged } from '@/components/order/hotel/open'
import { findHotelOrder } from '@/components/order/hotel/read'
import { hotelStatus, isOwnPartOpen } from '@/components/order/hotel/stay'
import { getLan } from '@/locales'
import type { Address } from '@/platform/routes'
import { urlTranParams } from '@/utils/common'
import { flightStatus, isIn, isPaid } from '@/utils/flight/order'
import type { Amount } from '@/utils/money'
import { converyFlightOrderStatus, converyHoteltOrderStatus } from '@/utils/status-badges'

/** What somebody is to pay, as the platform has it now. */
export interface Due {
  /** `early`: it can't be paid yet. `taken`: the bank has the money, or is about to. `gone`: nobody can pay it any more. */
  state: 'early' | 'due' | 'taken' | 'gone'
  /** How the order stands, in words, unless it was cancelled. */
  status?: string
  name: string
  feeName: string
  amount: Amount
  /** What the payment itself costs, and how much of the amount that is. */
  handlingFee: Amount
  handlingRate: string
  payLastTime?: string
}

export interface PayKind {
  isPrivate?: boolean
  load(id: Id): Promise<Due>
  success(id: Id): Address
  list: Address
  /** Tells the lists and cards that show the order. */
  tell(): void
}

/** Of orders whose payment costs something. */
interface Charged {
  personPaymentFee?: Amount
  personPaymentRate?: string | number
}

function dueOf({ personPaymentFee, personPaymentRate = '' }: Charged) {
  return { handlingFee: personPaymentFee ?? 0, handlingRate: String(personPaymentRate ?? '') }
}

const result = (type: string, id: Id): Address =>
  `/src/pages/package-common/order-result/order-result?type=${type}&id=${encodeURIComponent(id)}`

const privateOrders = (currentOpt: '0' | '1'): Address =>
  `/src/pages/package-personal/personal-order-list/personal-order-list/personal-order-list?transParams=${urlTranParams({ currentOpt })}`

function stateOfStay(order: HotelOrder): Due['state'] {
  const { submitted, toBeReviewed, inReview } = hotelStatus
  if (isOwnPartOpen(order)) return 'due'
  if (codeIs(order.payStatus, 1)) return 'taken'
  return codeIs(order.orderStatus, submitted, toBeReviewed, inReview) ? 'early' : 'gone'
}

async function loadStay(id: Id): Promise<Due> {
  const order = existing(await findHotelOrder(id)) as HotelOrder & Charged
  return {
    ...dueOf(order),
    state: stateOfStay(order),
    status: codeIs(order.orderStatus, hotelStatus.cancelled)
      ? undefined
      : converyHoteltOrderStatus(order.orderStatus).text,
    name: order.hotelName || getLan('self_pay.tipMessage.noneShopName'),
    feeName: getLan('self_pay.hotelFee'),
    amount: order.personPayAmount,
    payLastTime: order.payLastTime,
  }
}

function stateOfFlight(order: FlightOrder): Due['state'] {
  const { booked, unpaid, holding } = flightStatus
  if (isIn(order, booked, unpaid)) return 'due'
  if (isPaid(order)) return 'taken'
  return isIn(order, holding) ? 'early' : 'gone'
}

async function loadFlight(id: Id): Promise<Due> {
  const order = existing(await findFlightOrder(id)) as FlightOrder & Charged
  return {
    ...dueOf(order),
    state: stateOfFlight(order),
    status: isIn(order, flightStatus.cancelled)
      ? undefined
      : converyFlightOrderStatus(order.orderStatus).text,
    name: getLan('my.menu.flightOrder'),
    feeName: getLan('self_pay.flightFee'),
    amount: order.totalAmount,
    payLastTime: order.payLastTime,
  }
}

const stay = { load: loadStay, success: (id: Id) => result('hotel', id), tell: tellStayChanged }

export const payKinds = {
  /** The guest's part of a room that the company pays up to its standard. */
  hotel: { ...stay, list: '/src/pages/package-hotel/hotel-order-list/order-list/order-list' },
  personalHotel: { ...stay, isPrivate: true, list: privateOrders('1') },
  personalFlight: {
    isPrivate: true,
    load: loadFlight,
    success: (id) =>
      `/src/pages/package-private/package-personal-flight/pay-result/pay-result?type=flight&id=${encodeURIComponent(id)}`,
    list: privateOrders('0'),
    tell: tellOrderChanged,
  },
} satisfies Record<string, PayKind>
