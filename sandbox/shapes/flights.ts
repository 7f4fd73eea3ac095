/*
 * Describes the fields of flight requests, from the search for a cabin to an order, a change and a
 * refund. Small groups such as flight, airports and ticket are spread into larger shapes;
 * companyOrder and privateOrder both rest on seat, and the two change shapes extend them in turn.
 * Spreading copies the entries when the module loads, so a group has to stand above the shapes
 * that use it.
 */
import type { Shape } from '../area.ts'

const flight: Shape = { flightNum: 'value', flightDate: 'value', source: 'value' }
const airports: Shape = { takeoffPort: 'value', landingPort: 'value' }
const cities: Shape = { fromCity: 'value', toCity: 'value' }
const ticket: Shape = { billNum: 'value', ticketNum: 'value', source: 'value' }

export const cabinQuery: Shape = {
  ...flight,
  ...airports,
  ...cities,
  cid: 'value',
  orderType: 'value',
  flightSessionId: 'value',
  airportPrice: 'value',
  fuelPrice: 'value',
}
/**
 * cabinQuery and ticket both carry source, with the same kind, so the merge leaves one entry and
 * the order of the two spreads makes no difference.
 */
export const changeCabinQuery: Shape = { ...cabinQuery, ...ticket }

export const priceCheck: Shape = {
  ...flight,
  ...airports,
  ...cities,
  cabin: 'value',
  zcid: 'value',
  patFlag: 'value',
  finallyPrice: 'value',
}
/**
 * flightNum and source are written out because spreading flight would bring in flightDate as well.
 */
export const policyQuery: Shape = {
  flightSessionId: 'value',
  flightNum: 'value',
  source: 'value',
  cabin: 'value',
  zcid: 'value',
  discount: 'value',
}

/** An order says all of its seat again, whoever pays. */
const seat: Shape = {
  ...flight,
  ...airports,
  ...cities,
  cid: 'value',
  cname: 'value',
  userId: 'value',
  orderType: 'value',
  paymentFlag: 'value',
  corpPayType: 'value',
  alipayType: 'value',

  zcid: 'value',
  patFlag: 'value',
  totalAmount: 'value',
  originPrice: 'value',
  finallyPrice: 'value',
  airportPrice: 'value',
  fuelPrice: 'value',

  airlineName: 'value',
  planeType: 'value',
  stops: 'value',
  hasMeal: 'flag',
  shareFlag: 'value',
  landingDate: 'value',
  takeoffTime: 'value',
  landingTime: 'value',
  takeoffPortName: 'value',
  landingPortName: 'value',
  startCity: 'value',
  endCity: 'value',
  dCityId: 'value',
  aCityId: 'value',
  cabin: 'value',
  cabinName: 'value',
  discount: 'value',
  ifInternational: 'flag',
  isInternational: 'flag',
  refundPolicy: 'text',
  changePolicy: 'text',
  signPolicy: 'text',
  luggagePolicy: 'text',

  passengerType: 'value',
  orderMobile: 'value',
  email: 'value',
  idType: 'value',
  idNumber: 'value',
  passengerList: [{ userId: 'value', userCnName: 'value', userName: 'value' }],
}

export const companyOrder: Shape = {
  ...seat,
  travelType: 'text',
  travelTypeId: 'text',
  isEmergency: 'flag',
  isDifferentCity: 'value',
  isCostShare: 'flag',
  isBuyInsure: 'flag',
  trainPriceCompare: 'flag',
  billCostCenters: [{ costCenterId: 'value', costCenterDxmc: 'value', percentage: 'value' }],
}
/**
 * The same object as seat, not a copy: a field that only companies send belongs in companyOrder,
 * or private orders get it too.
 */
export const privateOrder: Shape = seat

const change: Shape = { ...ticket, freeWillFlag: 'value', preChangeFee: 'value' }
/**
 * Takes in the whole company order, cost centres included, so a field added to seat or
 * companyOrder reaches changes as well.
 */
export const companyChange: Shape = { ...companyOrder, ...change, explain: 'value' }
export const privateChange: Shape = { ...privateOrder, ...change, changeTypeVal: 'value' }

export const changeCheck: Shape = { ...flight, ...airports, ...ticket, airlineCode: 'value', cabin: 'value' }
export const refundCheck: Shape = {
  ...ticket,
  depDate: 'value',
  airlineCode: 'value',
  classCode: 'value',
  depCode: 'value',
  arrCode: 'value',
  passengerName: 'value',
}
/** Whether a ticket can be changed (`handleType` 1) or given back. */
export const permission: Shape = {
  typeId: 'value',
  orderNum: 'value',
  orignalNum: 'value',
  orderType: 'value',
  source: 'value',
  handleType: 'flag',
}
/**
 * The key is freewillFlag here but freeWillFlag in change; these are two separate keys, so neither
 * shape can borrow the other's entry.
 */
export const refund: Shape = {
  ...ticket,
  ...cities,
  cid: 'value',
  cname: 'value',
  refundReasonCode: 'text',
  freewillFlag: 'value',
  explain: 'value',
  rcExplain: 'text',
  supplierOrderNo: 'text',
  passengerName: 'value',
  passengerUserId: 'value',
  totalAmount: 'value',
}
