import { asNumber, asText, ifSet, isOne, isTrue, isTrueInAnyCase, isTrueOrUnknown } from '../settings'

// Who bears them
/** Cost centres share costs unless a company says otherwise, as it does by leaving the value empty. */
export const costsAreShared = ['IS_COST_SHARE_CONTROL', isTrueOrUnknown] as const
/** Whether people can change that. Where a company doesn't say, it depends on what they fill in. */
export const sharingIsAsked = ['IS_VIEW_COST_SHARE', ifSet(isTrueInAnyCase)] as const
/** Somebody else than the own cost centre may pay for a traveller, where both are on. */
export const otherCostCenters = ['NO_SHARE_COST_CENTER_PARENT', isTrueInAnyCase, 'travel'] as const
export const costCenterIsAsked = ['IS_ALLOW_MODIFY_COST_CENTER', isOne, 'travel'] as const
/** 2: an estimate is held against the whole budget, else against what is left of it. */
export const estimateCheck = ['ESTIMATED_AMOUNT_VERIFICATION_METHOD', asNumber(1)] as const

// What people enter by hand
/** What they are to mind, said once when the page opens … */
export const costReminder = ['ENBALE_COST_SUPPLEMENT_REMINDER', isTrue] as const
/** … in these words. */
export const costReminderText = ['COST_SUPPLEMENT_REMINDER_MESSAGE', asText] as const
/** Subsidies count parts of days, … */
export const partsOfDays = ['ENABLE_SUBSIDY_DAYS_INTERVAL', isTrue] as const
/** … of this size. */
export const partOfDay = ['SELECT_SUBSIDY_DAYS_INTERVAL', asNumber(0.5)] as const
/** Only some kinds of files can be added, … */
export const fileKindsAreLimited = ['FILE_FORMAT_RESTRICTIONS', isTrueInAnyCase] as const
/** … by a number: 0 PDF, 1 OFD, 2 pictures and office files. */
export const fileKinds = ['FILE_FORMAT_RESTRICTIONS_OPTION', asText] as const
