import type { Component } from 'vue'
import type { Id } from '@/api/records/common'
import type { PrivateFee } from '@/api/records/private-fee'
import { codeIs } from '@/api/result'
import { existing } from '@/api/refusal'
import { findFlightOrder } from '@/components/order/flight/record'
import SelfPaidFlight from '@/components/order/flight/self-paid-flight.vue'
import { findHotelOrder } from '@/components/order/hotel/read'
import { stayDataOf } from '@/components/order/hotel/stay'
import type { TripOfOrder } from '@/components/order/order-trip.vue'
import { traveller, type Person } from '@/components/order/people'
import { findTrainOrder, trainDataOf } from '@/components/order/train/record'
import SelfPaidRecuperation from '@/components/order/recuperation/self-paid-recuperation.vue'
import { guestOf, readStay } from '@/components/order/recuperation/stay'
import SelfPaidTrain from '@/components/order/train/self-paid-train.vue'
import { wasPaidHere } from '@/components/payment/paid-here'
import { getLan } from '@/locales'
import { looseEqual } from '@/utils/commonUtil'
import { flightDataOf } from '@/utils/flight/order'
import { sumOf } from '@/utils/money'
import { ownOf, readFees, readGroup } from './calls'
import { dueOf, feeStatus, isTakenOver, isWhole, linesOf, tabs, type FeeLine } from './fees'
import SelfPaidStay from './components/self-paid-stay.vue'

/** What a kind of order brings to the page on which its traveller pays. */
export interface SelfPayKind {
  /** Shows the order, as its property `order`, and tells when it is to open. */
  view: Component
  find(id: Id): Promise<PrivateFee>
  people(order: PrivateFee): { title: string; people: Person[] }
}

export const selfPayKinds = {
  flight: {
    view: SelfPaidFlight,
    find: async (id) => found(await findFlightOrder(id)),
    people(order) {
      const {
        passengerName: name,
        passengerMobile: mobilePhone,
        idNumber,
        idType,
      } = flightDataOf(order as never)
      const person = { name: name ?? order.passengerName, mobilePhone, idNumber, idType }
      return { title: getLan('toPrivate.flightPassenger'), people: [traveller(person)] }
    },
  },
  hotel: {
    view: SelfPaidStay,
    find: async (id) => found(await findHotelOrder(id)),
    people: (order) => ({
      title: getLan('toPrivate.hotelCheckiner'),
      people: (stayDataOf(order).checkiners ?? []).map(({ checkinerName, checkinerPhone, idNumber }) =>
        traveller({ name: checkinerName, mobilePhone: checkinerPhone, idNumber }),
      ),
    }),
  },
  train: {
    view: SelfPaidTrain,
    find: async (id) => found(await findTrainOrder(id)),
    people(order) {
      const [first] = trainDataOf(order).passengerList ?? []
      const person = { ...first, name: first?.userCnName ?? order.passengerName }
      return { title: getLan('toPrivate.trainPassenger'), people: [traveller(person)] }
    },
  },
  recuperation: {
    view: SelfPaidRecuperation,
    async find(id) {
      const stay = await readStay(id)
      return found({ ...stay, reason: stay.travelReason })
    },
    people: (order) => ({ title: getLan('recuperation.travelerLabel'), people: [guestOf(order as object)] }),
  },
} satisfies Record<string, SelfPayKind>

const found = (order: unknown): PrivateFee => existing(order) as PrivateFee

/** Yuan: no cashier takes less. */
const LEAST = 0.01

export interface Owed {
  order: PrivateFee & TripOfOrder
  due: PrivateFee[]
  lines: FeeLine[]
  /** Approvers still think about these. */
  underReview: PrivateFee[]
  /** Nothing is due any more, and the company hasn't borne it. */
  isPaid: boolean
  /** Paid on this phone, and not yet known to the platform. */
  isOnItsWay: boolean
}

export async function readOwed(kind: SelfPayKind, id: Id): Promise<Owed> {
  const order = await kind.find(id)
  const [group, ...lists] = await Promise.all([
    readGroup(order),
    readFees(tabs.open),
    readFees(tabs.inReview),
  ])
  const listed = lists.flat().filter((row) => group.some(({ id }) => looseEqual(id, row.id)))
  // Of what was taken over, more is due than what the list names.
  const perhapsDue = listed.some(isTakenOver)
    ? group
    : group.filter((one) => listed.some(({ id }) => looseEqual(id, one.id)))
  const all = dueOf(order, await ownOf(order, perhapsDue), listed)
  const open = all.filter((one) => !wasPaidHere(one.id))
  // What comes back after a refund is nothing that somebody could pay.
  const isDue = sumOf(linesOf(open).map(({ amount }) => amount)) >= LEAST
  const due = isDue ? open : []
  return {
    order,
    due,
    lines: linesOf(due),
    underReview: due.filter((one) => !isWhole(one) && codeIs(one.corpPersonStatus, feeStatus.inReview)),
    isPaid:
      !all.length &&
      group.some((one) => looseEqual(one.id, id) && codeIs(one.corpPersonStatus, feeStatus.paid)),
    isOnItsWay: !open.length && all.length > 0,
  }
}
