/*
 * Supplies the ordering run with what is particular to booking a seat: who is admitted, whether
 * approval is needed, how the order goes out and how it is found again. The form is shared by all
 * of it. `admit` turns the form into an order for the admitted travellers, and the other methods
 * work from that order. It also leaves the ids of earlier orders in `form.knownOrders`, which
 * `arrival` hands on so that a new order can be told from an old one.
 */
import httpService from '@/api'
import { read } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import type { BookedTraveller } from '@/api/records/flight-booking'
import type { FlightOrder } from '@/api/records/flight-order'
import { existing, refusal, Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { needsApproval } from '@/components/booking/charge/approval'
import { chargeTrace } from '@/components/booking/charge/record'
import { bookedAmong } from '@/components/booking/ordering/conflicts'
import type { OrderKind } from '@/components/booking/ordering/use-ordering'
import { leadsToNewPrices } from '@/components/flight/new-prices'
import { fareOf, withFare } from '@/components/flight/seat'
import { findFlightOrder } from '@/components/order/flight/record'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { billTypeTravel } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { supplierRefusal } from '@/utils/flight/supplier'
import { modal } from '@/utils/ModalsManager'
import { added, rowsBefore } from '@/utils/sending-once'
import { wholeList } from '@/utils/whole-list'
import { engineModelOf } from './engine-model'
import { isApprovedAlways, type FlightOrderForm } from './order-form'
import { toOrder, type FlightOrderBill } from './record'
import { readCollisions } from './steps'

export interface BookedFlight {
  order: FlightOrderBill
  message: string
}

/**
 * Serves `admit` before sending and `arrival` afterwards, so the ids of both readings come from
 * the same list and can be compared.
 */
function readAllFlights(): Promise<readonly FlightOrder[]> {
  const { loginOrgId: cid, userId, mobilePhone: passengerMobile } = loginContext()
  return wholeList(({ page: pageNum, size: pageSize }) =>
    read.getFlightOrderList({ pageNum, pageSize, cid, userId, passengerMobile, corpPayType: 0 }),
  )
}

export const flightBooking = (form: FlightOrderForm): OrderKind<FlightOrderBill, BookedFlight> => ({
  billType: billTypeTravel.flight,
  list: '/src/pages/package-flight/flight-order-list/flight-order-list',

  async admit(order) {
    // The list has to be read before anything is sent: read later, it could hold the new order
    // already, which would then count as an old one.
    const [answer, listed] = await Promise.all([
      httpService.checkFlightOrderBeforeSubmit(order),
      rowsBefore(readAllFlights),
    ])
    // Ids left by `readCollisions` are kept and the listed ones appended, duplicates included: [4,
    // 7] and rows 7, 9 give [4, 7, 7, 9]. When `rowsBefore` yields nothing, the earlier ids go
    // too, and `knownOrders` is left unset.
    form.knownOrders = listed && [...(form.knownOrders ?? []), ...listed.map(({ id }) => id)]
    const { data } = answer
    // Any code but 200, and an answer without a list, counts as nobody admitted and ends in the
    // refusal below.
    const admitted = codeIs(data, 200) ? (data?.canBookList ?? []) : []
    if (!admitted.length) {
      const refused = data?.msg || refusal('checkFlightOrderBeforeSubmit', answer)
      const reason = refused || getLan('services.servicesError')
      // The alert comes only where `leadsToNewPrices` hasn't dealt with the reason. It isn't
      // awaited, so `admit` returns without waiting for it to be closed.
      if (!(await leadsToNewPrices(reason, form))) void modal.showAlert(getLan('tips'), reason)
      return undefined
    }
    const isAdmitted = ({ userId }: { userId?: unknown }) =>
      admitted.some((one) => looseEqual(one.userId, userId))
    const others = form.travelApplyUsers.filter((one) => !isAdmitted(one))
    // Of three travellers with two admitted, the third is named in the question. A no ends in
    // `undefined`, just as a full refusal does.
    if (others.length && !(await goesOnWithout(others.map(({ userCnName }) => userCnName ?? ''))))
      return undefined
    // The form keeps everybody who was chosen; only the order is cut down.
    const travellers = form.travelApplyUsers.filter(isAdmitted)
    // True where the platform marks somebody as over the standard although the seat itself is
    // known to be within it. Only a change puts this on the order.
    const isCleared = isWithinStandard(form) && admitted.some(({ isOver }) => isOn(isOver))
    return {
      ...toOrder(form, travellers),
      ...(form.change && isCleared && { isOverPrize: 'false' }),
      passengerList: travellers.map((one) => marked(one, admitted, form)),
    }
  },

  // Judged by the order, not the form: its `isOver` marks have been through `marked`, so a
  // traveller cleared there no longer makes the order special. An emergency reason does so by
  // itself.
  needsApproval: ({ passengerList = [], emergencyResaon }) =>
    needsApproval(form, {
      isSpecial: passengerList.some(({ isOver }) => isOn(isOver)) || !!emergencyResaon,
      isAlways: isApprovedAlways(form),
    }),

  engineModel: (order) => engineModelOf(order, form),

  send: (order) => sendOrder('getFlightSubmitOrder', order, form),

  async tellRefusal(reason) {
    if (!(await leadsToNewPrices(reason, form))) modal.showToast(reason)
  },

  /** The orders that would collide needn't name tickets in review, or being issued; in the list a new one may show later. */
  arrival(order) {
    const departure = { startDate: order.flightDate, takeoffTime: order.takeoffTime }
    return added({
      async among() {
        const [found, listed] = await Promise.all([readCollisions(order), readAllFlights()])
        return [...found.flatMap((one) => bookedAmong(one, 'flight', departure)), ...listed]
      },
      maker: 'userId',
      facts: departure,
      details: {
        // A row of the list doesn't settle it: the full order is read by its id, and its fare,
        // charge and reasons are compared with what was sent.
        read: async ({ id }) => withFare(existing(await findFlightOrder(id))),
        facts: { ...fareOf(order), ...chargeTrace(order), ...reasonsIn(order) },
      },
      known: form.knownOrders,
      // An order that is found again comes without the answer to its sending, so there is no
      // message to pass on.
      result: () => ({ order, message: '' }),
    })
  },
})

export async function sendOrder(
  call: 'getFlightSubmitOrder' | 'saveflightChangeApplyData',
  order: FlightOrderBill,
  { attachmentData }: FlightOrderForm,
): Promise<BookedFlight> {
  const pictureData = attachmentData.map(({ base64Content }) => base64Content)
  const answer = await httpService[call]({ ...order, ...(pictureData.length && { pictureData }) })
  // `refusal` only decides whether the call failed; the text that is thrown comes from
  // `supplierRefusal`.
  if (refusal(call, answer) !== undefined) throw new Refused(supplierRefusal(answer.data))
  return { order, message: answer.data?.message ?? '' }
}

/** As its order names them. */
const reasonsIn = ({ zuidi, tiqian, emergencyResaon }: FlightOrderBill) => ({
  noLowestReason: zuidi,
  noDueReason: tiqian,
  emergencyResaon,
})

/** Some may not have this seat. They aren't left behind unsaid. */
async function goesOnWithout(names: string[]): Promise<boolean> {
  modal.hideLoading()
  const text = `${names.join('、')}不可预订，是否继续为其余出行人预订？`
  return (await modal.showConfirm(getLan('tips'), text)).confirm
}

/** The page knows more than the platform's table: a seat no dearer than the train is within the standard. */
const isWithinStandard = ({ cabin }: FlightOrderForm): boolean =>
  !isOn(cabin.isOver) && (cabin.isOver as unknown) !== undefined

/** What the platform says of somebody counts, and what it leaves out, such as papers, stays as it was chosen. */
function marked(
  traveller: Traveller,
  admitted: readonly BookedTraveller[],
  form: FlightOrderForm,
): BookedTraveller {
  // Somebody is found here because `admit` passes only travellers picked by this same comparison.
  // With anybody else the destructuring would throw.
  const { isOver, rankId, rankName } = admitted.find((one) => looseEqual(one.userId, traveller.userId))!
  // Later entries win. If the platform says over and the cabin's `isOver` is false, the traveller
  // ends up with false; if the cabin's is undefined, the platform's mark stands.
  return {
    ...traveller,
    rankId: rankId ?? traveller.rankId,
    rankName: rankName ?? traveller.rankName,
    isOver,
    isOverPrize: 'true',
    ...(isWithinStandard(form) && { isOver: false }),
    isDifferentCity: form.cityLimit,
    userName: traveller.userCnName,
  }
}
