import type { Seed } from './seed.ts'

/** Whoever has it is invited by a popup at the start: in one company, that is enough to try it. */
export const yearReport: Seed = { menus: { companies: ['1002'], my: ['dataAnalysis'] } }
