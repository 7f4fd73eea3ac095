/*
 * Takes a privately paid seat from the chosen cabin to a sent order. The form is checked by
 * `privateSteps` and made into a record with the login's company and user. `privateBooking` gives
 * the ordering flow what it needs around that record: how to send it, how to tell a refusal, and
 * how to recognise the order among the newest ones.
 */
import httpService from '@/api'
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { ChosenCabin, FlightBooking } from '@/api/records/flight-booking'
import { refusal, Refused } from '@/api/refusal'
import { lackPapers } from '@/components/application/steps'
import { paidPrivately, type OrderKind } from '@/components/booking/ordering/use-ordering'
import { leadsToNewPrices } from '@/components/flight/new-prices'
import { lackPassportData } from '@/components/flight/passports'
import { seatToRecord, type SeatForm } from '@/components/flight/seat'
import type { Step } from '@/components/form/checks'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { supplierRefusal } from '@/utils/flight/supplier'
import { modal } from '@/utils/ModalsManager'

/** A seat that somebody orders and pays alone: nothing of the company's is asked for, and nothing of it is sent. */

export const newSeatForm = (
  { selectedCabin, selectedFlightInfo, searchCondition }: ChosenCabin,
  isInter: boolean,
): SeatForm => ({
  search: searchCondition,
  flight: selectedFlightInfo,
  cabin: selectedCabin,
  isInter,
  travelApplyUsers: [...searchCondition.passengers],
})

export interface PrivateBooking extends FlightBooking {
  /** Whoever books, and flies. */
  userId: Id
  passengerType: string
  /** In words. */
  alipayType: string
  idType?: Id
  idNumber?: string
}

/**
 * Fields named after the spread replace those of the seat. The order's mobile number and papers
 * are those of the first traveller, while `passengerList` holds them all. An empty `idType`
 * becomes '0', and without a traveller the mobile and paper numbers stay undefined.
 */
export function toPrivateBooking(form: SeatForm): PrivateBooking {
  const { loginOrgId: cid, loginOrgName: cname, userId } = loginContext()
  const [traveller] = form.travelApplyUsers
  return {
    ...seatToRecord(form),
    cid,
    cname,
    userId,
    orderType: 'O',
    corpPayType: 1,
    alipayType: getLan('personalPay'),
    paymentFlag: 'N',
    passengerType: 'ADULT',
    orderMobile: traveller?.mobilePhone,
    idType: traveller?.idType || '0',
    idNumber: traveller?.idNumber,
    passengerList: form.travelApplyUsers.map((one) => ({ ...one, userName: one.userCnName })),
  }
}

/**
 * Papers are checked here for domestic flights only; an international form passes the second step
 * at once.
 */
export const privateSteps: Step<SeatForm>[] = [
  lackPassportData,
  (form) => (form.isInter ? undefined : lackPapers({ form })),
]

/** The newest flights that people have paid themselves: among them stands whatever has just been ordered. */
export async function readNewest() {
  const { loginOrgId: cid, userId, mobilePhone: passengerMobile } = loginContext()
  // Only one page of ten is read, so an order further down isn't found.
  const query = { cid, userId, passengerMobile, corpPayType: 1, pageNum: 1, pageSize: 10 }
  return (await read.getFlightOrderList(query))?.rows ?? []
}

/**
 * `paidPrivately` comes first so that the members below replace its own. The form is kept for
 * `tellRefusal`, which needs more than the reason.
 */
export const privateBooking = (form: SeatForm): OrderKind<PrivateBooking, PrivateBooking> => ({
  ...paidPrivately,
  list: '/src/pages/package-personal/personal-order-list/personal-order-list/personal-order-list',

  async send(order) {
    const answer = await httpService.submitPrivateOrderBatchFlight(order)
    // `undefined` means that the platform accepted the order. What goes back is then the record
    // that was sent, not the answer; otherwise the refusal's text is made from the answer's data.
    if (refusal('submitPrivateOrderBatchFlight', answer) === undefined) return order
    throw new Refused(supplierRefusal(answer.data))
  },

  async tellRefusal(reason) {
    // The reason shows as a toast only if it hasn't led to new prices.
    if (!(await leadsToNewPrices(reason, form))) modal.showToast(reason)
  },

  // The flight's date is called `flightDate` in the record but is looked for as `startDate`.
  expected: (order) => ({
    contents: { orderType: 'O', flightNum: order.flightNum, startDate: order.flightDate },
    read: readNewest,
    // Whatever row is found, the result is the record that was sent, just as after a plain `send`.
    result: () => order,
  }),
})
