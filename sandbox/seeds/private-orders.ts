/*
 * Puts personal orders into the menu and gives the demo one unpaid hotel night, 30 days away.
 * `personPayAmount` equals `totalAmount`, so nothing of the 420 is left for the company, and
 * `createDate` is the moment the demo is built.
 */
import { dayFromNow, stamp } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import type { Seed } from './seed.ts'

export const privateOrders: Seed = {
  parameters: { 1001: { ENABLE_OOTPF_PERSONAL: 'true' } },
  menus: { my: ['personalFlightOrder', 'personalHotelOrder', 'personalActivityOrder'] },
  demo: () => ({
    orders: [
      // Its guest still has to pay for all of it.
      {
        typeId: orderKind.hotel,
        startDate: dayFromNow(30),
        endDate: dayFromNow(31),
        orderStatus: '3',
        payStatus: '0',
        createDate: stamp(),
        corpPayType: 1,
        totalAmount: 420,
        personPayAmount: 420,
      },
    ],
  }),
}
