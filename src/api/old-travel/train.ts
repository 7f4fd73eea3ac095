import { memberOf, parsed, succeeded } from '../answers'
import { body, calls, dataMsgEnvelope, envelope, resultOf } from '../calls'

const verdictOnly = { gives: () => null }

/** Trains: stations, search, standards, orders, the railway account and waitlist orders. */
export const trainService = calls('/travel/train/', {
  queryTrainStationCity: body([]),
  getSeatListByRank: body([]),
  getTrainTypes: envelope(),
  getTrainSearch: body({}),
  getTrainTypeListAll: body([]),
  getTrainStationInfoByName: body([]),
  getTrainReasonList: body([]),
  getCityByStationCode: envelope(),
  getStopStations: envelope(),
  getTrainTravelManagement: body([]),
  getSeatListAll: body({}),
  getTrainPlatform: envelope(),
  getTrainLabel: body({}),
  getTrainStationByName: envelope(),

  checkTrainOrderBeforeSubmit: dataMsgEnvelope(verdictOnly),
  submitTrainOrder: envelope(verdictOnly),
  submitChangeTrainOrder: envelope(verdictOnly),
  refundOrder: envelope(verdictOnly),
  getTrainOrderHistoryList: body([]),
  findByTidForTrain: body({}),
  checkTicketRefund: envelope(),
  countTodayCancelTimes: body([]),
  countUsersWaitPayOrders: body([]),
  cancelOrderForTmc: body([]),
  payOrderForTmc: body([]),
  countSupplierOriginalOrder: envelope(),
  getHistoryTrainOrderList: body([]),
  findByTidForTrainArchive: body({}),
  checkTrainCityBeforeSubmitOrder: body({}),
  checkTrainDateBeforeSubmitOrder: body({}),

  getTrainUserByUserId: resultOf(railwayAccount),
  idVerification: envelope(),
  saveTrainAccount: body([]),
  faceCheck: envelope(),
  getHbOrderList: envelope(),
  getHbOrderDetail: envelope(),
  getHbOrderSuccessRate: envelope(),
  createHbOrder: envelope(),
  cancelHbOrder: envelope(),
  payHbOrder: envelope(),
  refundHbOrder: envelope(),
  updateHbOrderRealizeLimitTime: envelope(),
})

function railwayAccount(answer: unknown) {
  if (!answer) return succeeded(null)
  const account = parsed(answer)
  return succeeded({ trainuser: memberOf(account, 'account'), trainpassword: memberOf(account, 'pwd') })
}
