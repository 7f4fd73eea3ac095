import { isntFalse, isTrue } from '../settings'

/** The list begins with fast trains. */
export const fastTrainsFirst = ['IS_DEFAULT_HIGHSPEED', isTrue] as const
/** A seat is held at once, and paid when somebody confirms it. */
export const seatsAreHeld = ['ENABLE_TRAIN_POST_PAY', isTrue] as const
/** "false": nothing above the standard can be booked. */
export const trainsMayExceedStandard = ['TRAIN_EXCEED_STANDARD', isntFalse] as const
