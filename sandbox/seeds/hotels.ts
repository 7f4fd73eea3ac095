import type { Seed } from './seed.ts'

export const hotels: Seed = {
  parameters: {
    everyCompany: { HOTEL_OVER_STANDARD_CONTROL: '0', IS_OPEN_HOUR_ROOM_RESERVATION: 'true' },
  },
  menus: { home: ['hotel'], my: ['hotelOrder', 'hotelCollect'] },
}
