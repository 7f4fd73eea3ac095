import { asks, type Area } from '../area.ts'

/** Nobody has booked anything yet: whichever order is asked for, there is none. */
export const orders: Area = {
  members: {
    '/travel/orderCreate/findOrder': asks(['id'], () => ({})),
  },
}
