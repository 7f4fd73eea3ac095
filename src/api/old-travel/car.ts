import { memberOf, parsed, succeeded } from '../answers'
import { answer, body, calls, either, noRows, plainAnswer, resultOf } from '../calls'
import type {
  CarApply,
  CarBooking,
  CarOrder,
  CarOrderQuery,
  CarRule,
  CarScene,
  CarUse,
  RidesOfApplication,
} from '../records/car'
import type { CarModel, CarSource } from '../records/choices'
import type { Id, InCompany, Page } from '../records/common'
import { textOf } from '../refusal'
import { codeIs } from '../result'
import { hasNewId, hasOtherCodeThan, inData } from '../verdicts'

type CarQuery = InCompany & { paramName: string }

const CONFIGURATION = 'car/getCarConfigByOptType'

/** Company cars: suppliers, rides, and the applications for them. */
export const carService = calls('/travel/', {
  getTravelCarConfigList: body<InCompany, Page<CarScene>>([], {
    path: 'travelCarConfig/getTravelCarConfigList',
    nothing: noRows,
  }),
  bookCar: body<CarBooking, { data?: string }>(
    {},
    { path: 'car/bookCar', isDone: inData(hasOtherCodeThan(500)) },
  ),
  createApplyNew: body(
    {},
    {
      path: 'travelApply/openapi/createApplyNew',
      // Suppliers that have nothing to say have heard of it.
      isDone: ({ data }) => !textOf(data) || hasOtherCodeThan(500)(data),
    },
  ),
  getSourcesCar: resultOf<InCompany, CarSource[]>(suppliers, { path: 'car/getSourcesCar', nothing: [] }),
  getCarOrderList: body<CarOrderQuery, Page<CarOrder>>([], { path: 'car/carList', nothing: noRows }),
  getCarApplyList: body({}, 'travelApply/getTravelApplyListWithParam'),
  getUseCarType: body<CarQuery, CarUse[]>({}, { path: 'travelmanagement/parameterslist', nothing: [] }),
  getUseCarRequlation: body<CarQuery, CarRule[]>(
    {},
    { path: 'travelApply/getCarRequlationList', gives: rulesIn, nothing: [] },
  ),
  getUseCarSceneList: answer(undefined, { path: CONFIGURATION, sends: configuration(2) }),
  getCarModelSelection: either<InCompany, CarModel[]>({
    path: CONFIGURATION,
    sends: configuration(1),
    gives: listIn,
    nothing: [],
  }),
  submitBill: body<CarApply, { id?: Id }>({}, { path: 'travelApply/submitBill', isDone: hasNewId }),
  getCarOrderDetails: body<{ orderNum: string }, { data?: CarOrder }>({}, 'car/orderInfo'),
  goSouOrderInfo: body<{ orderNum: string }, { data?: { url?: string } }>(
    {},
    { path: 'car/goSouOrderInfo', nothing: null },
  ),
  judgeEvectionCarApply: resultOf<CarApply>(messageOnly, {
    path: 'travelApply/judgeEvectionCarApply',
    // Its code says that the platform has judged, and not how.
    isDone: ({ message }) => message === '',
  }),
  getCarUsedTripCountByApplyId: plainAnswer<RidesOfApplication, unknown>('car/getCarUsedTripCountByApplyId'),
  getCarOrderByApplyId: body<RidesOfApplication, CarOrder[]>([], {
    path: 'car/getCarOrderByApplyId',
    gives: listIn,
    nothing: [],
  }),
})

/** Lists about cars arrive bare, in a record or two, or as the JSON text of one. */
function listIn<Row>(given: unknown): Row[] {
  if (Array.isArray(given)) return given as Row[]
  if (typeof given === 'string') {
    try {
      return listIn(parsed(given))
    } catch {
      return []
    }
  }
  return given && typeof given === 'object' && 'data' in given ? listIn(given.data) : []
}

/** Some companies keep the names and the cities of their rules in other fields. */
type SentRule = Omit<CarRule, 'dailyCitys'> & {
  vehicleType?: string
  vehiclePolicyCode?: Id
  /** Joined by commas. */
  dailyCity?: string
  /** Where a rule is open to all cities, the list may be an empty text. */
  dailyCitys?: string[] | ''
}

function rulesIn(given: unknown): CarRule[] {
  return listIn<SentRule>(given).map((rule) => {
    const name = rule.name ?? rule.vehicleType
    return {
      ...rule,
      id: rule.id ?? name,
      name,
      dailyCitys: rule.dailyCity ? rule.dailyCity.split(',') : rule.dailyCitys || [],
      requlationId: rule.vehiclePolicyCode ?? rule.requlationId,
    }
  })
}

/** A refusal is handed on whole, so that its reason can be shown. */
function suppliers(answer: unknown) {
  const given = parsed(answer, {}) ?? {}
  return succeeded(answer === '' || codeIs(given, 500) ? given : memberOf(given, 'data'))
}

function configuration(optType: number) {
  return (query: object = {}) => JSON.stringify(Object.assign(query, { optType }))
}

function messageOnly(answer: unknown) {
  return { ...succeeded(null), message: memberOf(parsed(answer, []), 'message') as string | null }
}
