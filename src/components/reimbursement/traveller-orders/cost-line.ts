import type { PushTraveller, TripCost } from '@/api/records/push'
import { getLan, textsOf } from '@/locales'
import { orderType, orderTypeId } from '@/utils/common/codes'
import { looseEqual } from '@/utils/commonUtil'
import { formatDate } from '@/utils/date-format'
import { dayText, periodText } from '@/utils/day-text'
import { wayText } from '@/utils/way-text'

export interface CostLine {
  icon?: string
  title: string
  date: string
  /** What has become of the booking. */
  mark?: { text: string; badge: string }
}

const { flight, hotel, account, train, useCar } = orderTypeId

/** Of a ride only its start may be known. */
const way = ({ startCity, endCity }: TripCost): string => wayText(startCity, endCity)
const departure = ({ startDate, takeOffTime }: TripCost): string =>
  `${dayText(startDate)} ${takeOffTime ?? ''}`.trim()
const period = ({ startDate, endDate }: TripCost): string =>
  endDate && endDate !== startDate ? periodText(startDate, endDate) : dayText(startDate)
/** A ride is known by its minute, which stands in its date, or beside a day; some platforms word that as its midnight. */
const moment = (cost: TripCost): string => {
  const { startDate } = cost
  const isDay = !startDate || formatDate(startDate, 'HH:mm') === '00:00'
  return isDay ? departure(cost) : formatDate(startDate, getLan('pushOrder.formateTime'))
}

const kinds: Record<
  number,
  [icon: string, title: (cost: TripCost) => string, date: (cost: TripCost) => string]
> = {
  [flight]: ['icon--mask-icon-feijipiao icon-color-flight', way, departure],
  [hotel]: ['icon--mask-icon-jiudiandan icon-color-hotel', ({ hotelName = '' }) => hotelName, period],
  [account]: ['icon--mask-icon-buluwenti24 icon-color-subsidy', ({ costType = '' }) => costType, period],
  [train]: ['icon--mask-icon-huochepiao icon-color-train', way, departure],
  [useCar]: ['icon--mask-icon-yongchewenti24 icon-color-subsidy-blue', way, moment],
}

export const isSupplement = ({ typeId }: TripCost): boolean => looseEqual(typeId, account)

export type HalfOfCosts = 'bookings' | 'supplements'

/** What a trip has cost for one traveller. */
export const costsFor = ({ orderList = [] }: PushTraveller, only?: HalfOfCosts): TripCost[] =>
  orderList.filter((cost) => !only || isSupplement(cost) === (only === 'supplements'))

/** Of a large party only some may have cost anything. */
export const withCosts = (travellers: readonly PushTraveller[] = [], only?: HalfOfCosts): PushTraveller[] =>
  travellers.filter((traveller) => costsFor(traveller, only).length)

/** How every page of the way to the money shows what a trip has cost. Other kinds have an amount only. */
export function costLine(cost: TripCost): CostLine {
  const [icon, title, date] = kinds[Number(cost.typeId)] ?? [undefined, () => '', () => '']
  const text = textsOf('pushOrder')
  const marks: Record<string, CostLine['mark']> = {
    [orderType.G]: { text: text('changeText'), badge: 'badge-c1' },
    [orderType.T]: { text: text('refundText'), badge: 'badge-c3' },
  }
  return { icon, title: title(cost), date: date(cost), mark: marks[String(cost.orderType)] }
}
