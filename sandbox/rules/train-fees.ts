import { DAY, HOUR } from '../state/clock.ts'

/** The railway counts in half yuan. */
const toHalves = (amount: number): number => Math.round(amount * 2) / 2
const LEAST = 2

const departure = (time: string): number => Date.parse(`${time.replace(' ', 'T')}:00+08:00`)

/** In per cent of the price, by how long the train ("yyyy-MM-dd HH:mm") is still away. */
export function refundRate(leaves: string): number {
  const left = departure(leaves) - Date.now()
  if (left >= 8 * DAY) return 0
  if (left >= 2 * DAY) return 5
  return left >= DAY ? 10 : 20
}

export function refundFee(price: number, leaves: string): number {
  const rate = refundRate(leaves)
  return rate ? Math.min(price, Math.max(LEAST, toHalves((price * rate) / 100))) : 0
}

/** Another train of the same day is free; the later it is changed to another day, the more that costs. */
function changeRate(leaves: string, newDay: string): number {
  const left = departure(leaves) - Date.now()
  if (left >= 48 * HOUR || newDay <= leaves.slice(0, 10)) return 0
  if (left >= 24 * HOUR) return 5
  return left >= 0 ? 15 : 40
}

/** What a change costs besides the difference: a share of the lower price, and a refund fee on what is given back. */
export function changeFees(oldPrice: number, newPrice: number, leaves: string, newDay: string) {
  const changeFee = toHalves((Math.min(oldPrice, newPrice) * changeRate(leaves, newDay)) / 100)
  const returned = Math.max(0, oldPrice - newPrice)
  return { changeFee, changeRefundFee: toHalves((returned * refundRate(leaves)) / 100) }
}
