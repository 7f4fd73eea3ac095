import { asNumber, isTrue, isTrueInAnyCase, isTrueOrNumber } from '../settings'

/** Whoever submits something names who approves it. */
export const approversAreChosen = ['AUDITSET_TYPE_CONTROL', isTrue] as const
/**
 * Nobody approves applications and confirmations of costs that are his or her own. Orders are another matter, and so is all
 * that the workflow engine has.
 */
export const ownBillsAreBarred = ['IS_SKIP_SELF_AUDIT', isTrueOrNumber, 'control'] as const
/** The steps of an approval tell the day, and no time. */
export const stepsTellOnlyDays = ['APPROVAL_TIME_ACCURATE_TO_DAY', isTrueOrNumber, 'management'] as const

// Which orders are approved even if they keep to the standard. Only where the workflow engine has the approvals
export const flightsAreApproved = ['FLIGHT_BOOKING_APPROVAL_CONTROL', isTrueOrNumber] as const
export const flightChangesAreApproved = ['FLIGHT_CHANGE_APPROVAL_CONTROL', isTrueOrNumber] as const
export const flightRefundsAreApproved = ['FLIGHT_REFUND_APPROVAL_CONTROL', isTrueOrNumber] as const
export const hotelsAreApproved = ['HOTEL_BOOKING_APPROVAL_CONTROL', isTrueOrNumber] as const
export const trainChangesAreApproved = ['TRAIN_CHANGE_APPROVAL_CONTROL', isTrueOrNumber] as const

/** When the platform takes a picture of an application; 2: once it is approved. */
export const snapshotMoment = ['AUTO_SCREENSHOT_POINT', asNumber()] as const
/** Orders also belong into that picture. */
export const snapshotShowsOrders = ['ENABLE_SHOW_ORDER_LIST', isTrueInAnyCase] as const
