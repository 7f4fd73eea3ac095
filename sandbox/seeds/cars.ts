import type { Seed } from './seed.ts'

export const cars: Seed = {
  menus: { home: ['useCar', 'carApply'], my: ['useCarOrder'] },
}
