import type { Seed } from './seed.ts'

export const hotels: Seed = {
  parameters: {
    everyCompany: {
      APPLY_STRONGLY_RELATE_CONTROL_HOTEL: '2',
      APPLY_ADVANCE_DAY_HOTEL: '2',
      APPLY_BACK_DAY_HOTEL: '1',
      BRAND_INTERFACE_CONTROL: 'true',
      HOTEL_MANDATORY_CONTROL: 'true',
      HOTEL_OVER_STANDARD_CONTROL: '0',
      IS_DISP_SUPPORT_INVOICE: 'true',
      IS_OPEN_HOUR_ROOM_RESERVATION: 'true',
    },
  },
  menus: { home: ['hotel'], my: ['hotelOrder', 'hotelCollect'] },
}
