import type { CarRule } from '@/api/records/car'
import { codeIs } from '@/api/result'
import type { Refusal } from '@/components/form/checks'
import { hoursOfRule } from '@/components/use-car-requlation/rule-facts'
import { format, getLan, textsOf } from '@/locales'
import { isTimeInRange } from '@/utils/common'
import { addDay, minuteOfDay } from '@/utils/DateUtil'

/** What a company's rules say about a ride: where it may lead, and at what time of the day. */

const DAY = 24 * 60

/** From when to when, "08:00-18:30". What ends no later than it begins ends on the next day. */
export type Hours = string

export const endsNextDay = (hours: Hours): boolean => {
  const [start = '', end = ''] = hours.split('-')
  return minuteOfDay(end) <= minuteOfDay(start)
}

export function hoursText(hours: Hours): string {
  const [start = '', end = ''] = hours.split('-')
  if (!start || !end) return ''
  return `${start} - ${endsNextDay(hours) ? getLan('carApply.nextDay') : ''}${end}`
}

/** Empty where a rule leaves the time open. */
export const hoursOf = (rule: CarRule): Hours => hoursOfRule(rule)?.join('-') ?? ''

const minutesOf = (hours: Hours): [number, number] => {
  const [start = '', end = ''] = hours.split('-')
  return [minuteOfDay(start), minuteOfDay(end) + (endsNextDay(hours) ? DAY : 0)]
}

/** A window that crosses midnight begins in the evening: a ride after midnight alone belongs to the day before. */
function isWithin(hours: Hours, window: Hours): boolean {
  const [from, to] = minutesOf(window)
  const [start, end] = minutesOf(hours)
  return start >= from && end <= to
}

const forbidsCrossing = ({ allowedCity }: CarRule): boolean => codeIs(allowedCity, 1)

interface Ride {
  startCity: string
  endCity: string
  hours: Hours
}

/** Why a ride can't take place under this rule. */
export function brokenCarRule({ startCity, endCity, hours }: Ride, rule: CarRule): Refusal | undefined {
  const text = textsOf('carApply.tipsMessage')
  const cities = rule.dailyCitys ?? []
  const isOpen = (city: string) => !cities.length || cities.includes(city)
  const elsewhere = format(text('dailyCityTip'), [cities.join('、')])
  const window = hoursOf(rule)
  if (!isOpen(startCity)) return { text: elsewhere, field: 'startCity' }
  if (forbidsCrossing(rule) && endCity !== startCity)
    return { text: format(text('allowedCityTip'), [rule.name ?? '']), field: 'endCity' }
  if (!isOpen(endCity)) return { text: elsewhere, field: 'endCity' }
  if (window && !isWithin(hours, window))
    return { text: format(text('useCarTimeTips'), [hoursText(window)]), field: 'hours' }
  return undefined
}

/** Between these times of the day a company asks for no approval. */
export interface Exemption {
  hasExemption: boolean
  exemptFrom: string
  exemptTo: string
}

/** A night is over the next morning, also when it is the only one. */
export function isExempt(
  { startDate, endDate, hours }: { startDate: string; endDate: string; hours: Hours },
  { hasExemption, exemptFrom, exemptTo }: Exemption,
): boolean {
  if (!exemptFrom || !exemptTo) return false
  const [start, end] = hours.split('-')
  const lastDay = startDate === endDate && endsNextDay(hours) ? addDay(endDate, 1) : endDate
  return isTimeInRange(`${startDate} ${start}`, `${lastDay} ${end}`, exemptFrom, exemptTo, hasExemption)
}
