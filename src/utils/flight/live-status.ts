import type { FlightDynamics, FlightStatus } from '@/api/records/flight-status'
import { format, textsOf } from '@/locales'
import { addDay, minuteOfDay } from '@/utils/DateUtil'

/** What is known by now of a flight that somebody waits for. */

/** The platform's words, in whichever language the app speaks. */
const FLYING = '起飞'
const LANDED = '到达'
const CANCELLED = '取消'

export const hasLanded = (live?: FlightDynamics | null): boolean => live?.flightStatus === LANDED
export const hasLeft = (live?: FlightDynamics | null): boolean =>
  hasLanded(live) || live?.flightStatus === FLYING
/** It has no gate any more, whatever the airport still says. */
export const isCancelled = (live?: FlightDynamics | null): boolean => live?.flightStatus === CANCELLED

interface Moment {
  /** Whether the time is expected or actual; a planned one says nothing. */
  label: string
  time: string
}

export function momentsOf({ std = '', sta = '', flightDynamicsInformation: live }: FlightStatus): {
  takeoff: Moment
  landing: Moment
} {
  const text = textsOf('scheduleModule')
  const { etd, eta, atd, ata } = live ?? {}
  const moment = (actual: Moment, expected: Moment, planned: string): Moment => {
    if (actual.time) return actual
    return expected.time ? expected : { label: '', time: planned }
  }
  return {
    takeoff: moment(
      { label: text('actualTakeoff'), time: (hasLeft(live) && atd) || '' },
      { label: text('planTakeoff'), time: etd ?? '' },
      std,
    ),
    landing: moment(
      { label: text('actualArrival'), time: (hasLanded(live) && ata) || '' },
      { label: text('planArrival'), time: eta ?? '' },
      sta,
    ),
  }
}

/**
 * The day of such a moment, which is told without one: long before the planned time lies one of the next day, and long after
 * it one just before midnight.
 */
export function dayOfMoment(planned: { day?: string; time?: string }, { time }: Moment): string {
  const { day = '' } = planned
  const hours = (minuteOfDay(time) - minuteOfDay(planned.time || time)) / 60
  const shift = hours < -12 ? 1 : hours > 20 ? -1 : 0
  return day && shift ? addDay(day, shift) : day.slice(0, 10)
}

/** How punctual it was; before it has landed, how punctual it usually is. */
export function punctualityOf(live?: FlightDynamics | null): string {
  if (isCancelled(live)) return ''
  const text = textsOf('scheduleModule')
  if (live && hasLanded(live)) {
    const early = Number(live.arrivalEarlyMinute) || 0
    if (!early) return text('punctualTips')
    return format(text(early < 0 ? 'delayTips' : 'advanceTips'), [Math.abs(early)])
  }
  return live?.punctualityRate ? `${text('rateOfHistory')} ${live.punctualityRate}` : ''
}
