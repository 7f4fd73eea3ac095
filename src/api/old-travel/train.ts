import { memberOf, parsed, succeeded } from '../answers'
import { body, calls, dataMsgEnvelope, envelope, resultOf } from '../calls'
import { valueOf } from '@/request/texts'
import type { StationLists } from '../records/cities'
import type { Id } from '../records/common'
import type { TrainSeatRule } from '../records/standards'
import type {
  FoundStation,
  RankSeat,
  SeatType,
  Train,
  TrainLabel,
  TrainLabelQuery,
  TrainQuery,
  TrainStop,
  TrainType,
} from '../records/train'
import { dataOf } from '../refusal'
import { codeIs } from '../result'
import { hasCode, hasOtherCodeThan } from '../verdicts'

const verdictOnly = { gives: () => null }

/** Trains: stations, search, standards, orders, the railway account and waitlist orders. */
export const trainService = calls('/travel/train/', {
  queryTrainStationCity: body<object, StationLists>([]),
  getSeatListByRank: body<{ id: Id; cid: Id }, RankSeat[]>([]),
  getTrainTypes: envelope<object, TrainType[]>(),
  getTrainSearch: body<TrainQuery, { trainList?: Train[] | null }>({}),
  getTrainTypeListAll: body<object, TrainType[]>([]),
  getTrainStationInfoByName: body<{ stationName: string }, FoundStation>([]),
  getTrainReasonList: body<{ paramName: string; cid: Id }, { id: Id; paramValue: string }[]>([]),
  getCityByStationCode: envelope<{ stationCode: Id }, { cityCode?: Id; cityName?: string }>(),
  getStopStations: envelope<{ trainNum: string; trainDate: string }, TrainStop[]>(),
  getTrainTravelManagement: body<{ cid: Id; rankId?: Id }, Record<string, TrainSeatRule[]>>([]),
  getSeatListAll: body<object, SeatType[]>({}),
  getTrainPlatform: envelope<
    { trainNum: string; takeoffPort: string; trainDate: string },
    { ticketEntrance?: string }
  >(),
  getTrainLabel: body<TrainLabelQuery, TrainLabel>({}),
  getTrainStationByName: envelope<{ stationName: string }, FoundStation>(),

  checkTrainOrderBeforeSubmit: dataMsgEnvelope(verdictOnly),
  submitTrainOrder: envelope({ ...verdictOnly, isDone: hasCode(0) }),
  submitChangeTrainOrder: envelope({ ...verdictOnly, isDone: hasCode(0) }),
  refundOrder: envelope(verdictOnly),
  getTrainOrderHistoryList: body([]),
  findByTidForTrain: body({}),
  checkTicketRefund: envelope(),
  countTodayCancelTimes: body([]),
  countUsersWaitPayOrders: body([]),
  cancelOrderForTmc: body([], { isDone: isDoneBySupplier }),
  payOrderForTmc: body([], { isDone: isDoneBySupplier }),
  countSupplierOriginalOrder: envelope(),
  getHistoryTrainOrderList: body([]),
  findByTidForTrainArchive: body({}),
  checkTrainCityBeforeSubmitOrder: body({}),
  checkTrainDateBeforeSubmitOrder: body({}),

  getTrainUserByUserId: resultOf(railwayAccount),
  idVerification: envelope(),
  saveTrainAccount: body([]),
  faceCheck: envelope({ isDone: hasOtherCodeThan(500) }),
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

/** The supplier's order comes with the verdict, as a record or as its JSON text. */
function isDoneBySupplier(answer: unknown) {
  const verdict = dataOf(answer)
  const order = typeof verdict?.data === 'string' ? valueOf(verdict.data) : verdict?.data
  return codeIs(verdict, 200) && order instanceof Object && !codeIs((order as { status?: unknown }).status, 1)
}
