/*
 * Makes the train order form serve for changing a ticket. It keeps the booking form's kind and
 * overrides what differs: the request, how the new order is recognised, and where the person goes
 * afterwards. load must run first, since the ticket and the reason it puts into form.change are
 * read by the checks and by the arrival. The charge object is shared by loading, the steps and the
 * choice of an application.
 */
import type { TrainBooking } from '@/api/records/train-booking'
import { chargeOfTicket } from '@/components/booking/charge/changed-ticket'
import type { OrderKind } from '@/components/booking/ordering/use-ordering'
import type { Step } from '@/components/form/checks'
import { showResult } from '@/components/order/result/outcome'
import { successorOf } from '@/components/order/ticket/another-ticket'
import { tellTrainChanged } from '@/components/order/train/actions'
import { forgetChangeReason, readChangeReason } from '@/components/order/train/change-reason'
import { findTrainOrder } from '@/components/order/train/record'
import { findTicket } from '@/components/order/train/ticket-in-hand'
import { getLan } from '@/locales'
import { billTypeTravel } from '@/utils/common'
import { modal } from '@/utils/ModalsManager'
import { added } from '@/utils/sending-once'
import { isHeldAtOnce, showHeld, shownTrain, tipOf, tripOf } from '../train-order/booked'
import type { OrderFormSettings } from '../train-order/form-settings'
import { engineModelOf, rideOf, sendOrder, trainBooking } from '../train-order/kind'
import { loadOrder } from '../train-order/load'
import type { TrainOrderForm } from '../train-order/order-form'
import { readBooked } from '../train-order/other-orders'
import { objectionTo, platformSteps, seatSteps } from '../train-order/steps'

const charge = chargeOfTicket<TrainOrderForm>({
  kind: 'train',
  billTypeID: billTypeTravel.train,
  newDay: ({ search }) => search.date,
})

async function load(form: TrainOrderForm): Promise<void> {
  // The search must hold a ticket here. Both are read at the same time, and if either fails the
  // form doesn't load.
  const [order] = await Promise.all([findTicket(form.search.ticket!.id), loadOrder(form)])
  const { changeReasonVal: reason, changeRemarkVal: explanation } = readChangeReason()
  // Set before the charge is handed the form, so the ticket is there from then on.
  form.change = { order, reason, explanation }
  await charge.keep(form)
}

/** On another phone it may have been changed or given back since the search for a train began. */
const isTicketGone: Step<TrainOrderForm> = ({ change }) => objectionTo(() => findTicket(change!.order.id))

/**
 * The spread comes first, so that the members below it replace those of an ordinary booking.
 */
const trainChange = (form: TrainOrderForm): OrderKind<TrainBooking, TrainBooking> => ({
  ...trainBooking(form),
  isChange: true,
  engineModel: (order) => engineModelOf(order, form, true),
  send: (order) => sendOrder('submitChangeTrainOrder', order, form),

  arrival(order) {
    const { order: ticket } = form.change!
    // The new order is found from the old ticket through its changeOrderId, with the travellers'
    // booked orders as candidates.
    const next = successorOf(ticket, 'changeOrderId', findTrainOrder, () => readBooked(form))
    return added({
      ...next,
      known: [...next.known, ...(form.knownOrders ?? [])],
      facts: rideOf(order),
      details: {
        read: ({ id }) => findTrainOrder(id),
        facts: { changeReason: order.changeReason, rcExplain: order.rcExplain },
      },
      result: () => order,
    })
  },
})

/**
 * A held order that finds no seats keeps the reason for the next attempt; in the other cases it is
 * forgotten. Orders held at once don't reach the result page, because showHeld does its own
 * navigation.
 */
async function showChanged(order: TrainBooking, form: TrainOrderForm): Promise<unknown> {
  tellTrainChanged()
  const road = '/src/pages/package-train/train-apply-change/train-apply-change'
  // Whoever got no seat looks for another train, for the same reason.
  if (await isHeldAtOnce(order, form)) return (await showHeld(form, road)) && forgetChangeReason()
  forgetChangeReason()
  modal.showToast(getLan('orderSuccess'))
  return showResult(
    {
      type: 'train',
      done: 'changed',
      order: shownTrain(order.flightdata),
      tip: tipOf(order, form),
      trip: tripOf(order),
    },
    road,
  )
}

export const changeSettings: OrderFormSettings = {
  title: () => getLan('train_order_change.navBarTitle'),
  sumName: '新票总价',
  load,
  // The charge's cities come first, then the seats. Whether the ticket still stands is asked late,
  // right before the platform's own steps, so that the answer is fresh.
  steps: (decide) => [
    charge.areCitiesNoted,
    ...seatSteps,
    isTicketGone,
    ...platformSteps(decide, charge.isOutside),
  ],
  kind: trainChange,
  done: showChanged,
  chooseApplication: charge.chooseApplication,
}
