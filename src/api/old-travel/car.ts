import { memberOf, parsed, succeeded } from '../answers'
import { answer, body, calls, plainAnswer, resultOf } from '../calls'
import type {
  CarApply,
  CarBooking,
  CarOrder,
  CarOrderQuery,
  CarScene,
  CarUse,
  RidesOfApplication,
} from '../records/car'
import type { CarModels, CarSource } from '../records/choices'
import type { Id, InCompany, Page } from '../records/common'
import { codeIs } from '../result'
import { hasNewId, hasOtherCodeThan, inData } from '../verdicts'

type CarQuery = InCompany & { paramName: string }

const CONFIGURATION = 'car/getCarConfigByOptType'

/** Company cars: suppliers, rides, and the applications for them. */
export const carService = calls('/travel/', {
  getTravelCarConfigList: body<InCompany, Page<CarScene>>([], 'travelCarConfig/getTravelCarConfigList'),
  bookCar: body<CarBooking, { data?: string }>(
    {},
    { path: 'car/bookCar', isDone: inData(hasOtherCodeThan(500)) },
  ),
  createApplyNew: body(
    {},
    {
      path: 'travelApply/openapi/createApplyNew',
      isDone: inData(hasOtherCodeThan(500)),
    },
  ),
  getSourcesCar: resultOf<InCompany, CarSource[]>(suppliers, 'car/getSourcesCar'),
  getCarOrderList: body<CarOrderQuery, Page<CarOrder>>([], 'car/carList'),
  getCarApplyList: body({}, 'travelApply/getTravelApplyListWithParam'),
  getUseCarType: body<CarQuery, CarUse[]>({}, 'travelmanagement/parameterslist'),
  getUseCarRequlation: body<CarQuery>({}, 'travelApply/getCarRequlationList'),
  getUseCarSceneList: answer(undefined, { path: CONFIGURATION, sends: configuration(2) }),
  getCarModelSelection: answer<InCompany, { data?: CarModels | string }>(undefined, {
    path: CONFIGURATION,
    sends: configuration(1),
  }),
  submitBill: body<CarApply, { id?: Id }>({}, { path: 'travelApply/submitBill', isDone: hasNewId }),
  getCarOrderDetails: body<{ orderNum: string }, { data?: CarOrder }>({}, 'car/orderInfo'),
  goSouOrderInfo: body<{ orderNum: string }, { data?: { url?: string } }>({}, 'car/goSouOrderInfo'),
  judgeEvectionCarApply: resultOf<CarApply>(messageOnly, 'travelApply/judgeEvectionCarApply'),
  getCarUsedTripCountByApplyId: plainAnswer<RidesOfApplication, unknown>('car/getCarUsedTripCountByApplyId'),
  getCarOrderByApplyId: answer<RidesOfApplication, unknown>([], 'car/getCarOrderByApplyId'),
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
