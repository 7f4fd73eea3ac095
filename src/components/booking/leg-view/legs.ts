import type { Id } from '@/api/records/common'
import type { FlightLeg } from '@/api/records/flight'
import { getLan } from '@/locales'
import { isOn } from '@/utils/commonUtil'
import { formatDate, readDate } from '@/utils/date-format'
import { AccMinusTime3 } from '@/utils/DateUtil'

/** One way from a place to another. */
export interface Leg {
  start: { time: string; place: string }
  /** The day only where it is another one than that of the start. */
  end: { time: string; place: string; day?: string }
  duration?: string
  /** What lies between, below the line. */
  stops?: string[]
}

/** What flights, orders and their legs have in common. */
export interface Timetable extends Omit<FlightLeg, 'transferTime'> {
  /** yyyyMMddHHmmss, or HH:mm on `flightDate` and `landingDate`. */
  takeoffTime?: string
  landingTime?: string
  flightDate?: string
  landingDate?: string
  /** How often it stops on the way; some platforms don't say in which city. */
  stops?: Id
  stopDesc?: string
  /** Each end goes by clocks of its own. */
  isInternational?: Id | boolean
}

function instantOf(time = '', date = ''): Date {
  if (time.includes(':')) return readDate(`${date.slice(0, 10)} ${time.slice(0, 5)}`)
  return readDate(time.replace(/^(\d{4})(\d\d)(\d\d)(\d\d)(\d\d).*$/, '$1-$2-$3 $4:$5'))
}

export const takeoffOf = ({ takeoffTime, flightDate }: Timetable): Date => instantOf(takeoffTime, flightDate)

/**
 * Without a day of its own, a landing before the take-off is one of the next day. With one, it keeps it: over the Pacific
 * people land at an earlier hour than they left, and some on the day before.
 */
function landingOf({ landingTime = '', landingDate, flightDate }: Timetable, takeoff: Date): Date {
  const landing = instantOf(landingTime, landingDate ?? flightDate)
  if (!landingDate && landingTime.includes(':') && landing < takeoff) landing.setDate(landing.getDate() + 1)
  return landing
}

const join = (...parts: (string | undefined)[]): string => parts.filter(Boolean).join(' ')

/** `since`: the day on which the whole journey begins, where this is one leg of it. */
export function legOf(flight: Timetable, since?: Date): Leg {
  const start = takeoffOf(flight)
  const end = landingOf(flight, start)
  since ??= start
  return {
    start: { time: formatDate(start, 'HH:mm'), place: join(flight.takeoffPortName, flight.fromTerminal) },
    end: {
      time: formatDate(end, 'HH:mm'),
      place: join(flight.landingPortName, flight.toTerminal),
      day: formatDate(end) === formatDate(since) ? undefined : formatDate(end, 'MM-dd'),
    },
    duration: isOn(flight.isInternational) ? undefined : AccMinusTime3(start, end),
    stops:
      Number(flight.stops) > 0
        ? [flight.stopDesc ? `${getLan('stopDesc')} ${flight.stopDesc}` : getLan('hasStopDesc')]
        : undefined,
  }
}

/** A leg that says nothing of meals has those of the whole flight. */
export function mealText(...flags: unknown[]): string {
  const known = flags.map(String).find((flag) => ['true', 'false', '1', '0'].includes(flag))
  return known ? getLan(['true', '1'].includes(known) ? 'hasMeal' : 'noMeal') : ''
}
