import { globalData } from '@/global-data'
import { copied, parsed, succeeded } from '../answers'
import { answerOf, body, calls, resultOf } from '../calls'
import { codeIs, type ServiceResult } from '../result'

/** What happens to an order after it was booked, whatever it is for. */
export const orderService = {
  ...calls('/travel/', {
    queryOrderDetails: body({}, 'orderCreate/findOrder'),
    queryOrderRefundDetails: body({}, 'orderCreate/findOOrderbyRefundId'),
    callCancelOrder: answerOf<unknown, ServiceResult | null>(envelopeOrNothing, 'orderCreate/cancelBill'),
    cancelOrderBillPerson: answerOf<unknown, ServiceResult | null>(
      envelopeOrNothing,
      'orderCreate/cancelOrderBillPerson',
    ),
    checkIsAllowChangeOrRefund: body({}, 'orderCreate/changeRefundCheck'),
    getHotelOrderList: body({}, 'orderCreate/hotelorderlist'),
    getIsExistPicture: body({}, 'viruzoraz/getIsExsitPicture'),
    getOrderingCountByApplyId: body({}, 'orderCreate/getOrderingCountByApplyId'),
    dealEvaluateOrder: body({}, 'hotelEvaluate/getEvaluateByOrderNums'),
    uploadHotelEvaluatePic: body([], 'hotelEvaluate/uploadPic'),
    getHotelEvaluate: body({}, 'hotelEvaluate/getEvaluate'),
    addHotelEvaluate: body({}, 'hotelEvaluate/addEvaluate'),
    getPersonalOrderList: answerOf<unknown, ServiceResult | null>(
      envelopeOrNothing,
      'information/getTmcActivityOrderList',
    ),
    updateConsumeModelOrder: answerOf<unknown, ServiceResult | null>(
      envelopeOrNothing,
      'orderCreate/updateConsumeModelOrder',
    ),
    getScreenShot: answerOf<unknown, ServiceResult | null>(envelopeOrNothing, 'travelApply/getScreenShot'),
    findArchiveOrder: body({}, 'orderArchiveQuery/findOrder'),
    queryArchiveOrderRefundDetails: body({}, 'orderArchiveQuery/findOrderByRefundId'),
    countOtherSimilarOrder: answerOf<unknown, ServiceResult | null>(
      envelopeOrNothing,
      'orderCreate/countOtherSimilarOrder',
    ),
    cancelApproveTourismBill: answerOf<unknown, ServiceResult | null>(
      envelopeOrNothing,
      'orderCreate/cancelApproveTourismBill',
    ),
  }),

  /** Bills of the workflow engine are closed by the engine. */
  closeNoTicketOrExpireBill: (query: { billId: string | number }) =>
    globalData.qarnMicroName ? closing.byEngine(query) : closing.byPlatform(query),
}

const closing = calls('/travel/', {
  byPlatform: body({}, 'orderCreate/closeNoTicketOrExpireBill'),
  byEngine: resultOf(closedByEngine, 'api/qarn/closeNoTicketOrExpireBill'),
})

function envelopeOrNothing(answer: unknown): ServiceResult | null {
  return answer ? copied(parsed(answer)) : null
}

function closedByEngine(answer: unknown) {
  const { code, data, message } = copied(answer)
  const bill = parsed(data, null)
  return codeIs(code, 200) ? succeeded(bill) : { code: 500, data: bill, message }
}
