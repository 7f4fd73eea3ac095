import { onBeforeUnmount, watch } from 'vue'
import type { FlightOrder } from '@/api/records/flight-order'
import { flightStatus, isIn } from '@/utils/flight/order'

const LOOKS = 10
const STEP = 3000

/** Whoever has just booked waits to pay: airlines take some seconds to hold a seat, and the page looks again by itself. */
export function awaitSeat(orders: () => readonly (FlightOrder | undefined)[], refresh: () => unknown): void {
  let looks = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  watch(orders, (shown) => {
    clearTimeout(timer)
    const isHolding = shown.some((order) => order && isIn(order, flightStatus.holding))
    if (isHolding && looks++ < LOOKS) timer = setTimeout(refresh, STEP)
  })
  onBeforeUnmount(() => clearTimeout(timer))
}
