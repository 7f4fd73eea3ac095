import { asNumber, asText, asWholeNumber, isTrue, isTrueOrNumber } from '../settings'

const rule = <const Where extends '' | 'INTER_'>(where: Where) =>
  ({
    /** What is above the standard can be booked (0), only be seen (1), or isn't shown (2). Ranks may have rules of their own. */
    control: [`${where}FLIGHT_OVER_STANDARD_CONTROL`, asNumber()],
    /** A flight is to be the cheapest within so many minutes of its departure, … */
    minutesAround: [`${where}CHEAP_FLIGHT`, asWholeNumber],
    /** … and to be booked so many days ahead; people go as they like where neither is set. */
    daysAhead: [`${where}ADVANCE_BOOKING`, asWholeNumber],
  }) as const
export const flightRule = rule('')
export const flightRuleAbroad = rule('INTER_')
/** Orders are held against the two days and minutes above. */
export const flightsAreJudged = ['FLIGHT_MANDATORY_CONTROL', isTrueOrNumber] as const

/** Seats that cost no more than the train count as within the standard. */
export const comparedWithTrain = ['FLIGHT_BOOK_PRICE_COMPARE', isTrue] as const
/** Only the cheapest seats show, up to the first price at which many are left. */
export const onlyLowestPrices = ['IS_SHOW_LOWER_FLIGHT_PRICE', isTrue] as const
export const dearestFirst = ['FLIGHT_PRICE_SORT_DESC', isTrueOrNumber] as const

/** Nobody changes to a better seat on the same flight, … */
export const upgradesAreLimited = ['IS_LIMIT_CHANGING_UPGRADE_CONTROL', isTrue] as const
/** … or, with 1, only after a question. */
export const upgradeLimit = ['LIMIT_CHANGING_UPGRADE_CONTROL_OPTION', asText] as const

export const flightInsurance = ['ENABLE_INSURE_OPTION', isTrue] as const
/** A special reason lets people exceed the standard, … */
export const specialReason = ['OPEN_FLIGHT_SPEN_STANDARD_REASON', isTrue] as const
/** … with a file that proves it. */
export const specialReasonIsProven = ['OPEN_FLIGHT_SPEN_STANDARD_FILE_REMARK', isTrue] as const
