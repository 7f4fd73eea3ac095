/*
 * Turns a chosen cabin into the record of a seat that the traveller pays, either new or in
 * exchange for a ticket. The form starts from the search, passes the checks in `privateSteps`, and
 * is then joined with the login to make the record.
 */
import type { Id } from '@/api/records/common'
import type { ChosenCabin, FlightBooking } from '@/api/records/flight-booking'
import type { FlightOrder } from '@/api/records/flight-order'
import { lackPapers } from '@/components/application/steps'
import { payerText } from '@/components/booking/charge/record'
import { changeFeeOf } from '@/components/flight/change-fee'
import { lackPassportData } from '@/components/flight/passports'
import { bookerToRecord, seatToRecord, type SeatForm } from '@/components/flight/seat'
import type { Step } from '@/components/form/checks'
import { loginContext } from '@/session'

/** A seat that somebody orders and pays alone: nothing of the company's is asked for, and nothing of it is sent. */

export interface PrivateForm extends SeatForm {
  /** The ticket that the new one takes the place of. */
  ticket?: FlightOrder
}

/**
 * The list of passengers is copied, so adding or removing one in the form leaves the search as it
 * was; the passengers themselves are shared with it.
 */
export const newSeatForm = (
  { selectedCabin, selectedFlightInfo, searchCondition }: ChosenCabin,
  isInter: boolean,
): PrivateForm => ({
  search: searchCondition,
  flight: selectedFlightInfo,
  cabin: selectedCabin,
  isInter,
  travelApplyUsers: [...searchCondition.passengers],
})

export interface PrivateBooking extends FlightBooking {
  /** Whoever books, and flies. */
  userId: Id
  changeTypeVal?: string
}

/**
 * The order of the spreads matters: what is set further down replaces fields of the same name from
 * the seat and the booker. Whether `form.ticket` is there decides between a new order, `O`, and a
 * change, `G`.
 */
export function toPrivateBooking(form: PrivateForm): PrivateBooking {
  const { loginOrgId: cid, loginOrgName: cname, userId } = loginContext()
  return {
    ...seatToRecord(form),
    ...bookerToRecord(form.travelApplyUsers[0]),
    cid,
    cname,
    userId,
    ...(form.ticket ? changeOf(form) : { orderType: 'O' as const }),
    corpPayType: 1,
    alipayType: payerText.self,
    paymentFlag: 'N',
    passengerList: form.travelApplyUsers.map((one) => ({ ...one, userName: one.userCnName })),
  }
}

/**
 * The numbers of the old order and ticket come from the search, not from `form.ticket`. The fee
 * hangs on `freeWillFlag`: for a cabin with a fee of 40, `Y` gives 40 and `N` gives 0.
 */
const changeOf = ({ search, cabin }: PrivateForm) => ({
  orderType: 'G' as const,
  billNum: search.billNum,
  ticketNum: search.ticketNum,
  changeTypeVal: search.changeTypeVal,
  freeWillFlag: search.freeWillFlag,
  preChangeFee: changeFeeOf(cabin, search.freeWillFlag),
})

export const privateSteps: Step<PrivateForm>[] = [lackPassportData, (form) => lackPapers({ form })]
