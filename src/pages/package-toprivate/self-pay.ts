/*
 * Gathers for each kind of order what its payment page needs: a component, a way to read the
 * order, and the people it is for. The page first calls `find` and then passes the order on to
 * `people`, which reads nothing more. Each `find` ends in `found`, so a missing order is treated
 * alike for all kinds.
 */
import type { Component } from 'vue'
import type { Id } from '@/api/records/common'
import type { PrivateFee } from '@/api/records/private-fee'
import { existing } from '@/api/refusal'
import { findFlightOrder } from '@/components/order/flight/record'
import SelfPaidFlight from '@/components/order/flight/self-paid-flight.vue'
import { findHotelOrder } from '@/components/order/hotel/read'
import { stayDataOf } from '@/components/order/hotel/stay'
import { traveller, type Person } from '@/components/order/people'
import { findTrainOrder, trainDataOf } from '@/components/order/train/record'
import SelfPaidRecuperation from '@/components/order/recuperation/self-paid-recuperation.vue'
import { guestOf, readStay } from '@/components/order/recuperation/stay'
import SelfPaidTrain from '@/components/order/train/self-paid-train.vue'
import { getLan } from '@/locales'
import { flightDataOf } from '@/utils/flight/order'
import SelfPaidStay from './components/self-paid-stay.vue'

/** What a kind of order brings to the page on which its traveller pays. */
export interface SelfPayKind {
  /** Shows the order, as its property `order`, and tells when it is to open. */
  view: Component
  /**
   * Usable as the `find` that readOwed expects.
   */
  find(id: Id): Promise<PrivateFee>
  people(order: PrivateFee): { title: string; people: Person[] }
}

/**
 * `satisfies` checks each entry and types its parameters, yet keeps the four keys known to
 * callers.
 */
export const selfPayKinds = {
  flight: {
    view: SelfPaidFlight,
    // `found` is declared at the end, which works because it is used only when `find` runs, after
    // the module has loaded.
    find: async (id) => found(await findFlightOrder(id)),
    people(order) {
      const {
        passengerName: name,
        passengerMobile: mobilePhone,
        idNumber,
        idType,
      } = flightDataOf(order as never)
      // The flight's own data leads; the order's passenger name only fills in for a missing one.
      const person = { name: name ?? order.passengerName, mobilePhone, idNumber, idType }
      return { title: getLan('toPrivate.flightPassenger'), people: [traveller(person)] }
    },
  },
  hotel: {
    view: SelfPaidStay,
    find: async (id) => found(await findHotelOrder(id)),
    // Lists all guests, where the other kinds show one person. Without guests the list is empty.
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
      // With no passengers `first` is undefined; spreading that adds nothing, and the name comes
      // from the order.
      const [first] = trainDataOf(order).passengerList ?? []
      const person = { ...first, name: first?.userCnName ?? order.passengerName }
      return { title: getLan('toPrivate.trainPassenger'), people: [traveller(person)] }
    },
  },
  recuperation: {
    view: SelfPaidRecuperation,
    async find(id) {
      const stay = await readStay(id)
      // The stay's reason is under `travelReason`, and is copied to `reason`.
      return found({ ...stay, reason: stay.travelReason })
    },
    people: (order) => ({ title: getLan('recuperation.travelerLabel'), people: [guestOf(order as object)] }),
  },
} satisfies Record<string, SelfPayKind>

const found = (order: unknown): PrivateFee => existing(order) as PrivateFee
