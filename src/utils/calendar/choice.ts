import { formatDate, readDate } from '../date-format'
import { addDays, addMonths, endOfMonth, startOfMonth } from './dates'

/** Days are texts "yyyy-MM-dd" here, which compare like the days they name. */
export interface Choice {
  start: string
  end: string
  /** The calendar's own guess of a likely start: shown, but not yet anybody's choice. */
  isGuess?: boolean
  /** Where to look for a day, while none is chosen. */
  near?: string
}

/** What a calendar offers: the months it lists, and the first and the last day that can be tapped. */
export interface Span {
  firstMonth: Date
  lastMonth: Date
  first: string
  last: string
  /** Shanghai's, where it isn't named. */
  today?: string
}

export interface SpanProps {
  startMonth?: string
  endMonth?: string
  startDate?: string
  endDate?: string
}

const MONTHS_AHEAD = 5

/**
 * Months that the host leaves open stretch over the days it gives: on the first of a month a hotel still books the
 * night before.
 */
export function readSpan({ startMonth, endMonth, startDate, endDate }: SpanProps, now: Date): Span {
  const first = startDate ? readDate(startDate) : addDays(now, 0)
  const last = endDate ? readDate(endDate) : addMonths(now, MONTHS_AHEAD)
  return {
    firstMonth: startMonth === undefined ? startOfMonth(first < now ? first : now) : readMonth(startMonth),
    lastMonth:
      endMonth === undefined
        ? new Date(Math.max(+startOfMonth(last), +startOfMonth(now, MONTHS_AHEAD)))
        : readMonth(endMonth),
    first: formatDate(first),
    last: formatDate(last),
    today: formatDate(now),
  }
}

const readMonth = (text: string): Date => readDate(`${text}-1`)

export type SpanFault = 'isEndMonthLegal' | 'isStartDateLegal' | 'isEndDateLegal'

export function faultsOf({ firstMonth, lastMonth, first, last }: Span): SpanFault[] {
  const end = endOfMonth(lastMonth)
  const rules: [SpanFault, boolean][] = [
    ['isEndMonthLegal', lastMonth > firstMonth],
    ['isStartDateLegal', readDate(first) >= firstMonth && readDate(first) <= end],
    ['isEndDateLegal', readDate(last) <= end],
  ]
  return rules.filter(([, isMet]) => !isMet).map(([fault]) => fault)
}

/**
 * Where a calendar opens: at the day that the page holds, or near it where that isn't offered, as for a trip next year. A
 * day that is over, as a page holds it that stayed open over night, says nothing.
 */
export function startOf(selectedStartDate: string | undefined, span: Span, now: Date): Choice {
  const { first, last } = span
  const held = formatDate(selectedStartDate ?? '')
  const isOver = held < first && first === formatDate(now)
  if (!held || isOver) return { start: likelyStart(span, now), end: '', isGuess: true }
  if (held >= first && held <= last) return { start: held, end: '' }
  return { start: '', end: '', near: held < first ? first : last }
}

/** The day after tomorrow is a likely day to travel. One day stays free behind it, for the way back. */
export function likelyStart({ first, last }: Span, now: Date): string {
  const likely = formatDate(addDays(now, 2))
  if (likely < first || likely > last) return first
  const lastButOne = formatDate(addDays(readDate(last), -1))
  return likely <= lastButOne || first === last ? likely : lastButOne
}

/** What is chosen after a tap: a later day ends an open range, every other tap begins anew. */
export function choose({ start, end, isGuess }: Choice, day: string, isRange: boolean): Choice {
  return isRange && start && !end && !isGuess && day >= start ? { start, end: day } : { start: day, end: '' }
}
