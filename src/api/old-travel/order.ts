import { globalData } from '@/global-data'
import { copied, parsed, succeeded } from '../answers'
import { answerOf, body, calls, either, noRows, resultOf } from '../calls'
import { codeIs, type ServiceResult } from '../result'
import type { Id, Page } from '../records/common'
import type {
  HotelOrder,
  HotelOrderPageQuery,
  HotelReview,
  ReviewState,
  StoredHotelReview,
} from '../records/hotel-order'
import { isSet, textOf } from '../refusal'
import { hasCode, inData } from '../verdicts'

/** {code, data, message}, or null for an empty answer, by which some calls report success. */
const envelopeOrNull = (path: string, isDone?: (answer: ServiceResult | null) => boolean) =>
  answerOf<unknown, ServiceResult | null>((answer) => (answer ? copied(parsed(answer)) : null), {
    path,
    isDone,
  })

/** What happens to an order after it was booked, whatever it is for. */
export const orderService = {
  ...calls('/travel/', {
    queryOrderDetails: body({}, 'orderCreate/findOrder'),
    queryOrderRefundDetails: body({}, { path: 'orderCreate/findOOrderbyRefundId', nothing: null }),
    callCancelOrder: envelopeOrNull('orderCreate/cancelBill', isCancelled),
    cancelOrderBillPerson: envelopeOrNull('orderCreate/cancelOrderBillPerson', isCancelled),
    checkIsAllowChangeOrRefund: body(
      {},
      { path: 'orderCreate/changeRefundCheck', isDone: inData(hasCode(200)) },
    ),
    getHotelOrderList: body<HotelOrderPageQuery, Page<HotelOrder>>(
      {},
      { path: 'orderCreate/hotelorderlist', nothing: noRows },
    ),
    getIsExistPicture: body({}, 'viruzoraz/getIsExsitPicture'),
    /** How many orders of an application are still on their way. */
    getOrderingCountByApplyId: body<{ cid: Id; applyId: Id }, number>(
      {},
      { path: 'orderCreate/getOrderingCountByApplyId', nothing: 0 },
    ),
    dealEvaluateOrder: body<{ orderNums: string[] }, { data?: ReviewState[] }>(
      {},
      { path: 'hotelEvaluate/getEvaluateByOrderNums', nothing: {} },
    ),
    /** Its message is the picture's address. */
    uploadHotelEvaluatePic: body<{ imageData: string; sort: number }, { data?: { message?: string } }>([], {
      path: 'hotelEvaluate/uploadPic',
      isDone: ({ data }) => isSet(data?.data?.message),
    }),
    getHotelEvaluate: body<{ orderNum: string }, { data?: StoredHotelReview }>(
      {},
      { path: 'hotelEvaluate/getEvaluate', nothing: {} },
    ),
    /** Only a refusal has something to say. */
    addHotelEvaluate: body<HotelReview, { message?: string }>(
      {},
      { path: 'hotelEvaluate/addEvaluate', isDone: ({ data }) => !textOf(data) },
    ),
    getPersonalOrderList: either<unknown, Page<unknown>>({
      path: 'information/getTmcActivityOrderList',
      nothing: noRows,
    }),
    updateConsumeModelOrder: envelopeOrNull('orderCreate/updateConsumeModelOrder', (answer) =>
      codeIs(answer, 200),
    ),
    getScreenShot: envelopeOrNull('travelApply/getScreenShot'),
    findArchiveOrder: body({}, 'orderArchiveQuery/findOrder'),
    queryArchiveOrderRefundDetails: body(
      {},
      { path: 'orderArchiveQuery/findOrderByRefundId', nothing: null },
    ),
    countOtherSimilarOrder: either({ path: 'orderCreate/countOtherSimilarOrder', nothing: null }),
    cancelApproveTourismBill: envelopeOrNull('orderCreate/cancelApproveTourismBill', isCancelled),
  }),

  /** Bills of the workflow engine are closed by the engine. */
  closeNoTicketOrExpireBill: (query: { billId: string | number }) =>
    globalData.qarnMicroName ? closing.byEngine(query) : closing.byPlatform(query),
}

const closing = calls('/travel/', {
  byPlatform: body({}, 'orderCreate/closeNoTicketOrExpireBill'),
  byEngine: resultOf(closedByEngine, 'api/qarn/closeNoTicketOrExpireBill'),
})

function closedByEngine(answer: unknown) {
  const { code, data, message } = copied(answer)
  const bill = parsed(data, null)
  return codeIs(code, 200) ? succeeded(bill) : { code: 500, data: bill, message }
}

function isCancelled(answer: ServiceResult | null): boolean {
  return !answer || (!textOf(answer) && (!isSet(answer.code) || codeIs(answer, 0, 200)))
}
