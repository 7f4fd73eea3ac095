import type { Decide } from '@/components/booking/ordering/conflicts'
import type { OrderKind } from '@/components/booking/ordering/use-ordering'
import type { Step } from '@/components/form/checks'
import { getLan } from '@/locales'
import type { AmountLine } from '@/utils/money'
import { showBooked } from './booked'
import { flightBooking, type BookedFlight } from './kind'
import { loadOrder } from './load'
import type { FlightOrderForm } from './order-form'
import type { FlightOrderBill } from './record'
import { bookingSteps } from './steps'

/** In what booking a seat and changing a ticket differ; both fill in the same form. */
export interface OrderFormSettings {
  title(): string
  /** What the sum at the lower edge is, where it isn't what has to be paid. */
  sumName?: string
  /** What has to be paid then. */
  due?(form: FlightOrderForm): { name: string; lines: AmountLine[] }
  load(form: FlightOrderForm): Promise<unknown>
  steps(decide: Decide): Step<FlightOrderForm>[]
  kind(form: FlightOrderForm): OrderKind<FlightOrderBill, BookedFlight>
  done(sent: BookedFlight, form: FlightOrderForm): Promise<unknown>
  /** Another application takes the place of the one that the order has. */
  chooseApplication?(form: FlightOrderForm): Promise<unknown>
}

export const bookingSettings: OrderFormSettings = {
  title: () => getLan('flight_order.navBarTitle'),
  load: loadOrder,
  steps: bookingSteps,
  kind: flightBooking,
  done: showBooked,
}
