/*
 * Declares the flight calls and reshapes some of their answers before callers get them. Lists of
 * flights pass through `whole`, which completes the legs and hands each cabin to `completed`;
 * separately fetched cabin lists go to `completed` directly. Both functions write into the records
 * they are given and return them, so later assignments can build on earlier ones. Submissions and
 * refunds count as done by `hasReturnCode`, and `cabin` chooses between two paths by supplier.
 */
import { copied, eachRow, parsed } from '../answers'
import { body, calls, either, envelope, noRows, plainBody, resultMessageEnvelope, resultOf } from '../calls'
import type { StoredFile } from '../records/application'
import type { CityKind, CityLists } from '../records/cities'
import type { Id, InCompany, Page } from '../records/common'
import type { InsuranceOrder, InsuranceProduct } from '../records/insurance'
import type { Cabin, Flight, FlightPolicy, FlightQuery, FlightStandard } from '../records/flight'
import type { FlightBooking, Reason } from '../records/flight-booking'
import type {
  Bookable,
  BookedLast,
  CabinQuery,
  ChangeCheck,
  CityLimitQuery,
  Conflicts,
  OfFlight,
  PolicyQuery,
  PriceCheck,
  SupplierVerdict,
  TrainFareQuery,
  UnconfirmedQuery,
} from '../records/flight-checks'
import type {
  FlightOrder,
  FlightOrderPageQuery,
  OfSupplier,
  PastFlightOrderPageQuery,
  RefundPrices,
  RefundRequest,
  TicketReason,
} from '../records/flight-order'
import type { FlightStatus, FlightStatusQuery } from '../records/flight-status'
import { dataOf } from '../refusal'
import { codeIs } from '../result'

/**
 * Shared by both tables of calls, so that `cabins` keeps the same prefix as the service itself.
 */
const AREA = '/travel/flight/'

/** Flights: cities, search, standards, checks before booking, orders, refunds and flight status. */
export const flightService = {
  ...calls(AREA, {
    getTrainComparePrice: either<TrainFareQuery, Id>({ nothing: 0 }),
    getAirportListByCityName: body({}),
    queryFlightCity: body<CityKind, CityLists>({}, { sends: cityKind }),
    flightlist: body<FlightQuery, Flight[]>([], { gives: eachRow(whole), nothing: [] }),
    flightlistByIntair: body<FlightQuery, Flight[]>([], { gives: eachRow(whole), nothing: [] }),
    flightChangeList: either<FlightQuery, Flight[]>({ gives: eachRow(whole), nothing: [] }),
    queryFlightCabinlist: body<CabinQuery, Cabin[]>([], { gives: eachRow(completed), nothing: [] }),
    queryFlightCabinlistByIntair: body<CabinQuery, Cabin[]>([], { gives: eachRow(completed), nothing: [] }),
    getChangeFlightCabinList: body<CabinQuery, Cabin[]>([], { gives: eachRow(completed), nothing: [] }),
    queryFlightmanagementByRankIds: body<{ rankId: string; cid: Id }, FlightStandard[]>([], { nothing: [] }),
    getNearFlightCity: body({}, { nothing: false }),
    getReasonList: body<{ paramName: string; cid: Id }, Reason[]>([], {
      // A refusal stands in the list's place.
      gives: (reasons: { id: Id; paramValue: string }[] | null) =>
        Array.isArray(reasons) ? reasons.map((reason) => ({ ...reason, name: reason.paramValue })) : [],
      nothing: [],
      isDispensable: true,
    }),
    queryFlightStopOver: body<OfFlight, { stopDesc?: string }>({}, { nothing: null }),
    getTrainSmallPrice: body({}),
    checkPrice: body<PriceCheck, { status?: boolean }>(false),
    getFlightChangeRefundPolicy: body<PolicyQuery, FlightPolicy>({}, { nothing: null }),
    getComparePrize: envelope(),
    getNationalCity: body<CityKind, { data?: CityLists }>({}, { sends: cityKind }),
    getFlightTravelManagement: body({}),
    getFlightLabel: body<unknown, BookedLast>({}, { nothing: null }),

    getEndDateListInNoConfirmOrder: body([]),
    isAddOrderBeforeApproval: body(false),
    isLimitCityForSubmitOrder: body<CityLimitQuery, number>(false),
    flightChangeCheck: body<ChangeCheck, SupplierVerdict>({}),
    checkFlightOrderBeforeSubmit: body<FlightBooking, Bookable>({}),
    getFlightSubmitOrder: body<FlightBooking, SupplierVerdict>({}, { isDone: hasReturnCode }),
    submitPrivateOrderBatchFlight: body<FlightBooking, SupplierVerdict>({}, { isDone: hasReturnCode }),
    submitPrivateChangeOrderBatchFlight: body<FlightBooking, SupplierVerdict>({}, { isDone: hasReturnCode }),
    saveflightChangeApplyData: body<FlightBooking, SupplierVerdict>({}, { isDone: hasReturnCode }),
    getConfirmOrderByLimitDay: body<UnconfirmedQuery, { total?: number }>(
      {},
      { gives: pageInside, nothing: { total: 0 } },
    ),
    getConfirmOrderByLimitDayForMsg: body({}),
    getInsureInfoList: either<InCompany, InsuranceProduct[]>({ nothing: [] }),
    getOverTimeApplyByUserId: resultOf<{ userId: Id; cid?: Id; searchType: Id }, Record<string, Id>>(
      peopleListed,
      { isDone: () => true },
    ),
    // Their codes say what was found.
    checkFilghtCityBeforeSubmitOrder: body<FlightBooking, Conflicts>({}, { isDone: () => true }),
    checkFilghtDateBeforeSubmitOrder: body<FlightBooking, Conflicts>({}, { isDone: () => true }),

    queryFlightOrderDetails: body<{ id: Id }, FlightOrder>({}),
    queryApplyDetails: body({}),
    queryFlightOrderRefundPrices: body<{ id: Id }, RefundPrices>({}, { nothing: null }),
    queryAttachmentImage: body<{ expenseId: Id }, StoredFile[]>({}, { nothing: [] }),
    getFlightOrderList: body<FlightOrderPageQuery, Page<FlightOrder>>({}, { nothing: noRows }),
    getFlightChangeReasonTMC: body<OfSupplier, TicketReason[]>([], { nothing: [] }),
    findOrderListByOrderNum: body({}, { nothing: [] }),
    getFlightRefundReasonTMC: body<OfSupplier, TicketReason[]>([], { nothing: [] }),
    refundFlightOrder: body<RefundRequest, SupplierVerdict>({}, { isDone: hasReturnCode }),
    getInsureByOrderId: either<{ origOrderId: Id }, InsuranceOrder[]>({ nothing: [] }),
    getHistoryFlightOrderList: body<PastFlightOrderPageQuery, Page<FlightOrder>>({}, { nothing: noRows }),
    getArchiveFlightOrderRefundPrices: body<{ id: Id; archiveYear: Id }, RefundPrices>({}, { nothing: null }),
    getCheckInAddress: plainBody({ nothing: '' }),
    changeOrderPaymentSrv: envelope(),
    getFlightDynamicsInfoBySearch: resultMessageEnvelope<FlightStatusQuery, FlightStatus[]>({ nothing: [] }),
  }),

  /** One supplier's cabins lie elsewhere. */
  cabin: (query: { source?: string }) =>
    query.source === '5-diz' ? cabins.gcabin(query) : cabins.cabin(query),
}

/**
 * Not exported: callers reach these two through `cabin`, which takes `gcabin` for the source
 * '5-diz' and `cabin` for any other, a missing one included. It can stand below the service
 * because the method reads it only when called, after the module has loaded.
 */
const cabins = calls(AREA, { cabin: body({}), gcabin: body({}) })

/** Only 200 lists people. */
function peopleListed(answer: unknown) {
  const result = copied(parsed(answer, {}))
  // Other codes keep their remaining fields but lose `data`, so nothing in it can be taken for
  // people. The call's `isDone` accepts any answer, which leaves it to the caller to look at the
  // code.
  return codeIs(result, 200) ? result : { ...result, data: null }
}

/**
 * Both city calls use this as `sends`: it gives the bare value, without the record around it.
 * Callers must use the key exactly as it is spelled here.
 */
function cityKind({ soruce }: CityKind) {
  return soruce
}

/** What legs needn't say of themselves, since the journey does: where it begins and ends, and all of a single one. */
const ofStart = ['fromCityName', 'takeoffPortName', 'fromTerminal'] as const
/**
 * Meant for the last leg, as `ofStart` is for the first. `as const` keeps the literal names, which
 * lets them index both a flight and its legs.
 */
const ofEnd = ['toCityName', 'landingPortName', 'toTerminal'] as const
/**
 * Copied only where there is a single leg; with several, the journey's flight number or plane
 * needn't be that of the first one.
 */
const ofSingle = ['flightNum', 'planeType', 'shareFlag', 'shareFlightNum', 'shareAirlineName'] as const

/** A flight's cabins have two names, and so has the class of each. To copy hundreds of flights takes a phone long. */
function whole(flight: Flight & { cabinInfo?: Cabin[] }): Flight {
  // `cabinInfo` wins where both names are filled, and a flight with neither gets an empty array.
  // The array is new, but the cabins in it are the given objects.
  flight.cabinInfos = (flight.cabinInfo ?? flight.cabinInfos ?? []).map(completed)
  // Without legs `first` is undefined and nothing is filled in; with a single leg `others` is
  // empty, which decides both loops below.
  const [first, ...others] = flight.flightInfos ?? []
  if (first) {
    // `??=` replaces only null and undefined, so a leg's own value stays, even 0 or an empty text.
    // A single leg is offered all eight names, the first of two legs just the three of the start.
    for (const name of others.length ? ofStart : [...ofStart, ...ofSingle]) first[name] ??= flight[name]
    // With legs A, B and C the arrival goes to C, and B is left as it came. With A alone `at(-1)`
    // finds nothing, so A takes the arrival too.
    for (const name of ofEnd) (others.at(-1) ?? first)[name] ??= flight[name]
  }
  return flight
}

/** A seat without a price of its own on the ticket has that of its fare there, and nobody takes a fee that isn't named. */
function completed(cabin: Cabin): Cabin {
  cabin.cabinGrade ??= cabin.cabinName
  // This has to come before the next line, which falls back on its result. A cabin with only a
  // `finallyPrice` of 800 gets 800 in both fields; with an `originalPrice` of 1000 beside it,
  // `initTicketPrice` becomes 1000.
  cabin.originalPrice ??= cabin.finallyPrice
  cabin.initTicketPrice ??= cabin.originalPrice
  // Adding an undefined fee to a price would give NaN.
  cabin.serviceFee ??= 0
  return cabin
}

/** Some platforms put the page into an envelope. */
function pageInside(answer: { total?: number; data?: { total?: number } } | null) {
  // `{ data: { total: 3 } }` gives the inner record, `{ total: 3 }` passes as it is, and null
  // stays null.
  return answer?.data ?? answer
}

function hasReturnCode(answer: unknown) {
  // The comparison is strict and with text: a number 0 or a missing `returnCode` means not done,
  // and so does an answer in which `dataOf` finds nothing.
  return dataOf(answer)?.returnCode === '0000'
}
