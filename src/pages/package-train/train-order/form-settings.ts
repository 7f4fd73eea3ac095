import type { TrainBooking } from '@/api/records/train-booking'
import type { Decide } from '@/components/booking/ordering/conflicts'
import type { OrderKind } from '@/components/booking/ordering/use-ordering'
import type { Step } from '@/components/form/checks'
import { getLan } from '@/locales'
import { showBooked } from './booked'
import { trainBooking } from './kind'
import { loadOrder } from './load'
import type { TrainOrderForm } from './order-form'
import { bookingSteps } from './steps'

/** In what booking a seat and changing a ticket differ; both fill in the same form. */
export interface OrderFormSettings {
  title(): string
  /** What the sum at the lower edge is, where it isn't what has to be paid. */
  sumName?: string
  load(form: TrainOrderForm): Promise<unknown>
  steps(decide: Decide): Step<TrainOrderForm>[]
  kind(form: TrainOrderForm): OrderKind<TrainBooking, TrainBooking>
  done(sent: TrainBooking, form: TrainOrderForm): Promise<unknown>
  /** Another application takes the place of the one that the order has. */
  chooseApplication?(form: TrainOrderForm): Promise<unknown>
}

export const bookingSettings: OrderFormSettings = {
  title: () => getLan('train_order.navBarTitle'),
  load: loadOrder,
  steps: bookingSteps,
  kind: trainBooking,
  done: showBooked,
}
