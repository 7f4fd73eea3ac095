import type { FlightOrder } from '@/api/records/flight-order'
import type { BillState } from '@/components/text/corner-state/corner-state'
import { billTypeTravel, orderType } from '@/utils/common'

/** By this badges know how a flight order stands. */
export const stateOf = (order: FlightOrder): BillState => ({
  type: order.orderType === orderType.G ? billTypeTravel.flightChange : billTypeTravel.flight,
  billStatus: order.orderStatus,
  aprvStatus: order.aprvStatus,
  corpPayType: order.corpPayType,
  corpPersonType: order.corpPersonType,
})
