/** Runs work while the phone has nothing better to do, or when patience ends. Not every browser tells when that is. */
export function whenIdle(work: () => unknown, patience = 3000): void {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(() => work(), { timeout: patience })
  else setTimeout(work, Math.min(patience, 500))
}

export const pause = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, milliseconds))

/** Resolves in the next task: what was queued in this one has run by then. */
export const nextTask = (): Promise<void> => pause(0)

const FRAME = 17
/** Runs work once nothing moves on the screen: in the midst of a movement a pause ends with the next frame. */
export function whenStill(work: () => unknown): void {
  if ('requestIdleCallback' in globalThis)
    requestIdleCallback((pause) => (pause.timeRemaining() > FRAME ? work() : whenStill(work)))
  else setTimeout(work, 100)
}

/** Between two pieces of long work: whatever else waits (keys, pictures, answers) goes first. */
export const yieldToMain = (): Promise<void> =>
  new Promise((resolve) => {
    if ('scheduler' in globalThis) void scheduler.postTask(() => resolve(), { priority: 'background' })
    else setTimeout(resolve)
  })

/** Settles once what has just changed is on the screen: what nobody looks at can wait for that. */
export const nextPicture = (): Promise<void> =>
  new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))

/**
 * Settles once the first page has been painted. Work that a person does not see (ciphers, requests) comes after it.
 * Where nothing is painted, as in a hidden tab, nothing waits for long.
 */
export const afterFirstFrame: Promise<void> =
  typeof window === 'undefined'
    ? Promise.resolve()
    : new Promise((resolve) => {
        const timer = setTimeout(resolve, 2000)
        const look = () => {
          // The app's own frame is painted before the first page's.
          if (!document.querySelector('.page-host')) return requestAnimationFrame(look)
          setTimeout(() => {
            clearTimeout(timer)
            resolve()
          })
        }
        requestAnimationFrame(look)
      })
