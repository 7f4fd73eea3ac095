import { ifSet, isTrue, isTrueInAnyCase } from '../settings'

/** Applications show how far their reimbursement is, and help has its questions about it. The tiles stay either way. */
export const reimbursementIsShown = ['CAN_SHOW_REIMBURSE', isTrueInAnyCase] as const
/** Costs go straight on to the reimbursement system, which wants to know more. */
export const directReimbursement = ['IS_OPEN_UNSENSIBLE_REIMBURSEMENT', isTrueInAnyCase] as const
/** Confirmed trips are reimbursed without a bill. */
export const automaticReimbursement = ['IS_OPEN_AUTO_REIMBURSEMENT', isTrue] as const
/** Finished trips to hand in stand among what waits on the home page. */
export const tripReimbursement = ['ENABLE_TRAVEL_REIMBURSEMENT_FEATURE', isTrueInAnyCase] as const
/** One bill for several trips. */
export const mergedBills = ['IS_MERGE_PUSH_ACCOUNT', isTrue] as const
/** What was handed over shows how far its bill is. */
export const billState = ['IS_OPEN_QUERY_APPLY_STATUS', isTrue] as const
/** People choose their accountant in the profile. */
export const accountant = ['DISPLAY_ACCOUNTANT', isTrue] as const
/** "0" or empty: bills have a short form. */
export const shortBills = ['PUSH_ACCOUNT_TYPE', ifSet((value) => value === '0' || value === '')] as const
/** The platform makes out bills by itself, … */
export const billsByThemselves = ['IS_AUTO_PUSH_ACCOUNT', isTrueInAnyCase] as const
/** … or reminds people of them: either way the home page says so once a day, in editions that have `remindsDaily`. */
export const billReminder = ['MESSAGE_SEND_REIMBURSEMENT', isTrueInAnyCase] as const

/** Pictures of its orders go along with a trip that ends: … */
export const tripPictures = ['IS_ORDER_SCREEN_SHOT_CONTROL', isTrue] as const
/** … 0 none, 1 if the person likes, else always. */
export const tripPictureRule = ['ORDER_SCREEN_SHOT_PUSH_OPTION', (value?: string) => value || '0'] as const
