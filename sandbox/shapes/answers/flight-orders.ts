/*
 * Describes the answers along the life of a flight order: checks before booking, the booking
 * itself, lists and details, then refund, change and insurance. The order records come from a
 * shared module, and the current and the historical list use the same one. Outcomes aren't spelled
 * alike: some paths give returnCode and others code, some message and others msg, so each entry
 * has to keep its own names.
 */
import {
  envelope,
  fields,
  inOrder,
  page,
  perhapsEnvelope,
  resultEnvelope,
  sometimes,
  text,
  type Answers,
} from './notation.ts'
import { flightOrder, flightOrderInList } from './records/orders.ts'

/**
 * Shared by booking, refund and change requests, private bookings and private changes included.
 * Paths that tell more, such as the refund check with its flag and fee, list their fields
 * themselves. The payment of a change also has a returnCode, but inside text within an envelope,
 * so this shape wouldn't fit there.
 */
const verdictOfSupplier = fields('returnCode message')

/** An order that a booking would repeat, or collide with. */
const otherOrder = {
  ...fields('id typeId passengerName dCityName aCityName startDate'),
  orderData: text(fields('takeoffTime landingTime')),
}

/**
 * One set for the amounts of current and archived orders. The names differ from those elsewhere by
 * their last letter, as finallyPriceO does from finallyPrice, so they must be kept exactly as they
 * are.
 */
const refundAmounts = fields(
  'finallyPriceO fuelPriceO airportPriceO checkRefundFeeT changeFeeG addFeeG haveGorder',
)

/** Booking, changing and giving back flights, and the orders that come of it. */
export const flightOrders: Answers = {
  '/travel/flight/isLimitCityForSubmitOrder': 'value',
  '/travel/travelApply/travelApplyDateRange': fields('state'),
  '/travel/flight/checkFilghtCityBeforeSubmitOrder': { ...fields('returnCode message'), data: otherOrder },
  '/travel/flight/checkFilghtDateBeforeSubmitOrder': { ...fields('code message'), data: otherOrder },
  '/travel/flight/checkFlightOrderBeforeSubmit': {
    ...fields('code msg'),
    canBookList: fields('userId userCnName rankId rankName isOver'),
  },
  '/travel/flight/getFlightSubmitOrder': verdictOfSupplier,
  '/travel/flight/submitPrivateOrderBatchFlight': verdictOfSupplier,
  '/travel/flight/getFlightOrderList': page(inOrder(flightOrderInList)),
  '/travel/flight/getHistoryFlightOrderList': page(inOrder(flightOrderInList)),
  '/travel/flight/queryFlightOrderDetails': flightOrder,
  '/travel/flightOrder/cancelFlightOrder': fields('message'),
  '/travel/api/qarn/cancelOrder': envelope('value'),
  '/travel/flightOrder/checkChangeOrRefund': fields('code message'),
  '/travel/flightOrder/checkFlightOrderRefund': fields('returnCode flag message fee'),
  '/travel/flight/refundFlightOrder': verdictOfSupplier,
  '/travel/api/qarn/startWithFlightRefund': envelope('value'),
  '/travel/flight/getFlightRefundReasonTMC': inOrder(fields('name value freeWillFlag desc')),
  '/travel/flight/flightChangeCheck': fields('returnCode fee message'),
  '/travel/flight/saveflightChangeApplyData': verdictOfSupplier,
  '/travel/flight/submitPrivateChangeOrderBatchFlight': verdictOfSupplier,
  '/travel/flight/changeOrderPaymentSrv': envelope(text(fields('returnCode'))),
  '/travel/flight/getFlightChangeReasonTMC': inOrder(fields('name value freeWillFlag')),
  '/travel/flight/queryFlightOrderRefundPrices': refundAmounts,
  '/travel/flight/getArchiveFlightOrderRefundPrices': refundAmounts,
  '/travel/flight/getNearFlightCity': 'verdict',
  /** The first product is the one on offer. */
  '/travel/flight/getInsureInfoList': perhapsEnvelope(
    envelope(inOrder(fields('insureType insureDesc totalAmount'))),
  ),
  /** The last of a kind holds. */
  '/travel/flight/getInsureByOrderId': perhapsEnvelope(
    resultEnvelope(
      inOrder({
        ...fields('orderType totalAmount orderStatus insureTypeName'),
        ...sometimes('orderNum startDate endDate errMessage insuredName insuredMobile insuredIdNumber'),
      }),
    ),
  ),
}
