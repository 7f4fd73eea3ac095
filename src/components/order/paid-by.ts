import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'

interface Paid {
  /** 1: its traveller. Trips say so in words. */
  corpPayType?: Id
  corpPersonType?: Id
}

const TRAVELLER = 1

/**
 * The traveller pays, whether from the beginning or by a later choice. Then the company's applications, budgets and
 * approvers have no part in the order.
 */
export function isPrivate({ corpPayType = '', corpPersonType = '' }: Paid): boolean {
  if (codeIs(corpPayType, TRAVELLER)) return true
  const ways = getLan<string[]>('scheduleModule.publicToPrivateTyps', [])
  return corpPayType === getLan('scheduleModule.yinSiTag') && ways.includes(String(corpPersonType))
}

/** Platforms say 0 where they don't know what somebody has really paid. */
export const paidFor = (trip: Paid & { realFee?: Id; totalAmount?: Id }) =>
  isPrivate(trip) && Number(trip.realFee) ? trip.realFee : trip.totalAmount
