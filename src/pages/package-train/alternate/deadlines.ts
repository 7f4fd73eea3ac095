/*
 * Works out which deadlines can still be chosen for a wait, by comparing a fixed list of leads
 * with the time left until the earliest departure.
 */
import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { readMoment } from '@/utils/date-format'

/** How long before the first departure the railway stops looking. */
export interface Deadline {
  key: string
  name: string
}

const HOUR = 3_600_000
const units = { d: { name: '天', ms: 24 * HOUR }, h: { name: '小时', ms: HOUR } }
const leads = [...Array.from({ length: 14 }, (_, at) => `${14 - at}d`), '12h', '6h', '3h', '2h']

/**
 * The last character picks the unit and parseInt reads the number before it: "12h" is 12 times an
 * hour.
 */
const unitOf = (key: string) => units[key.at(-1) as keyof typeof units]
export const deadlineName = (key = ''): string =>
  leads.includes(key) ? getLan('alternateOrder.beforeDeparture') + parseInt(key) + unitOf(key).name : ''

/** Those that still lie ahead, the longest first. `departures`: "2025-05-20 09:00". */
export function deadlinesFor(departures: readonly string[]): Deadline[] {
  // Without departures this is Infinity, and every lead passes.
  const first = Math.min(...departures.map((departure) => readMoment(departure).getTime()))
  const left = first - timestamp()
  return leads
    .filter((key) => parseInt(key) * unitOf(key).ms < left)
    .map((key) => ({ key, name: deadlineName(key) }))
}
