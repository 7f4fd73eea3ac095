/*
 * Turns the form into the flat record that the platform's checks and the booking calls take.
 * `toOrder` merges parts made by the charge and seat helpers with the form's own fields, and
 * `changeOf` adds what only a changed ticket has. Nothing is written back to the form.
 */
import type { TravelApply, Traveller } from '@/api/records/application'
import type { FlightBooking } from '@/api/records/flight-booking'
import { chargeToRecord, payerText } from '@/components/booking/charge/record'
import { changeFeeOf } from '@/components/flight/change-fee'
import { bookerToRecord, seatToRecord } from '@/components/flight/seat'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import type { ChangeChoice, FlightOrderForm } from './order-form'

export type FlightOrderBill = FlightBooking & Partial<Omit<TravelApply, keyof FlightBooking>>

/** What is sent to each check and to book: for these travellers, which may be fewer than were chosen. */
export function toOrder(
  form: FlightOrderForm,
  travellers: readonly Traveller[] = form.travelApplyUsers,
): FlightOrderBill {
  const { reasons, userInfo } = form
  const { loginOrgId: cid, loginOrgName: cname, userId } = loginContext()
  // Looked up among everybody chosen, not just `travellers`. If the booker isn't flying, this is
  // undefined: at home the `idType` is then overwritten with undefined, abroad `userInfo` stays as
  // it is.
  const flying = form.travelApplyUsers.find((one) => looseEqual(one.userId, userId))
  return {
    ...chargeToRecord(form, travellers),
    cid,
    cname,
    userId,
    userCnName: userInfo?.userCnName,
    ...bookerToRecord({ ...userInfo, ...(form.isInter ? flying : { idType: flying?.idType }) }),
    orderType: form.change ? 'G' : 'O',
    corpPayType: 0,
    alipayType: payerText.company,
    paymentFlag: 'N',
    ...seatToRecord(form),
    remark: form.remark,
    ...reasons,
    trainPriceCompare: true,
    isBuyInsure: form.isInsured ? 1 : 0,
    ...changeOf(form),
    passengerList: travellers.map((traveller) => ({ ...traveller, userName: traveller.userCnName })),
  }
}

function changeOf({ change, cabin, search }: FlightOrderForm) {
  // An empty object adds no keys, so a new booking carries no trace of a change.
  if (!change) return {}
  const { changeReasonVal, changeRemarkVal, changeReasonCode, freeWillFlag } = change.choice
  return {
    billNum: search.billNum,
    ticketNum: search.ticketNum,
    explain: changeReasonText(change.choice),
    changeReason: changeReasonVal,
    rcExplain: changeRemarkVal,
    changeReasonCode,
    freeWillFlag,
    preChangeFee: changeFeeOf(cabin, freeWillFlag),
  }
}

/**
 * Either part may be missing: "A" and "B" give "A：B", "A" alone stays "A" without the colon.
 */
export const changeReasonText = ({ changeReasonVal, changeRemarkVal }: ChangeChoice): string =>
  [changeReasonVal, changeRemarkVal].filter(Boolean).join('：')
