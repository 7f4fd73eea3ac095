/** The checks and small workflows that the pages around applications, bookings and orders share. */
export * from './assistant-agent'
export * from './booking-rights'
export * from './consumption-opinion'
export * from './menu-access'
export * from './order-access'
export * from './password'
export * from './return-trip'
