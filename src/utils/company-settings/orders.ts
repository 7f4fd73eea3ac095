import { isTrue, isTrueInAnyCase, isTrueOrNumber } from '../settings'

/** All of a trip's bookings are confirmed at once, and that ends it. */
export const wholeTripConfirmation = ['IS_OPEN_APPLY_CONFIRM', isTrueInAnyCase] as const
/** Orders ask why somebody doesn't confirm what was consumed. */
export const consumptionConfirmation = ['TRAVEL_CONFIRM_MODE', isTrue] as const

// What people pay themselves of the company's orders
/** Home page and menu lead there. */
export const privateOrders = ['ENABLE_OFFICIAL_ORDER_TO_PRIVATE_FEATURE', isTrueInAnyCase] as const
/** They can take orders over by themselves. */
export const ordersCanBeTakenOver = ['ENABLE_OOTPF_PERSONAL', isTrueOrNumber] as const
/** Fees of a change or a refund can be the traveller's own. */
export const feesCanBePrivate = ['ENABLE_OOTPF_REFUND_CHANGE', isTrueOrNumber] as const

// What they are reminded of
/** Before an order of a flight or a hotel goes out. */
export const orderReminder = ['FLIGHT_HOTEL_ORDER_REMINDER', isTrueInAnyCase] as const
/** Before they look for a flight, … */
export const flightReminder = ['FLIGHT_ORDER_RULE_REMIND', isTrue] as const
/** … a train, … */
export const trainReminder = ['ORDER_RULE_REMIND', isTrue] as const
/** … or a hotel. */
export const hotelReminder = ['HOTEL_ORDER_RULE_REMIND', isTrue] as const
/** By its name it silences the word on paper tickets. Before a booking "false" does, … */
export const ticketsAreKept = ['MSG_NOT_REMIND_PICK_TICKET', (value?: string) => value === 'false'] as const
/** … but before a change or a refund anything else does, also an empty value. */
export const ticketWordIsSilent = [
  'MSG_NOT_REMIND_PICK_TICKET',
  (value = '', { paramName }: { paramName?: string } = {}): boolean => !!paramName && value !== 'false',
] as const
