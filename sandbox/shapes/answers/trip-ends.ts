import { fields, page, perhapsEnvelope, resultEnvelope, sometimes, type Answers } from './notation.ts'
import { costLine, receiver, tripCard } from './records/trip-costs.ts'

const applyUserList = { ...fields('userId userCnName mobilePhone'), orderList: costLine }

/** The end of a trip: people confirm that it is over, then what was paid on the way. */
export const tripEnds: Answers = {
  '/travel/travelApply/getTravelApplyList': page({
    ...fields('id userId state reason isChangeReason startCity endCity startDate endDate totalDate'),
    ...sometimes('changeReason'),
    travelApplyUsers: fields('userCnName'),
  }),
  '/travel/travelApply/confirmedDetail': perhapsEnvelope(
    resultEnvelope({
      applyInfo: { ...tripCard, applyUserList, agentUserList: receiver },
      applyConfirm: fields('startTime endTime isCar isTrafficCar isWorkMeal'),
    }),
  ),
  '/travel/travelApply/confirmTravelApply': resultEnvelope('value'),
  '/travel/orderCreate/getOrderingCountByApplyId': 'value',

  '/travel/travelApply/getAdditionalApplyPage': perhapsEnvelope(
    resultEnvelope(
      page({
        ...fields(`
        applyId travelApplyNum applyReason travelTypeName startTime endTime totalAmount orderTotalCount ywId bzwc
        pushErrorMsg`),
        applyUserList: { ...fields('userCnName selfPayAmount'), orderList: sometimes('ywBillId') },
      }),
    ),
  ),
  '/travel/travelApply/confirmedAdditionalDetail': perhapsEnvelope(
    resultEnvelope({
      ...tripCard,
      orderTotalCount: 'value',
      applyUserList,
    }),
  ),
  '/travel/travelApply/confirmAdditionalApply': fields('code msg'),
}
