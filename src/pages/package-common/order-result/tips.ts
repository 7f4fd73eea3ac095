/*
 * Turns the outcome of an order into the sentences a person reads next. bookingTip has judgedOrder
 * bring flights, trains and hotels into one shape, and only when that shape says approval may be
 * needed does it await isSkipAprv. It then answers with either the booked text or the text that
 * the shape's own tip builds. tipsOf is a separate, synchronous step: it takes a finished tip text
 * and sets it in order among hints on similar orders, refunds and fees.
 */
import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { FlightBooking } from '@/api/records/flight-booking'
import { getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'
import { billTypeTravel } from '@/utils/common'
import { initResourceApprovalTip, initResourceApprovalTipFlight } from '@/utils/common/booking-result'
import { isSkipAprv } from '@/utils/common-buession'
import { isOn, looseEqual } from '@/utils/commonUtil'
import type { Outcome } from './outcome'

/** What a person should know now; `opens` leads to the orders that it is about. */
export interface Tip {
  text: string
  opens?: Outcome['type']
}

/**
 * One shape for the three kinds of order, so that bookingTip needs no branches for the approval
 * question. The tip is a function because its text is wanted only when approval isn't skipped.
 */
interface Judged extends Pick<FlightBooking, 'billCostCenters' | 'passengerList' | 'cid'> {
  reason?: string
  isDifferentCity?: Id
  isCostShare?: Id
  isNeeded: boolean
  billType: string
  tip(): string
}

/**
 * The default stands in for an undefined list only. Just these two fields go on to the tip
 * builders.
 */
const passengersOf = ({ passengerList = [] }: Pick<FlightBooking, 'passengerList'>) =>
  passengerList.map(({ userCnName = '', isOver }) => ({ userCnName, isOver }))

/** What may have to be approved, and what is said then. */
function judgedOrder(outcome: Outcome): Judged | undefined {
  const { type, order } = outcome
  // Without an order there is nothing to judge, and bookingTip falls back to its text for a booked
  // order.
  if (!order) return undefined
  if (type === 'hotel') {
    const created = outcome.order!.orderCreate
    if (!created || !outcome.order!.hotelOrderData) return undefined
    // An empty first reason gives way to the second, because || passes over empty strings as well
    // as undefined.
    const reason = created.overproofReason || created.emergencyResaon
    const { isDifferentCity } = outcome
    // The record is spread first, so the fields named after it win over any of the same name in
    // it.
    return {
      ...created,
      reason,
      isDifferentCity,
      isCostShare: created.ishareCostCenter,
      isNeeded:
        (!!reason || looseEqual(isDifferentCity, 2)) && outcome.order!.hotelOrderData.productType !== 'IPAY',
      billType: billTypeTravel.hotel,
      tip: () => initResourceApprovalTip(reason, isDifferentCity, passengersOf(created)),
    }
  }
  const { isDifferentCity = 0, emergencyResaon } = outcome.order!
  // Flights keep their reason in another field than trains do; from here on both are just a
  // reason.
  const above = type === 'flight' ? outcome.order!.chaobiao : outcome.order!.overproofReason
  const reason = above || emergencyResaon
  // A reason or a different city (2) makes an order special. A train then needs approval at once,
  // a flight only if trainPriceCompare is on too: a flight with a reason but trainPriceCompare off
  // ends with the booked text.
  const isSpecial = !!reason || looseEqual(isDifferentCity, 2)
  const booked = passengersOf(outcome.order!)
  return {
    ...outcome.order!,
    reason,
    isNeeded: isSpecial && (type === 'train' || isOn(outcome.order!.trainPriceCompare)),
    billType: type === 'flight' ? billTypeTravel.flight : billTypeTravel.train,
    tip: () =>
      type === 'flight'
        ? initResourceApprovalTipFlight(
            reason,
            isDifferentCity,
            booked,
            outcome.message,
            outcome.priceCompare,
          )
        : initResourceApprovalTip(reason, isDifferentCity, booked, outcome.isOpenSeatBeforeBook),
  }
}

const bookedTip = () => getLan('flight_book_result.bookedSuccessTips')

/** Whether the order goes its way at once or waits for somebody. */
export async function bookingTip(outcome: Outcome): Promise<string> {
  const judged = judgedOrder(outcome)
  // An undefined judgement lands here as well, so missing hotel data reads as booked and asks
  // nothing.
  if (!judged?.isNeeded)
    return outcome.type === 'train' && outcome.isOpenSeatBeforeBook
      ? getLan('train_book_result.seatOccupancySuccessTips')
      : bookedTip()
  const { billType, billCostCenters = [], passengerList, isCostShare, cid } = judged
  // These carry the organisation of the login, while the order's own cid goes to isSkipAprv as a
  // separate argument.
  const costCenters = billCostCenters.map(({ costCenterId, costCenterDxmc: costCenterName }) => ({
    cid: loginContext().loginOrgId,
    costCenterId,
    costCenterName,
    billTypeID: billType,
  }))
  // A failure here isn't caught: it rejects bookingTip, and the caller has to deal with it.
  const isSkipped = await isSkipAprv(httpService, costCenters, passengerList, isCostShare, cid!, billType)
  return isSkipped ? bookedTip() : judged.tip()
}

const feeTips = {
  flight: 'toPrivate.orderResultTipFlight',
  train: 'toPrivate.orderResultTip',
  hotel: 'toPrivate.orderResultTipHotel',
} as const

export function tipsOf(outcome: Outcome, tip: string, isOpenRCtoPrivate: boolean): Tip[] {
  const { type, isComeFromRefund } = outcome
  const refund = textsOf('flight_apply_refund.tipsMessage')
  const others: Tip[] = [
    ...(outcome.existOtherSimilarFlightOrder
      ? [{ text: refund('existOtherSimilarFlightOrderTips'), opens: 'flight' as const }]
      : []),
    ...(outcome.existOtherSimilarTrainOrder
      ? [
          {
            text: getLan('train_apply_refund.tipsMessage.existOtherSimilarTrainOrderTips'),
            opens: 'train' as const,
          },
        ]
      : []),
    ...(outcome.existOtherSimilarHotelOrder
      ? [{ text: refund('existOtherSimilarHotelOrderTips'), opens: 'hotel' as const }]
      : []),
  ]
  // The order here is the order on the page. After a refund the given tip is left out and the
  // similar orders of each kind show; otherwise the tip leads and only a hotel adds its similar
  // hotel orders. A hotel booking with a tip, similar flight and hotel orders and the fee switch
  // on gives three entries: the tip, the hotel hint and the fee hint.
  return [
    ...(isComeFromRefund ? others : []),
    ...(isComeFromRefund && outcome.notVoluntaryRefund ? [{ text: refund('notVoluntaryRefundTips') }] : []),
    ...(!isComeFromRefund && tip ? [{ text: tip, ...(type === 'hotel' && { opens: type }) }] : []),
    ...(!isComeFromRefund && type === 'hotel' ? others.filter(({ opens }) => opens === 'hotel') : []),
    ...(isOpenRCtoPrivate ? [{ text: getLan(feeTips[type]) }] : []),
  ]
}
