import { seeds } from '../seeds/index.ts'
import type { Things } from './add.ts'

const joined = (known: unknown, more: object): object =>
  Array.isArray(known) ? [...known, ...(more as unknown[])] : { ...(known as object), ...more }

/** What people who try the app find waiting, area by area. README.md tells for whom. */
export function demo(): Things {
  const all: Record<string, object> = {}
  for (const { demo: things } of seeds())
    for (const [name, more] of Object.entries(things?.() ?? {}))
      all[name] = all[name] ? joined(all[name], more) : more
  const { applications = [], orders = [], ...others } = all as Things
  // What is added last stands on top of all lists: the latest trip.
  return { ...others, applications: applications.toSorted(byDay), orders: orders.toSorted(byDay) }
}

const byDay = (one: { startDate?: string }, other: { startDate?: string }): number =>
  (one.startDate ?? '').localeCompare(other.startDate ?? '')
