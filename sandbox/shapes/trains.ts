/*
 * Describes the fields of train requests in two families. In the first, change repeats a whole
 * order and adds which one it replaces, while refund names the order only by its id and number. In
 * the second, the waiting list grows in steps from bookedBy through wishes to wait. A field added
 * to a lower step therefore turns up in the shapes built on it.
 */
import type { Shape } from '../area.ts'

/**
 * Typed as Shape[string] because it is the entry for one field and not a shape of its own. order
 * has it once for the whole booking, wait once in each passenger's row, so an edit here reaches
 * both.
 */
const costs: Shape[string] = [{ costCenterId: 'value', costCenterDxmc: 'value', percentage: 'value' }]

/** To book a seat, and in each check before. */
export const order: Shape = {
  cid: 'value',
  userId: 'value',
  orderType: 'value',
  flightdata: { trainNo: 'value', startDate: 'value' },
  cabindata: { code: 'value', name: 'value' },
  autoPay: 'flag',
  ifRceiveWSeat: 'flag',
  totalAmount: 'value',
  finallyPrice: 'value',

  trainNum: 'value',
  cabinName: 'value',
  startDate: 'value',
  endDate: 'value',
  takeoffTime: 'value',
  landingTime: 'value',
  lastTimeText: 'value',
  takeoffPort: 'value',
  landingPort: 'value',
  departureStationName: 'value',
  arrivalStationName: 'value',
  departureCityName: 'value',
  arrivalCityName: 'value',
  dCityId: 'value',
  aCityId: 'value',

  reason: 'text',
  remark: 'text',
  overproofReason: 'text',
  emergencyResaon: 'text',
  travelType: 'text',
  travelTypeId: 'text',
  reimburseType: 'value',
  alipayType: 'value',
  isEmergency: 'flag',
  isDifferentCity: 'value',
  isCostShare: 'flag',
  billCostCenters: costs,
  // The accounts of its kind of trip; the ticket's own page reads them nowhere else.
  orderCreateDetails: { costItemID: 'text', expenditureType: 'text' },

  replaceUserId: 'value',
  replaceRankId: 'value',
  passengerName: 'value',
  passengerMobile: 'value',
  idNumber: 'value',
  passengerList: [
    {
      userId: 'value',
      userName: 'value',
      mobilePhone: 'value',
      idNumber: 'value',
      idType: 'value',
      idTypeName: 'value',
      piaoType: 'value',
      piaoTypeName: 'value',
      zwCode: 'value',
      zwName: 'value',
      price: 'value',
      rankId: 'value',
      costCenterId: 'value',
      isOver: 'flag',
    },
  ],
  bookedName: 'value',
  bookedPhone: 'value',
  contactName: 'value',
  contactPhone: 'value',
  userCnNameMobile: 'value',
}

/**
 * Spreads order in full, so a field added for booking is expected of a change too. Its own keys
 * come last, and none of them occurs in order, so nothing is overridden.
 */
export const change: Shape = {
  ...order,
  orderId: 'value',
  orderNum: 'value',
  changeReason: 'value',
  rcExplain: 'text',
}

/**
 * Stands alone: spreading order here would ask for the seat and its passengers again.
 */
export const refund: Shape = {
  id: 'value',
  orderNum: 'value',
  refundReason: 'value',
  refundRcExplain: 'text',
}

// ---- the waiting list ----

/** Orders are known by their booker's papers. */
export const bookedBy: Shape = {
  cid: 'value',
  bookedName: 'value',
  bookedPhone: 'value',
  bookedIdNumber: 'value',
}

/**
 * The booker is named once, outside the list, and each ticket row holds one train with its own
 * date and cabin.
 */
export const wishes: Shape = {
  ...bookedBy,
  tickets: [
    {
      trainDate: 'value',
      endDate: 'value',
      trainNum: 'value',
      takeoffTime: 'value',
      landingTime: 'value',
      takeoffPort: 'value',
      landingPort: 'value',
      takeOffName: 'value',
      landingName: 'value',
      cabin: 'value',
      cabinName: 'value',
    },
  ],
}

/**
 * Passengers are listed apart from tickets, with no key that ties a passenger to one train.
 */
export const wait: Shape = {
  ...wishes,
  applyNum: 'value',
  applyReason: 'value',
  ifRceiveWSeat: 'flag',
  realizeLimitTimeType: 'value',
  userCnName: 'value',
  userCnNameMobile: 'value',
  passengers: [
    {
      userId: 'value',
      passengerName: 'value',
      passengerMobile: 'value',
      idNumber: 'value',
      billCostCenters: costs,
    },
  ],
}
