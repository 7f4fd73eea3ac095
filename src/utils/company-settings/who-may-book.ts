import { isntFalse, isOne, isTrue, isTrueInAnyCase, isTrueOrNumber } from '../settings'

/** People of enough credit book before their application is approved. */
export const creditControl = ['CREDIT_AUDIT_CONTROL', isTrueInAnyCase] as const
/** 1: in emergencies, too. */
export const creditControlInEmergency = ['CREDIT_AUDIT_CONTROL_EMERGENCY_TRAVEL', isOne] as const
/** People may book without an application in an emergency. */
export const emergencyTravel = ['IS_OPEN_EMERGENCY_TRAVEL', isTrue] as const
/** People of some ranks fly only if the application has asked for it. */
export const flightsAskedFor = ['IS_OPEN_BOOK_FLIGHT', isTrueOrNumber] as const

/** People who haven't settled their earlier trips are barred from new ones. */
export const userForbidden = ['USER_FORBIDDEN', isTrueInAnyCase] as const
/**
 * Whoever is late with handing trips over to reimbursement finds the home page's tiles for bookings closed. A search asks the
 * platform about it, whatever is set here.
 */
export const overdueLock = ['IS_OPEN_OVER_TIME_ORDER', isTrueInAnyCase] as const
/** Travellers confirm what they have used … */
export const orderConfirmation = ['IS_OPEN_ORDER_CONFIRM', isTrueInAnyCase] as const
/** … and book nothing before that is done. */
export const confirmationLock = ['IS_OPEN_LIMITATION_CONTROL', isTrueInAnyCase] as const
/** They are asked for it at home before it is overdue, too. */
export const confirmationReminder = ['MSG_DIALOG_TIPS_DAYS_LIMIT', isTrueInAnyCase] as const

/** "false": no train can be ordered or waited for. The tile and the search stay. */
export const trainsAreOpen = ['CAN_TAKE_TRAIN', isntFalse] as const
/** "false": people book trains for themselves only. */
export const trainsForOthers = ['IS_OPEN_TRAIN_BOOKING', isntFalse] as const
/** "false" takes cars off the cards of applications and trips. Their tile and the list of car applications stay. */
export const carsAreOpen = ['CAN_TAKE_CAR', isntFalse] as const
/** Hotels are booked elsewhere: the home page leads to none; links and menus of other apps do. */
export const otherHotels = ['IF_CTRIP_H5', isTrueInAnyCase] as const
/** Orders offer the way back. Holds for all companies. */
export const returnTrips = ['IS_OPEN_RETURN_ORDER', isTrue, 'platform'] as const
