import { memberOf, parsed, succeeded } from '../answers'
import { answer, body, calls, plainAnswer, resultOf } from '../calls'
import type { CarScene, CarUse } from '../records/car'
import type { CarModels, CarSource } from '../records/choices'
import type { InCompany, Page } from '../records/common'
import { codeIs } from '../result'
import { hasNewId, hasOtherCodeThan, inData } from '../verdicts'

type CarQuery = InCompany & { paramName: string }

const CONFIGURATION = 'car/getCarConfigByOptType'

/** Company cars: suppliers, rides, and the applications for them. */
export const carService = calls('/travel/', {
  getTravelCarConfigList: body<InCompany, Page<CarScene>>([], 'travelCarConfig/getTravelCarConfigList'),
  bookCar: body({}, { path: 'car/bookCar', isDone: inData(hasOtherCodeThan(500)) }),
  createApplyNew: body(
    {},
    {
      path: 'travelApply/openapi/createApplyNew',
      isDone: inData(hasOtherCodeThan(500)),
    },
  ),
  getSourcesCar: resultOf<InCompany, CarSource[]>(suppliers, 'car/getSourcesCar'),
  getCarOrderList: body([], 'car/carList'),
  getCarApplyList: body({}, 'travelApply/getTravelApplyListWithParam'),
  getUseCarType: body<CarQuery, CarUse[]>({}, 'travelmanagement/parameterslist'),
  getUseCarRequlation: body<CarQuery>({}, 'travelApply/getCarRequlationList'),
  getUseCarSceneList: answer(undefined, { path: CONFIGURATION, sends: configuration(2) }),
  getCarModelSelection: answer<InCompany, { data?: CarModels | string }>(undefined, {
    path: CONFIGURATION,
    sends: configuration(1),
  }),
  submitBill: body({}, { path: 'travelApply/submitBill', isDone: hasNewId }),
  getCarOrderDetails: body({}, 'car/orderInfo'),
  goSouOrderInfo: body({}, 'car/goSouOrderInfo'),
  judgeEvectionCarApply: resultOf(messageOnly, 'travelApply/judgeEvectionCarApply'),
  getCarUsedTripCountByApplyId: plainAnswer('car/getCarUsedTripCountByApplyId'),
  getCarOrderByApplyId: answer([], 'car/getCarOrderByApplyId'),
})

/** A refusal is handed on whole, so that its reason can be shown. */
function suppliers(answer: unknown) {
  const given = parsed(answer, {})
  return succeeded(answer === '' || codeIs(given, 500) ? given : memberOf(given, 'data'))
}

function configuration(optType: number) {
  return (query: object = {}) => JSON.stringify(Object.assign(query, { optType }))
}

function messageOnly(answer: unknown) {
  return { ...succeeded(null), message: memberOf(parsed(answer, []), 'message') as string | null }
}
