import type { Page } from '@/platform/navigation'

/** The page of every decision that is under way: however often a button is pressed, it is taken once. */
const busyPages = new Set<Page | undefined>()

/** Undefined when another step of the page is under way. */
export async function oneStep<T>(page: Page | undefined, work: () => Promise<T>): Promise<T | undefined> {
  if (busyPages.has(page)) return undefined
  busyPages.add(page)
  try {
    return await work()
  } finally {
    busyPages.delete(page)
  }
}
