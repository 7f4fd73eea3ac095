import { engineModel } from '@/components/booking/charge/approval'
import { billTypeTravel } from '@/utils/common'
import { isApprovedAlways, type FlightOrderForm } from './order-form'
import type { FlightOrderBill } from './record'

/** What the workflow engine's rules know of a flight, beside what they know of any booking. */
export const engineModelOf = (
  order: FlightOrderBill,
  form: FlightOrderForm,
  isAlways = isApprovedAlways(form),
): Record<string, unknown> => ({
  ...engineModel(form, {
    ...order,
    billType: billTypeTravel.flight,
    people: order.passengerList ?? [],
    isAlways,
  }),
  discount: order.discount,
  cabinName: order.cabinName,
  cabinGrade: order.cabin,
  noDueReason: order.tiqian,
  noLowestReason: order.zuidi,
  overproofReason: order.chaobiao,
})
