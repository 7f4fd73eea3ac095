import { copied, unlessEmpty } from '../answers'
import {
  answer,
  body,
  calls,
  envelope,
  plainBody,
  resultEnvelope,
  resultMessageEnvelope,
  resultOf,
} from '../calls'
import type { StoredFile } from '../records/application'
import type { Id } from '../records/common'
import { dataOf } from '../refusal'

const AREA = '/travel/flight/'

/** Flights: cities, search, standards, checks before booking, orders, refunds and flight status. */
export const flightService = {
  ...calls(AREA, {
    getTrainComparePrice: answer([]),
    getAirportListByCityName: body({}),
    queryFlightCity: body({}, { sends: cityKind }),
    flightlist: body([]),
    flightlistByIntair: body([]),
    flightChangeList: resultOf(unlessEmpty((answer) => copied(answer))),
    queryFlightCabinlist: body([]),
    queryFlightCabinlistByIntair: body([]),
    getChangeFlightCabinList: body([]),
    queryFlightmanagementByRankIds: body([]),
    getNearFlightCity: body({}),
    getReasonList: body([], {
      // A refusal stands in the list's place.
      gives: (reasons: { paramValue: string }[] | null) =>
        Array.isArray(reasons) ? reasons.map((reason) => ({ ...reason, name: reason.paramValue })) : [],
    }),
    queryFlightStopOver: body({}),
    getTrainSmallPrice: body({}),
    checkPrice: body(false),
    getFlightChangeRefundPolicy: body({}),
    getComparePrize: envelope(),
    getNationalCity: body({}, { sends: cityKind }),
    getFlightTravelManagement: body({}),
    getFlightLabel: body({}),

    getEndDateListInNoConfirmOrder: body([]),
    isAddOrderBeforeApproval: body(false),
    isLimitCityForSubmitOrder: body(false),
    flightChangeCheck: body({}),
    checkFlightOrderBeforeSubmit: body({}),
    getFlightSubmitOrder: body({}, { isDone: hasReturnCode }),
    submitPrivateOrderBatchFlight: body({}, { isDone: hasReturnCode }),
    submitPrivateChangeOrderBatchFlight: body({}, { isDone: hasReturnCode }),
    saveflightChangeApplyData: body({}, { isDone: hasReturnCode }),
    getConfirmOrderByLimitDay: body({}),
    getConfirmOrderByLimitDayForMsg: body({}),
    getInsureInfoList: envelope(),
    getOverTimeApplyByUserId: envelope<{ userId: Id; cid?: Id; searchType: Id }, Record<string, Id>>(),
    checkFilghtCityBeforeSubmitOrder: body({}),
    checkFilghtDateBeforeSubmitOrder: body({}),

    queryFlightOrderDetails: body({}),
    queryApplyDetails: body({}),
    queryFlightOrderRefundPrices: body({}),
    queryAttachmentImage: body<{ expenseId: Id }, StoredFile[]>({}),
    getFlightOrderList: body({}),
    getFlightChangeReasonTMC: body({}),
    findOrderListByOrderNum: body({}),
    getFlightRefundReasonTMC: body({}),
    refundFlightOrder: body({}, { isDone: hasReturnCode }),
    getInsureByOrderId: resultEnvelope(),
    getHistoryFlightOrderList: body({}),
    getArchiveFlightOrderRefundPrices: body({}),
    getCheckInAddress: plainBody({ gives: (address: unknown) => address || '' }),
    changeOrderPaymentSrv: envelope(),
    getFlightDynamicsInfoBySearch: resultMessageEnvelope(),
  }),

  /** One supplier's cabins lie elsewhere. */
  cabin: (query: { source?: string }) =>
    query.source === '5-diz' ? cabins.gcabin(query) : cabins.cabin(query),
}

const cabins = calls(AREA, { cabin: body({}), gcabin: body({}) })

function cityKind({ soruce }: { soruce?: string }) {
  return soruce
}

function hasReturnCode(answer: unknown) {
  return dataOf(answer)?.returnCode === '0000'
}
