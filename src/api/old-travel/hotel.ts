/*
 * Declares the hotel calls, from the choice of a city to booking and refund. Requests for
 * standards and for the search are prepared by `withMonth` and `withPlatform`, which write into
 * the caller's query before turning it into JSON. Answers to bookings go through `submission`, and
 * `isBooked` then judges those that create an order by code and id together. The check before an
 * order goes through `verdict`, which keeps no data.
 */
import { sysConfigTravel } from '@env/index'
import { readStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { copied, parsed, unpacked } from '../answers'
import { answer, body, calls, either, envelope, member, noRows, resultOf } from '../calls'
import type { CityLists } from '../records/cities'
import type { Id, InCompany, Page } from '../records/common'
import type {
  HotelBrand,
  HotelKeywordQuery,
  HotelLabelQuery,
  HotelLabels,
  HotelPage,
  HotelProduct,
  HotelQuery,
  HotelSuggestion,
  HotelTerm,
  HotelTermQuery,
  HotelZones,
  HotelZonesQuery,
  HotSeason,
  HotSeasonQuery,
  OfferQuery,
  WorkCircle,
  WorkCircleQuery,
} from '../records/hotel'
import type { HotelBooking } from '../records/hotel-booking'
import type {
  HotelOrder,
  HotelRefund,
  HotelRefundAnswer,
  HotelRefundReason,
  PastHotelOrderPageQuery,
} from '../records/hotel-order'
import type { HotelStandardQuery, HotelStandards } from '../records/standards'
import { codeIs, type ServiceResult } from '../result'
import { isSet, textOf } from '../refusal'
import { hasCode, hasOtherCodeThan } from '../verdicts'

/** Hotels: cities, filters, standards, search, checks before booking, submission and refunds. */
export const hotelService = calls('/travel/hotel/', {
  queryHotelCityList: body<{ cityType: 0 | 1 }, CityLists>([]),
  searchHotelDestination: body([]),
  getH5LoginParam: answer<{ employeeId?: string; initpage: string; corpPayType: string }, { data?: string }>(
    {},
  ),
  getHotelCityByCityName: answer({}),
  getCityInfoByName: body<{ name: string }, { city: string; code: Id }[]>([], { nothing: [] }),
  searchHotelKeyword: body<HotelKeywordQuery, { data?: HotelSuggestion[] }>([], { nothing: null }),
  queryHotelBandList: either<{ supplierCode?: string; hotelRoomType?: Id }, HotelBrand[]>({ nothing: [] }),
  queryShangQuanList: body<HotelZonesQuery, { code?: Id; message?: string; data?: HotelZones }>(
    {},
    { nothing: null },
  ),
  getHotelTerm: body({}, { sends: withMonth }),
  getNewHotelTerm: either<HotelTermQuery, HotelTerm[]>({ gives: unpacked, nothing: [] }),
  hotelmanagementbycityidandrankid: answer({}),
  queryWorkcircle: body<WorkCircleQuery, WorkCircle[]>([], { nothing: [] }),
  getCollectGroupList: body([]),
  searchHotel: member<HotelQuery, HotelPage>('data', [], {
    sends: withPlatform,
    nothing: { hotels: [] },
    // The code isn't consulted: `data` must be there and `textOf` must find no text in it, since a
    // refusal can stand where the hotels would.
    isDone: (answer) => isSet(answer.data) && !textOf(answer.data),
  }),
  createBeforeCheck: resultOf<Pick<HotelBooking, 'hotelOrderData' | 'orderCreate'>, null>(verdict),
  submitOrderBatch: resultOf<HotelBooking, Id>(submission, { isDone: isBooked }),
  hotelOrderCheck: resultOf<HotelBooking>(submission, { isDone: hasCode(200) }),
  submitPrivateOrderBatch: resultOf<HotelBooking, Id>(submission, { isDone: isBooked }),
  getHotelProductByProductId: body<OfferQuery, Partial<HotelProduct>>({}, { nothing: null }),
  getHotelRefundReasonList: body<InCompany & { paramName: string }, HotelRefundReason[]>([], { nothing: [] }),
  refundHotel: answer<HotelRefund, ServiceResult>({}, { isDone: hasCode(200) }),
  refundHotelBatch: body<HotelRefund[], HotelRefundAnswer[]>([]),
  getNewTerm: envelope({ sends: withMonth }),
  getHistoryHotelOrderList: body<PastHotelOrderPageQuery, Page<HotelOrder>>({}, { nothing: noRows }),
  getMyHotelTravelManagementList: body<HotelStandardQuery, HotelStandards>({}, { nothing: null }),
  getCityHotSeasonDate: either<HotSeasonQuery, HotSeason[]>({
    gives: unpacked,
    nothing: [],
    isDispensable: true,
  }),
  getHotelLabel: body<HotelLabelQuery, HotelLabels>({}, { nothing: null }),
})

/** Users of the user centre have standards that differ by month. */
function withMonth(query: { checkinDate?: string; month?: string }) {
  // The check-in date goes in whole, not cut down to its month. Without an `rtqUserId` or a date,
  // a month set by the caller is sent unchanged. The caller's object keeps the new month after the
  // call.
  if (loginContext().rtqUserId && query.checkinDate) query.month = query.checkinDate
  return JSON.stringify(query)
}

function withPlatform(query: { platform?: string }) {
  const isInsideHostMessenger = readStorage('source') === 'pelxj'
  // Mode 'pel' outside the host messenger gives 'h5'; 'pel' inside it, or any other mode, gives
  // 'app'. A platform the caller had set is overwritten.
  query.platform = sysConfigTravel.integrationMode === 'pel' && !isInsideHostMessenger ? 'h5' : 'app'
  return JSON.stringify(query)
}

function verdict(answer: unknown): ServiceResult {
  // The empty text is dealt with before `parsed` sees it and gets the code -1. Otherwise the
  // answer's other fields remain, and `data: null` comes after the spread so that it replaces what
  // was there.
  return answer === '' ? { code: -1, data: null, message: '' } : { ...copied(parsed(answer)), data: null }
}

function submission(answer: unknown): ServiceResult {
  // Code and `data` are both -1 here, and `isBooked` turns down either of them.
  if (answer === '') return { code: -1, data: -1, message: '' }
  // A text is parsed and copied, while a record is passed on as the same object.
  return typeof answer === 'string' ? copied(parsed(answer)) : (answer as ServiceResult)
}

/** `data` is the new order's id. */
function isBooked(answer: ServiceResult) {
  // Since any code but 500 and -1 will do, the id has to bear out the success: code 200 with
  // `data` 8812 is booked, code 200 with -1 or without `data` isn't.
  return hasOtherCodeThan(500, -1)(answer) && isSet(answer.data) && !codeIs(answer.data, -1)
}
