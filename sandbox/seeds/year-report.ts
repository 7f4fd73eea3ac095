import type { Seed } from './seed.ts'

export const yearReport: Seed = { menus: { my: ['dataAnalysis'] } }
