import type { ParameterSetting } from '@/api/records/parameters'
import { asNumber, isntFalse, isOne, isTrue, isTrueInAnyCase } from '../settings'

/** What is above the standard is marked as such, and stays out of sight at first. */
export const hotelsAreJudged = ['HOTEL_MANDATORY_CONTROL', isTrue] as const
/** What is above the standard can be booked (0), only be seen (1), or isn't shown (2). Ranks may have rules of their own. */
export const hotelControl = ['HOTEL_OVER_STANDARD_CONTROL', asNumber()] as const
/** The guest pays what a room costs above the standard. */
export const guestPaysDifference = ['IS_OVER_STANDARD_SELF_PAY', isTrueInAnyCase] as const
/** 1: and has to explain it, and to ask for it, too. */
export const differenceRule = ['SELECT_OVER_STANDARD_SELF_PAY', asNumber()] as const

/** Two people of one application may take a room together. */
export const sharedRooms = ['HOTEL_HIGH_CONTROL', isTrue] as const
/** What people read of shared rooms in their own standard. 1: the higher one counts; else both, added up. */
export const higherStandardCounts = ['HOTEL_TOTAL_CONTROL', isOne] as const
export const hourRooms = ['IS_OPEN_HOUR_ROOM_RESERVATION', isTrue] as const

/** Long stays are marked, … */
export const longStaysAreMarked = ['HOTEL_LONG_BOOK_ROOM', isTrueInAnyCase] as const
/** … those of at least so many nights. */
export const longStay = ['HOTEL_LONG_BOOK_ROOM_DAYS', asNumber(30)] as const
/** So many nights people stay at most; its part `HOTEL_BOOK_DAYS_LIMIT_DAY` says how many. */
export const mostNights = ['HOTEL_BOOK_DAYS_LIMIT', nightsIn, 'travel'] as const

/** Rooms tell what invoice they come with. */
export const invoiceIsShown = ['IS_DISP_SUPPORT_INVOICE', isTrue] as const
/** "false": the brands to search by are the app's own, not the platform's. */
export const brandsOfPlatform = ['BRAND_INTERFACE_CONTROL', isntFalse] as const

function nightsIn(value?: string, parameter?: Partial<ParameterSetting>): number {
  if (!isTrue(value)) return Infinity
  const most = parameter?.parameterSettingSubs?.findLast(
    ({ paramKey }) => paramKey === 'HOTEL_BOOK_DAYS_LIMIT_DAY',
  )
  return asNumber()(String(most?.paramValue ?? ''))
}
