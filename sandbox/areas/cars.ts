import { asks, envelope, page, type Area } from '../area.ts'
import { models, rules, scenes, suppliersOf } from '../state/cars.ts'

/** Lists that a company keeps as parameters. */
const parameterLists: Record<string, string[]> = {
  TRAVEL_USE_CAR_TYPE: ['公务用车', '加班用车', '接送客户'],
}

/** What cars are taken for, and under which rules. */
export const cars: Area = {
  members: {
    '/travel/travelApply/getCarRequlationList': asks(['cid', 'paramName'], ({ cid }) =>
      envelope(
        rules.map((rule) => ({ ...rule, cid })),
        '200',
      ),
    ),
    '/travel/travelCarConfig/getTravelCarConfigList': asks(['cid'], () => page(scenes)),
    '/travel/car/getCarConfigByOptType': asks(['cid', 'optType'], ({ optType }) =>
      envelope(JSON.stringify({ data: optType === '1' ? models : scenes })),
    ),
    '/travel/car/getSourcesCar': asks(['cid'], ({ cid }) => envelope(suppliersOf(cid))),
    '/travel/travelmanagement/parameterslist': asks(['cid', 'paramName'], ({ paramName }) =>
      (parameterLists[paramName] ?? []).map((paramValue, at) => ({ id: String(at + 1), paramValue })),
    ),
    /** Groups of cities in which a night costs about the same. */
    '/travel/citymanage/loadCategory': asks(['cid', 'typeId'], () => [
      { categoryid: '1', categoryname: '一线城市' },
      { categoryid: '2', categoryname: '省会城市' },
    ]),
  },
}
