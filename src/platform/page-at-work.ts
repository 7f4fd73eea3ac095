import type { Page } from './navigation'

/**
 * Whose code runs. A page's life, its components, its events and a person's touch start it; `build/own-page.ts` has every
 * async function take its page up again after each `await`.
 */
let atWork: Page | undefined
/** Tells whose code starts, where nothing else does. */
let find = (): Page | undefined => undefined
export const setPageFinder = (given: typeof find): void => void (find = given)

export const currentPage = (): Page | undefined => atWork ?? find()

export function runAs<T>(page: Page | undefined, work: () => T): T {
  const before = atWork
  atWork = page
  try {
    return work()
  } finally {
    atWork = before
  }
}

/** Once for each run of an async function: between `out` and `back` others are at work. */
export function keepPage() {
  const page = currentPage()
  let before = atWork
  let isOut = false
  return {
    out<T>(awaited: T): T {
      atWork = before
      isOut = true
      return awaited
    },
    /** Does nothing where the function never stopped, as after an error of its own. */
    back<T>(result?: T): T {
      if (isOut) {
        before = atWork
        atWork = page
      }
      isOut = false
      return result as T
    },
    end(): void {
      if (!isOut) atWork = before
    },
  }
}
