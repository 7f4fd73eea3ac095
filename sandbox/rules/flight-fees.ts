import { HOUR, stamp } from '../state/clock.ts'

/** Until so many hours before take-off, what giving back or changing a ticket costs in per cent of its price. */
const steps = [
  { hours: 48, refund: 10, change: 5 },
  { hours: 4, refund: 20, change: 10 },
  { hours: -Infinity, refund: 40, change: 20 },
]

const instantOf = (local: string): number => Date.parse(`${local.replace(' ', 'T')}+08:00`)

/** `takeoff` in local time, "yyyy-MM-dd HH:mm". */
export function feeNow(kind: 'refund' | 'change', price: number, takeoff: string): number {
  const left = (instantOf(takeoff) - Date.now()) / HOUR
  return Math.round((price * steps.find(({ hours }) => left >= hours)![kind]) / 100)
}

/** The same as a table: each row from its start until before its end; an open side is empty. */
export const feeTable = (kind: 'refund' | 'change', price: number, takeoff: string) =>
  steps.map((step, at) => {
    const limit = (hours?: number): string =>
      hours === undefined || !Number.isFinite(hours) ? '' : stamp(instantOf(takeoff) - hours * HOUR)
    const time = Number.isFinite(step.hours) ? `起飞前${step.hours}小时之前` : '起飞前4小时之后'
    const fee = Math.round((price * step[kind]) / 100)
    return { time, fee, start: limit(steps[at - 1]?.hours), end: limit(step.hours) }
  })
