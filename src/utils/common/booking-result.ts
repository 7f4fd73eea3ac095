import { sysConfigTravel } from '@env/index'
import { format, getLan } from '@/locales'
import { isNullOrUndefined, isOn } from '../commonUtil'

/** What a person reads after booking something that has to be approved first. */
export interface BookedPassenger {
  userCnName: string
  /** Over the travel standard. */
  isOver?: boolean | number | string
}

/** `differentCity` is 2 when the order's city is not the application's. */
export function initResourceApprovalTip(
  reason: string | undefined,
  differentCity: number | string,
  passengers?: BookedPassenger[] | null,
  occupiesSeat = false,
): string {
  if (!reason) return differentCityTip(differentCity) ?? getLan('orderResult.pelTips')
  return overStandardTip(passengers, occupiesSeat ? 'TrainOccupySeatTip' : 'Tip')
}

/**
 * `overPercentages` is the JSON text of a record: by how much each traveller's flight is over the fare of the train.
 * `isComparedWithTrain` is the text "true" when the two were compared.
 */
export function initResourceApprovalTipFlight(
  reason: string | undefined,
  differentCity: number | string,
  passengers?: BookedPassenger[] | null,
  overPercentages?: string,
  isComparedWithTrain?: boolean,
): string {
  if (!reason) return differentCityTip(differentCity) ?? getLan('flight_book_result.bookedSuccessTips')
  if (!isComparedWithTrain) return overStandardTip(passengers, 'Tip')

  const count = passengers?.length ?? 0
  const over = readPercentages(overPercentages)
  const names = Object.keys(over)
  const first = String(over[names[0] ?? ''] ?? '')
  if (!first.includes('%')) {
    const tip = `${count}${getLan('flight_book_result.lastSubApprovalTips')}`
    return differentCityTip(differentCity) ?? tip
  }
  if (!sysConfigTravel.explainsOverStandard) return getLan('orderResult.pelTips')
  const percentage = first.replace(/[^\d.]/g, '')
  if (count <= 1) return format(getLan('orderResult.isSingleOverTip'), [percentage])
  if (count === names.length) return format(getLan('orderResult.isAllOverTip'), [percentage])
  return format(getLan('orderResult.isPartOverTip'), [names.join('、'), percentage])
}

/** The order stands, whatever the platform wrote about it. */
function readPercentages(text = ''): Record<string, string> {
  try {
    return JSON.parse(text) ?? {}
  } catch {
    return {}
  }
}

const differentCityTip = (differentCity: number | string): string | undefined =>
  Number(differentCity) === 2 ? getLan('orderResult.diffCityTip') : undefined

/** Where nothing about the order itself has to be approved: the company has all of them looked at, or all emergencies. */
export const reviewTip = (occupiesSeat = false): string =>
  occupiesSeat
    ? '您所创建的订单经对应领导审批后将自动为您占座，占座成功后请及时确认出票。'
    : '您所创建的订单经对应领导审批后将自动下单，烦请等待。'

const isWithinStandard = ({ isOver }: BookedPassenger): boolean => !isNullOrUndefined(isOver) && !isOn(isOver)

function overStandardTip(
  passengers: BookedPassenger[] | null | undefined,
  ending: 'Tip' | 'TrainOccupySeatTip',
): string {
  if (!sysConfigTravel.explainsOverStandard) return getLan('orderResult.pelTips')
  const all = passengers ?? []
  if (all.length && all.every(isWithinStandard)) return reviewTip(ending === 'TrainOccupySeatTip')
  const over = all.filter(({ isOver }) => isOn(isOver))
  if (all.length <= 1 || over.length === 0) return getLan(`orderResult.singleOver${ending}`)
  if (over.length === all.length) return getLan(`orderResult.allOver${ending}`)
  return format(getLan(`orderResult.partOver${ending}`), [
    over.map(({ userCnName }) => userCnName).join('、'),
  ])
}
