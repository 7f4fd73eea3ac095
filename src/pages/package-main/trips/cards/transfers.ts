/*
 * Finds the legs of a flight in whichever field of the record holds them, and turns each leg but
 * the last into a city with its waiting time. Unreadable data ends in an empty list, not in an
 * error.
 */
import { parsed } from '@/api/answers'
import type { FlightLeg } from '@/api/records/flight'
import type { TripData } from '@/api/records/trip'
import { durationText, minuteOfDay } from '@/utils/DateUtil'

/** Where one changes planes, and how long that takes. */

const DAY = 1440

/**
 * Takes a value or its JSON text. Damaged text becomes undefined, so legsOf can go on to the next
 * source.
 */
function read<Record>(given: Record | string | undefined): Record | undefined {
  try {
    return (parsed(given, null) as Record | null) ?? undefined
  } catch {
    return undefined
  }
}

function legsOf({ flightInfos, extra }: TripData): FlightLeg[] {
  const legs = read(flightInfos)
  if (legs?.length) return legs
  const item = read(extra)?.find(({ key }) => key === 'flightInfoItem')
  // The entry's value is JSON text inside JSON text, so it has to be read a second time.
  return read<{ flightInfos?: FlightLeg[] }>(item?.value)?.flightInfos ?? []
}

/** "东京 2时15分" for each leg but the last. */
export function transfersOf(data: TripData): string[] {
  const legs = legsOf(data)
  return legs.slice(0, -1).map(({ toCityName = '', landingTime = '', transferTime }, at) => {
    const next = legs[at + 1]!.takeoffTime ?? ''
    // A whole day is added before the remainder so that a wait past midnight isn't negative: 01:10
    // after 23:00 is 70 - 1380 + 1440 = 130. Waits are thus taken to be shorter than a day.
    const wait = (minuteOfDay(next.slice(0, 5)) - minuteOfDay(landingTime.slice(0, 5)) + DAY) % DAY
    return `${toCityName} ${durationText(transferTime ?? `${wait}分`)}`
  })
}
