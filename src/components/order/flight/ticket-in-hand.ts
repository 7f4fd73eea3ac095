import httpService from '@/api'
import { read } from '@/api/read'
import { Refused } from '@/api/refusal'
import type { Id } from '@/api/records/common'
import type { FlightOrder, TicketReason } from '@/api/records/flight-order'
import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { loginContext } from '@/session'
import { ask } from '@/utils/asked'
import { isValidDate, momentText, readMoment } from '@/utils/date-format'
import { flightStatus, isIn, isTicketUsable } from '@/utils/flight/order'
import { initSensitiveWord } from '@/utils/sensitivewordfilter'
import { flightRefundsAreApproved } from '@/utils/company-settings/approval'
import { readSettings } from '@/utils/settings'
import { isPrivate } from '../paid-by'
import type { TicketInHand, TicketWish } from '../ticket/kind'
import { objectionToRequest } from './change-and-refund'
import { readFlightOrder } from './read'

export interface FlightTicket extends TicketInHand<FlightOrder> {
  /** "yyyy-MM-dd HH:mm:ss" of the platform: by it the fees rise. Until it has told it, the phone's clock has to do. */
  time(): string
  /** When the form was opened, by the same clock. */
  openedAt(): string
  /** Nobody agrees to a fee by a clock that may go wrong; but where the platform's can't be had, there is no other. */
  whenOnTime(): Promise<unknown>
  /** Somebody has to agree before it is given back. */
  isApproved(): Promise<boolean>
}

/** `isOwn`: the traveller has paid for it. Nobody else pays for its change, whatever address leads here. */
export async function readTicketInHand(wish: TicketWish, id: Id, isOwn: boolean): Promise<FlightTicket> {
  const opening = timestamp()
  const reading = readFlightOrder(id)
  const clock = ask(readLead)
  // Of a private ticket nobody asks why, and the company has nobody agree.
  const reasons = ask(async () => (isOwn ? [] : readReasons(wish, (await reading).source)))
  const approval = ask(async () => !isOwn && (await readSettings({ isOn: flightRefundsAreApproved })).isOn)
  initSensitiveWord()
  const order = await reading
  // Somebody else, or this person a moment ago, has asked for it already. Of one that is being cancelled the ticket is void.
  const isBeingCancelled = wish === 'refund' && isIn(order, flightStatus.cancelling)
  if (!isBeingCancelled && !(isIn(order, flightStatus.issued) && isTicketUsable(order)))
    throw new Refused(wish === 'refund' ? getLan('flight_error_result.noAllowRefund') : '订单不允许改签')
  if (isPrivate(order) !== isOwn) throw new Refused('请从订单中办理该机票的退改')
  const objection = await objectionToRequest(order, wish)
  if (objection) throw new Refused(objection.text)
  const timeAt = (moment: number) => momentText(moment + (clock.data ?? 0))
  return {
    order,
    reasons: reasons.known,
    isApproved: approval.known,
    time: () => timeAt(timestamp()),
    openedAt: () => timeAt(opening),
    whenOnTime: () => clock.known().catch(() => undefined),
  }
}

async function readReasons(wish: TicketWish, source?: string): Promise<TicketReason[]> {
  const query = { cid: loginContext().loginOrgId, source }
  const data = await (wish === 'refund'
    ? read.getFlightRefundReasonTMC(query)
    : read.getFlightChangeReasonTMC(query))
  return Array.isArray(data) ? data : []
}

/** By how many milliseconds the platform's clock is ahead of the phone's. */
async function readLead(): Promise<number> {
  const { data } = await httpService.getSystemNowTime({})
  const there = readMoment(data ?? '')
  return isValidDate(there) ? there.getTime() - timestamp() : 0
}
