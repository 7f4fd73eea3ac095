import type { CarRule } from '@/api/records/car'
import { getLan, textsOf } from '@/locales'
import { formatDate, readDate } from '@/utils/date-format'

const text = textsOf('carApply.carRequlationInfo')

const isSet = (value: unknown): boolean => value !== undefined && value !== null && value !== ''

/** Milliseconds, also in the platform's own form: /Date(1700000000000+0800)/ */
export function timeOfDay(value: string | number): string {
  const instant = /-?\d{5,}/.exec(String(value))?.[0]
  return formatDate(instant ? new Date(Number(instant)) : readDate(value), 'HH:mm')
}

function windowOf({ availableDateType, availableStartTime, availableEndTime }: CarRule): string {
  if (!availableStartTime || !availableEndTime) return ''
  const [from, to] = [timeOfDay(availableStartTime), timeOfDay(availableEndTime)]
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
