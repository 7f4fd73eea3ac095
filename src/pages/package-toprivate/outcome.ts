import type { PrivateFee } from '@/api/records/private-fee'
import { codeIs } from '@/api/result'
import { hotelStatus as hotel } from '@/components/order/hotel/stay'
import { orderTypeId } from '@/utils/common'
import { flightStatus as flight, plainStatus } from '@/utils/flight/order'
import { trainStatus as train } from '@/utils/train/order'
import { isKind } from './fees'

/** What has become of an order at its supplier, as far as its price depends on that. */

type States = Record<'underWay' | 'failed', number[]> & {
  /** A change or a refund has failed. Said of the ticket itself, these words mean that it is still good. */
  G: number[]
  T: number[]
}

const stay: States = {
  underWay: [hotel.submitted, hotel.toBeReviewed, hotel.inReview, hotel.booked, hotel.refunding],
  failed: [hotel.full, hotel.cancelled],
  G: [],
  T: [hotel.confirmed],
}
const statesOf: Record<string, States> = {
  [orderTypeId.flight]: {
    underWay: [
      flight.booked,
      flight.cancelling,
      flight.issuing,
      flight.refunding,
      flight.changing,
      flight.unpaid,
      flight.paying,
      flight.paid,
      flight.holding,
    ],
    failed: [flight.cancelled, flight.notIssued, flight.notPaid],
    G: [flight.notChanged],
    T: [flight.notRefunded],
  },
  [orderTypeId.train]: {
    underWay: [
      train.held,
      train.issuing,
      train.refunding,
      train.inReview,
      train.paying,
      train.paid,
      train.changing,
      train.occupying,
    ],
    failed: [train.notIssued, train.cancelled, train.notPaid, train.changeCancelled],
    G: [train.notChanged],
    T: [train.notRefunded],
  },
  [orderTypeId.hotel]: stay,
  [orderTypeId.recuperation]: stay,
}

function isIn(order: PrivateFee, wanted: 'underWay' | 'failed'): boolean {
  const { typeId, orderType = 'O', orderStatus, orgOrderStatus } = order
  const states = statesOf[String(typeId)]
  if (!states) return false
  const isTrainRefund = orderType === 'T' && isKind(order, orderTypeId.train)
  const own = wanted === 'failed' && orderType !== 'O' ? states[orderType] : []
  return codeIs(plainStatus((isTrainRefund && orgOrderStatus) || orderStatus), ...states[wanted], ...own)
}

/** It came to nothing, and costs nothing. */
export const hasFailed = (order: PrivateFee): boolean => isIn(order, 'failed')
/** Nobody knows yet what it comes to. */
export const isUnderWay = (order: PrivateFee): boolean => isIn(order, 'underWay')
