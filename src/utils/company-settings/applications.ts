import { asNumber, asText, isTrue, isTrueInAnyCase, isTrueOrNumber } from '../settings'
import { bindingToolsIn, travelToolsIn } from './travel-tools'

// Which kinds the list of applications has, and which tabs the trips to hand over
export const carApplications = ['IS_OPEN_CAR_APPLY_CHECK', isTrueInAnyCase] as const
/** Journeys abroad. People keep their papers for them in the profile. */
export const journeysAbroad = ['INTERNATIONAL_TRAVEL_CONTROL', isTrueInAnyCase] as const
/** Work at a site, with its clock-ins. */
export const dispatches = ['IS_ON_SITE_DISPATCH', isTrueInAnyCase] as const
export const familyVisits = ['OPEN_FAMILY_VISIT_TRAVEL', isTrueInAnyCase] as const
/** Applications are kept in another system of the company. */
export const keptElsewhere = ['SY_TRAVELAPPLY_CONTROL', isTrueInAnyCase] as const

// What their forms ask for
/** The travel type is chosen in two steps. */
export const gradedTravelTypes = ['TRAVEL_TYPE_GRADE_SELECTION', isTrueInAnyCase] as const
export const travelRange = ['IS_OPEN_BUSINESS_TRIP_RANGE', isTrueInAnyCase] as const
export const routeCities = ['IS_ADD_SUBAPPLY', isTrueInAnyCase] as const
/** Whether a car of the company takes them there. */
export const sentCar = ['IS_DISP_SEND_CAR', isTrueInAnyCase] as const
export const projects = ['OPEN_PROLECT_MANAGE_CONTROLL', isTrueInAnyCase] as const
/** Whether a trip leaves the company's province is worked out, … */
export const provinceIsKnown = ['SHENG_FEN_SETTING', isTrueInAnyCase] as const
/** … which has this name. */
export const province = ['SHENG_FEN_SETTING_VALUE', asText] as const
/** Rides at certain hours need no approval: from and to, as in "22:00". */
export const carExemption = ['ENABLE_CAR_APPLY_APPROVAL_EXEMPT', isTrue] as const
export const carExemptionStart = ['CAR_APPLY_APPROVAL_EXEMPT_START_TIME', asText] as const
export const carExemptionEnd = ['CAR_APPLY_APPROVAL_EXEMPT_END_TIME', asText] as const

// Limits
/** A trip has a greatest length, … */
export const lengthIsLimited = ['OPEN_APPLY_LIMIT_MAXIMUM', isTrueInAnyCase, 'travel'] as const
/** … and more than so many days, the first and the last counted, are too long. */
export const tooManyDays = ['LIMIT_MAXIMUM_DAYS', asNumber(), 'travel'] as const
/** Orders for other cities than the application's are no matter of course. */
export const citiesAreControlled = ['CITY_RESERVATION_CONTROL', isTrueOrNumber] as const
/** How strictly; goes to the platform as it stands. */
export const cityControl = ['CITY_RESERVATION_CONTROL_OPTION', asText] as const

// By what people travel
/** An application names its means of travel. */
export const toolsAreAsked = ['IS_OPEN_TRATOOLS_CONTROL', isTrueInAnyCase, 'travel'] as const
/** Those to choose from. */
export const travelTools = [
  'IS_OPEN_TRATOOLS_CONTROL',
  (_?: string, parameter?: Parameters<typeof travelToolsIn>[0]) => travelToolsIn(parameter),
  'travel',
] as const
/** What an application hasn't asked for can't be booked against it. Without names where nothing is refused. */
export const bindingTools = ['IS_OPEN_TRATOOLS_CONTROL', bindingToolsIn, 'travel'] as const
