/*
 * Turns a flight record into legs for display: as planned, as really flown, and the one the
 * aircraft flies before. The live leg starts from the planned one and replaces times, day mark and
 * duration, so a change to `plannedLeg` shows in both.
 */
import type { FlightStatus } from '@/api/records/flight-status'
import type { Leg } from '@/components/booking/leg-view/legs'
import { getLan } from '@/locales'
import { durationText } from '@/utils/DateUtil'
import { dayOfMoment, momentsOf } from '@/utils/flight/live-status'

/** A flight as the timetable has it. */
export const plannedLeg = (flight: FlightStatus): Leg => ({
  start: { time: flight.std ?? '', place: flight.deptAirportName ?? '' },
  end: {
    time: flight.sta ?? '',
    place: flight.destAirportName ?? '',
    day: flight.deptFlightDate === flight.destFlightDate ? undefined : '+1',
  },
  duration: durationText(flight.stTimeDesc),
  stops: flight.stopAirport ? [getLan('hasStopDesc')] : undefined,
})

/** The same as it flies. */
export function liveLeg(flight: FlightStatus): Leg {
  // `duration` is taken out of the rest, so that it can be left off below; `way` carries the stops
  // on.
  const { start, end, duration, ...way } = plannedLeg(flight)
  const { takeoff, landing } = momentsOf(flight)
  // The day mark follows the actual landing, not the timetable. Departure on 2024-05-02 and
  // landing on 2024-05-03 gives '+1', even if the plan had both on one day.
  const arrival = dayOfMoment({ day: flight.destFlightDate, time: end.time }, landing)
  return {
    ...way,
    start: { ...start, time: takeoff.time },
    end: {
      ...end,
      time: landing.time,
      day: arrival === (flight.deptFlightDate ?? '').slice(0, 10) ? undefined : '+1',
    },
    // The planned one says nothing of other times.
    duration: takeoff.time === start.time && landing.time === end.time ? duration : undefined,
  }
}

/** What the same aircraft flies before. */
export const legBefore = (flight: FlightStatus): Leg => ({
  start: { time: flight.preStd ?? '', place: flight.preDeptCityName ?? '' },
  end: { time: flight.preSta ?? '', place: flight.preDestCityName ?? '' },
  duration: flight.preFlightStatus,
})
