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
      gives: (reasons: { paramValue: string }[] | null) =>
        reasons?.map((reason) => ({ ...reason, name: reason.paramValue })),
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
    getFlightSubmitOrder: body({}),
    submitPrivateOrderBatchFlight: body({}),
    submitPrivateChangeOrderBatchFlight: body({}),
    saveflightChangeApplyData: body({}),
    getConfirmOrderByLimitDay: body({}),
    getConfirmOrderByLimitDayForMsg: body({}),
    getInsureInfoList: envelope(),
    getOverTimeApplyByUserId: envelope(),
    checkFilghtCityBeforeSubmitOrder: body({}),
    checkFilghtDateBeforeSubmitOrder: body({}),

    queryFlightOrderDetails: body({}),
    queryApplyDetails: body({}),
    queryFlightOrderRefundPrices: body({}),
    queryAttachmentImage: body({}),
    getFlightOrderList: body({}),
    getFlightChangeReasonTMC: body({}),
    findOrderListByOrderNum: body({}),
    getFlightRefundReasonTMC: body({}),
    refundFlightOrder: body({}),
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
