export interface GridDay {
  /** Year, month and day joined by "-", without leading zeros. */
  value: string
  text: number | ''
}

export interface WholeGridDay extends GridDay {
  isCurrentMonth: boolean
}

export interface MonthGrid {
  yearValue: number
  monthValue: number
  maxDayValue: number
  /** Weekday of the first, 0 for Sunday. */
  weekIndex: number
  dayRowList: GridDay[][]
}

export const isLeap = (year: number): 0 | 1 =>
  (year % 4 === 0 && year % 100 !== 0) || year % 400 === 0 ? 1 : 0

/** Months run from 1 to 12; any other has no days. */
export function getMonthDays(year: number, month: number): number {
  return [31, 28 + isLeap(year), 31, 30, 31, 30, 31, 31, 30, 31, 30, 31][month - 1] ?? 0
}

/** The weeks of a month, Sunday first; what lies outside the month is blank. */
export function getCalendarInfo(year: number, month: number): MonthGrid {
  const weekIndex = new Date(year, month - 1, 1).getDay()
  const maxDayValue = getMonthDays(year, month)
  const rows = Math.ceil((weekIndex + maxDayValue) / 7)
  const dayRowList = weeks(rows, (cell): GridDay => {
    const day = cell - weekIndex + 1
    const isInside = day >= 1 && day <= maxDayValue
    return isInside ? { value: `${year}-${month}-${day}`, text: day } : { value: '', text: '' }
  })
  return { yearValue: year, monthValue: month, maxDayValue, weekIndex, dayRowList }
}

/** So many weeks from the one that holds the first, filled up with days of the neighbouring months. */
export function getWholeCanlendarInfo(year: number, month: number, weekCount: number): WholeGridDay[][] {
  const weekIndex = new Date(year, month - 1, 1).getDay()
  return weeks(weekCount, (cell) => {
    const date = new Date(year, month - 1, cell - weekIndex + 1)
    return {
      value: `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}`,
      text: date.getDate(),
      isCurrentMonth: date.getMonth() === month - 1,
    }
  })
}

const weeks = <Day>(count: number, dayOf: (cell: number) => Day): Day[][] =>
  Array.from({ length: count }, (_, row) => Array.from({ length: 7 }, (_, column) => dayOf(row * 7 + column)))
