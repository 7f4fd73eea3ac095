import { memory } from './platform.ts'

/** How often people may visit their families each year. 孙淼 lives with hers. */
const usual = 2
const others: Record<string, number> = { 2005: 0 }

export const visitsOf = memory(
  () =>
    (userId: string): number =>
      others[userId] ?? usual,
)
