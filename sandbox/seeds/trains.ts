import type { Seed } from './seed.ts'

export const trains: Seed = {
  parameters: {
    everyCompany: {
      TRAIN_EXCEED_STANDARD: 'true',
      CAN_TAKE_TRAIN: 'true',
      IS_OPEN_TRAIN_BOOKING: 'true',
      APPLY_STRONGLY_RELATE_CONTROL_TRAIN: '2',
      APPLY_ADVANCE_DAY_TRAIN: '2',
      APPLY_BACK_DAY_TRAIN: '1',
    },
    /** 远桥贸易 has seats held first, and paid when somebody confirms them. */
    1002: { ENABLE_TRAIN_POST_PAY: 'true' },
  },
  menus: {
    home: ['train'],
    my: ['trainOrder', 'alternateOrder'],
    forOutsiders: ['train', 'trainOrder'],
  },
}
