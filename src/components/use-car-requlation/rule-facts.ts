import type { CarRule } from '@/api/records/car'
import { getLan, textsOf } from '@/locales'
import { formatDate, momentText } from '@/utils/date-format'

const text = textsOf('carApply.carRequlationInfo')

const isSet = (value: unknown): boolean => value !== undefined && value !== null && value !== ''

/** Milliseconds, also in the platform's own form: /Date(1700000000000+0800)/ */
const INSTANT = /^(?:\/Date\()?(-?\d+)(?:[+-]\d{4})?(?:\)\/)?$/

function timeOfDay(value: string | number): string {
  const instant = INSTANT.exec(String(value))?.[1]
  // The day means nothing, and the hour is one of the platform's clock.
  return instant ? momentText(Number(instant)).slice(11, 16) : formatDate(value, 'HH:mm')
}

/** From when to when people may ride; undefined where a rule leaves the time open. 0 is an instant, too: 08:00. */
export const hoursOfRule = ({
  availableStartTime: start,
  availableEndTime: end,
}: CarRule): [from: string, to: string] | undefined =>
  isSet(start) && isSet(end) ? [timeOfDay(start!), timeOfDay(end!)] : undefined

function windowOf(rule: CarRule): string {
  const hours = hoursOfRule(rule)
  if (!hours) return ''
  const [from, to] = hours
  const { availableDateType } = rule
  const kinds = getLan<string[]>('carApply.carRequlationInfo.dateText', [])
  const days = Number(availableDateType) > 0 ? kinds[Number(availableDateType)] : ''
  return `${days ?? ''}${from}-${from > to ? getLan('carApply.nextDay') : ''}${to}`
}

/** What a rule says, without what it leaves open. */
export function factsOf(rule: CarRule): { label: string; value: string }[] {
  const { vehiclePolicyName, dailyCitys = [], allowedCity, location, dailyUseLimit } = rule
  const crossings = getLan<string[]>('carApply.carRequlationInfo.allowedCityList', [])
  return [
    { label: text('vehiclePolicyNameText'), value: vehiclePolicyName },
    { label: text('timeText'), value: windowOf(rule) },
    { label: text('dailyCityText'), value: dailyCitys.join(',') },
    { label: text('allowedCityText'), value: isSet(allowedCity) ? crossings[Number(allowedCity)] : '' },
    { label: text('locationText'), value: location },
    { label: text('dailyUseLimitText'), value: dailyUseLimit },
  ].flatMap(({ label, value }) => (isSet(value) ? { label, value: String(value) } : []))
}
