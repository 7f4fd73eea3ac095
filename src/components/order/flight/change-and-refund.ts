import httpService from '@/api'
import type { SupplierVerdict } from '@/api/records/flight-checks'
import type { FlightOrder } from '@/api/records/flight-order'
import { codeIs } from '@/api/result'
import { getLan, textsOf } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { orderTypeId } from '@/utils/common'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { flightDataOf } from '@/utils/flight/order'
import { ticketRefusal } from '@/utils/flight/supplier'
import { gate, type Objection } from '@/utils/gates/gate'
import { hotlineText } from '@/utils/hotline'
import { withLoading } from '@/utils/ModalsManager'
import { isTripClosed } from '../closed-trip'
import { isPrivate } from '../paid-by'
import { objectionOfTraveller } from '../ticket/confirmed'
import type { TicketWish } from '../ticket/kind'

/**
 * The ways into a change and a refund. What keeps a person from them is told before their form opens; the form finds
 * the order in its address.
 */

/** Of tickets that companies pay, this supplier changes none, and sees by itself whether one can be given back. */
const DIZ = '5-diz'

const refused = textsOf('flight_error_result')

/** Texts of both; `handleType` is the platform's word for what is wanted. */
const kinds = {
  refund: { abroad: 'trips.interNoRefund', handleType: 0 },
  change: { abroad: 'trips.interNoChange', handleType: 1 },
} as const

function objectionOf(
  { comfirmStatus, isInternational }: FlightOrder,
  wish: TicketWish,
): Objection | undefined {
  const objection = objectionOfTraveller({ comfirmStatus }, wish)
  if (objection || !isOn(isInternational)) return objection
  return { text: `${getLan(kinds[wish].abroad)}\n${getLan('notPickTicket.servicePhone')}${hotlineText()}` }
}

async function objectionOfPlatform(order: FlightOrder, wish: TicketWish): Promise<Objection | undefined> {
  const { orderNum, orignalNum, orderType, source } = order
  const { handleType } = kinds[wish]
  const question = { typeId: orderTypeId.flight, orderNum, orignalNum, orderType, source, handleType }
  const answer = await httpService.checkChangeOrRefund(question)
  const isAllowed = isNullOrUndefined(answer.code) || codeIs(answer, 200)
  return isAllowed ? undefined : { text: answer.message || getLan('services.servicesError') }
}

async function askSupplier(order: FlightOrder): Promise<SupplierVerdict | null> {
  const { orderNum, ticketNum, returnNum, startDate, flightNum = '', source, passengerName } = order
  const { cabin, takeoffPort, landingPort } = flightDataOf(order)
  return httpService.checkFlightOrderRefund({
    billNum: orderNum,
    ticketNum,
    returnNum,
    depDate: startDate,
    airlineCode: flightNum.slice(0, 2),
    classCode: cabin,
    depCode: takeoffPort,
    arrCode: landingPort,
    source,
    passengerName,
  })
}

function objectionOfSupplier(verdict: SupplierVerdict | null): Objection | undefined {
  const { returnCode, flag, message } = verdict ?? {}
  if (returnCode !== '0000') return { text: ticketRefusal(verdict), isToast: true }
  return looseEqual(flag, 1) ? undefined : { text: message || refused('noAllowRefund'), isToast: true }
}

/** The same for the form, which may have been opened by its address, or stood open since. */
export async function objectionToRequest(
  order: FlightOrder,
  wish: TicketWish,
): Promise<Objection | undefined> {
  if (await isTripClosed(order)) return { text: getLan('flight_apply_refund.notAllowOperate'), isToast: true }
  if (isPrivate(order)) return undefined
  if (wish === 'change' && order.source === DIZ)
    return { text: refused('internationNonsupport'), isToast: true }
  return objectionOf(order, wish)
}

const isChangeable = gate(
  async (order: FlightOrder) =>
    (await objectionToRequest(order, 'change')) ?? (await objectionOfPlatform(order, 'change')) ?? true,
)

export async function openChange(order: FlightOrder): Promise<void> {
  if (!isPrivate(order) && !(await withLoading(isChangeable(order)))) return
  await pageNav.navigateTo({
    url: isPrivate(order)
      ? `/src/pages/package-private/package-personal-flight/flight-apply-change/flight-apply-change?id=${order.id}`
      : `/src/pages/package-flight/flight-apply-change/flight-apply-change?id=${order.id}`,
  })
}

/** `fromPage` tells the form how far it has to go back. */
export async function openRefund(order: FlightOrder, fromPage = ''): Promise<void> {
  let estimatedCost = ''
  const isRefundable = gate(async () => {
    const objection =
      (await objectionToRequest(order, 'refund')) ??
      (isPrivate(order) ? undefined : await objectionOfPlatform(order, 'refund'))
    if (objection || (order.source === DIZ && !isPrivate(order))) return objection ?? true
    const verdict = await askSupplier(order)
    estimatedCost = String(verdict?.fee ?? '')
    return objectionOfSupplier(verdict) ?? true
  })
  if (!(await withLoading(isRefundable()))) return
  const query = `id=${order.id}&fromPage=${fromPage}` as const
  await pageNav.navigateTo({
    url: isPrivate(order)
      ? `/src/pages/package-private/package-personal-flight/flight-apply-refund/flight-apply-refund?${query}`
      : `/src/pages/package-flight/flight-apply-refund/flight-apply-refund?${query}`,
    // In the address it would outlive a reload, and by then another fee may be due.
    params: { estimatedCost },
  })
}
