import { memberOf, parsed, succeeded } from '../answers'
import { body, calls, dataMsgEnvelope, either, envelope, noRows, resultOf } from '../calls'
import { valueOf } from '@/request/texts'
import type { StationLists } from '../records/cities'
import type { Id, Page } from '../records/common'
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
import type {
  Counted,
  FaceCheck,
  RailwayAccount,
  RailwayLogin,
  SupplierAnswer,
  TrainBooking,
  TrainConflicts,
  TrainTimeQuery,
} from '../records/train-booking'
import type {
  PastTrainOrderQuery,
  TrainOrder,
  TrainOrderQuery,
  TrainRefund,
  TrainRefundAmounts,
  TrainRefundCheck,
} from '../records/train-order'
import type { Chance, ChanceQuery, CreatedWait, NewWait, WaitOrder, WaitQuery } from '../records/waitlist'
import { dataOf, isEnvelope } from '../refusal'
import { codeIs } from '../result'
import { hasCode, hasOtherCodeThan } from '../verdicts'

const verdictOnly = { gives: () => null }

/** Trains: stations, search, standards, orders, the railway account and waitlist orders. */
export const trainService = calls('/travel/train/', {
  queryTrainStationCity: body<object, StationLists>([]),
  getSeatListByRank: body<{ id: Id; cid: Id }, RankSeat[]>([], { nothing: [] }),
  getTrainTypes: envelope<object, TrainType[]>(),
  getTrainSearch: body<TrainQuery, FoundTrains>({}, { gives: withSeats, nothing: null }),
  getTrainTypeListAll: body<object, TrainType[]>([], { nothing: [] }),
  // The `code` is the station's own.
  getTrainStationInfoByName: body<{ stationName: string }, FoundStation>([], {
    isDone: () => true,
    nothing: {},
  }),
  getTrainReasonList: body<{ paramName: string; cid: Id }, { id: Id; paramValue: string }[]>([], {
    nothing: [],
  }),
  getCityByStationCode: envelope<{ stationCode: Id }, { cityCode?: Id; cityName?: string }>(),
  getStopStations: either<{ trainNum: string; trainDate: string }, TrainStop[]>({ nothing: [] }),
  getTrainTravelManagement: body<{ cid: Id; rankId?: Id }, Record<string, TrainSeatRule[]>>([], {
    nothing: null,
  }),
  getSeatListAll: body<object, SeatType[]>({}),
  getTrainPlatform: either<
    { trainNum: string; takeoffPort: string; trainDate: string },
    { ticketEntrance?: string }
  >({ nothing: {} }),
  getTrainLabel: body<TrainLabelQuery, TrainLabel>({}, { nothing: null }),
  getTrainStationByName: envelope<{ stationName: string }, FoundStation>(),

  checkTrainOrderBeforeSubmit: dataMsgEnvelope<TrainBooking>(verdictOnly),
  submitTrainOrder: envelope<TrainBooking>({ ...verdictOnly, isDone: hasCode(0) }),
  submitChangeTrainOrder: envelope<TrainBooking>({ ...verdictOnly, isDone: hasCode(0) }),
  refundOrder: envelope<TrainRefund>({ ...verdictOnly, isDone: hasCode(200) }),
  getTrainOrderHistoryList: body<TrainOrderQuery, Page<TrainOrder>>([], { nothing: noRows }),
  findByTidForTrain: body<{ id: Id }, TrainRefundAmounts>({}, { nothing: null }),
  checkTicketRefund: envelope<{ id: Id; orderNum?: string }, TrainRefundCheck>({ nothing: null }),
  countTodayCancelTimes: body<{ cid: Id; userId: Id }, Counted<Id>>([]),
  countUsersWaitPayOrders: body<{ cid: Id; passengerList: { userId: Id }[] }, Counted<Record<string, Id>>>(
    [],
  ),
  cancelOrderForTmc: body<{ id: Id }, SupplierAnswer>([], { isDone: isDoneBySupplier }),
  payOrderForTmc: body<{ id: Id }, SupplierAnswer>([], { isDone: isDoneBySupplier }),
  countSupplierOriginalOrder: either<{ id: Id }, Id>(),
  getHistoryTrainOrderList: body<PastTrainOrderQuery, Page<TrainOrder>>([], { nothing: noRows }),
  findByTidForTrainArchive: body<{ id: Id; archiveYear: Id }, TrainRefundAmounts>({}, { nothing: null }),
  // Their codes say what was found.
  checkTrainCityBeforeSubmitOrder: body<TrainBooking, TrainConflicts>({}, { isDone: () => true }),
  checkTrainDateBeforeSubmitOrder: body<TrainTimeQuery, TrainConflicts>({}, { isDone: () => true }),

  getTrainUserByUserId: resultOf<{ userId: Id }, RailwayAccount>(railwayAccount, { nothing: null }),
  idVerification: envelope<TrainBooking>({ isDone: hasCode(200) }),
  saveTrainAccount: body<RailwayLogin, Counted<string>>([]),
  faceCheck: envelope<FaceCheck>({ isDone: hasOtherCodeThan(500) }),
  getHbOrderList: either<WaitQuery, Page<WaitOrder>>({ nothing: noRows }),
  getHbOrderDetail: either<{ hbOrderId: Id }, WaitOrder>(),
  getHbOrderSuccessRate: either<ChanceQuery, Chance[]>({ nothing: [] }),
  createHbOrder: envelope<NewWait, CreatedWait[]>({ isDone: hasCode(200) }),
  cancelHbOrder: envelope<{ orderNum: string }>({ isDone: hasCode(200) }),
  payHbOrder: envelope<{ orderNum: string }>({ isDone: hasCode(200) }),
  refundHbOrder: envelope<{ orderNum: string }>({ isDone: hasCode(200) }),
  updateHbOrderRealizeLimitTime: envelope<{ orderNum: string; realizeLimitTimeType: string }>({
    isDone: hasCode(200),
  }),
})

interface FoundTrains {
  trainList?: Train[]
}

/** Some platforms write code, name and price of a seat in capitals, as orders do: it gets both. */
function withSeats(found: FoundTrains): FoundTrains {
  for (const { trainSeatList } of found.trainList ?? []) {
    for (const seat of trainSeatList ?? []) {
      seat.code = seat.Code ??= seat.code
      seat.name = seat.Name ??= seat.name
      seat.price = seat.Price ??= seat.price
    }
  }
  return found
}

function railwayAccount(answer: unknown) {
  const account = parsed(answer, null)
  // There is none, or the platform says why it gives none.
  if (!account || (isEnvelope(account) && !('account' in account))) return succeeded(null)
  return succeeded({ trainuser: memberOf(account, 'account'), trainpassword: memberOf(account, 'pwd') })
}

/** The supplier's order comes with the verdict, as a record or as its JSON text. */
function isDoneBySupplier(answer: unknown) {
  const verdict = dataOf(answer)
  const order = typeof verdict?.data === 'string' ? valueOf(verdict.data) : verdict?.data
  return codeIs(verdict, 200) && order instanceof Object && !codeIs((order as { status?: unknown }).status, 1)
}
