import { now } from '@/platform/clock'
import { isValidDate, readDate } from '@/utils/date-format'

/** A day of birth lies behind us; what expires does so in the years to come, or never. */
export type DateKind = 'birth' | 'expiry'

/** The three wheels: their rows, and which row of each is chosen. */
interface DateWheels {
  years: string[]
  months: string[]
  days: string[]
  date: [year: number, month: number, day: number]
}

const FIRST_BIRTH = 1900
const EXPIRY_YEARS = 20

/** `always` is the text for what never expires. */
export function openWheels(kind: DateKind, given: string, always: string): DateWheels {
  const today = now()
  const first = kind === 'birth' ? FIRST_BIRTH : today.getFullYear()
  const last = kind === 'birth' ? today.getFullYear() : first + EXPIRY_YEARS - 1
  const years = [...numbers(first, last), ...(kind === 'expiry' ? [always] : [])]
  if (kind === 'expiry' && given === always) return turn(years, years.length - 1)

  const date = readDate(given)
  const isPast = date < today
  const isInReach = isValidDate(date) && isPast === (kind === 'birth') && years.includes(yearOf(date))
  const start = isInReach ? date : today
  return turn(years, years.indexOf(yearOf(start)), start.getMonth(), start.getDate() - 1)
}

export function moveWheel({ years, date }: DateWheels, wheel: number, row: number): DateWheels {
  const [year = 0, month, day] = date.map((before, index) => (index === wheel ? row : before))
  return turn(years, year, month, day)
}

/** Year, month and day without leading zeros, or the text for "never". */
export const chosenDate = ({ years, months, days, date: [year, month, day] }: DateWheels): string =>
  [years[year], months[month], days[day]].filter(Boolean).join('-')

/** A day that the month lacks becomes its last one. */
function turn(years: string[], year: number, month = 0, day = 0): DateWheels {
  const chosenYear = Number(years[year])
  if (!chosenYear) return { years, months: [], days: [], date: [year, 0, 0] }
  const days = numbers(1, new Date(chosenYear, month + 1, 0).getDate())
  return { years, months: numbers(1, 12), days, date: [year, month, Math.min(day, days.length - 1)] }
}

const yearOf = (date: Date): string => String(date.getFullYear())
const numbers = (from: number, to: number): string[] =>
  Array.from({ length: to - from + 1 }, (_, index) => String(from + index))
