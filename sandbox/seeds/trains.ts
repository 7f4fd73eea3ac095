import type { Seed } from './seed.ts'

export const trains: Seed = {
  parameters: { everyCompany: { TRAIN_EXCEED_STANDARD: 'true' } },
  menus: {
    home: ['train'],
    my: ['trainOrder', 'alternateOrder'],
    forOutsiders: ['train', 'trainOrder'],
  },
}
