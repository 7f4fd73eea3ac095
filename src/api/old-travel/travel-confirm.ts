/*
 * Builds one table of calls under '/travel/', where each entry ties the types of its query and
 * answer to a path. The paged lists name `noRows` for an answer with nothing in it, and the
 * entries that confirm something go by `hasCode(200)`. The detail of a single trip also runs
 * through `withoutEmptyEnd`, so callers can tell a confirmed trip by `applyConfirm` being there.
 */
import { body, calls, either, envelope, noRows, resultEnvelope } from '../calls'
import type { TravelApply } from '../records/application'
import type { Id, Page } from '../records/common'
import type {
  ConfirmationQuery,
  OrderToConfirm,
  SentConfirmation,
  TripToConfirm,
} from '../records/order-confirmation'
import type { SentSupplements, SupplementedTrip, SupplementQuery } from '../records/supplement'
import type { FinishedTrip, SentTripEnd, TripEnd, TripEndQuery } from '../records/trip-end'
import { isSet } from '../refusal'
import { hasCode } from '../verdicts'

/**
 * What `getConfirmedDetail` gives; where the details are null, `withoutEmptyEnd` passes the null
 * on.
 */
interface ConfirmedDetail {
  /**
   * Survives when an empty confirmation is dropped, since the details are copied and not changed
   * in place.
   */
  applyInfo?: FinishedTrip
  /**
   * Kept whole as soon as one of its values passes `isSet`. With {} or with only unset values it
   * becomes undefined, so test the member itself and not its fields.
   */
  applyConfirm?: TripEnd
}

/** For a trip whose end nobody has confirmed, some platforms give an empty confirmation. */
const withoutEmptyEnd = (details: ConfirmedDetail | null): ConfirmedDetail | null =>
  Object.values(details?.applyConfirm ?? {}).some(isSet)
    ? details
    : details && { ...details, applyConfirm: undefined }

/** What travellers confirm after a trip: the trip, its subsidies, its orders. */
export const travelConfirmService = calls('/travel/', {
  getTravelApplyList: body<TripEndQuery, Page<TravelApply>>(
    {},
    { path: 'travelApply/getTravelApplyList', nothing: noRows },
  ),
  getConfirmOrderList: body<ConfirmationQuery, Page<OrderToConfirm>>(
    {},
    { path: 'orderCreate/getConfirmOrderList', nothing: noRows },
  ),
  getConfirmedDetail: either<{ id: Id }, ConfirmedDetail>({
    path: 'travelApply/confirmedDetail',
    gives: withoutEmptyEnd,
  }),
  /** Its data is a word to the person. */
  confirmTravelApply: resultEnvelope<SentTripEnd, string>({
    path: 'travelApply/confirmTravelApply',
    isDone: hasCode(200),
  }),
  getAdditionalApplyPage: either<SupplementQuery, Page<SupplementedTrip>>({
    path: 'travelApply/getAdditionalApplyPage',
    nothing: noRows,
  }),
  confirmedAdditionalDetail: either<{ id: Id }, SupplementedTrip>('travelApply/confirmedAdditionalDetail'),
  confirmAdditionalApply: resultEnvelope<SentSupplements>({
    path: 'travelApply/confirmAdditionalApply',
    isDone: hasCode(200),
  }),
  updateOrderConfirm: envelope<SentConfirmation>({
    path: 'orderCreate/updateOrderConfirm',
    isDone: hasCode(200),
  }),
  getOrderConfrimPelList: body<ConfirmationQuery, Page<TripToConfirm>>(
    {},
    { path: 'orderCreate/getOrderConfrimPelList', nothing: noRows },
  ),
  orderConfirmPel: envelope<SentConfirmation>({ path: 'orderCreate/orderConfirmPel', isDone: hasCode(200) }),
})
