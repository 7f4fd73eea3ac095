import { timestamp } from '@/platform/clock'
import { pause } from '@/platform/idle'

interface Tappable {
  noClick?: boolean
  metaModel?: { noClick?: boolean }
}

/**
 * Lets one tap through while the page's `noClick`, or that of its `metaModel`, is true. The next one counts when the
 * interval is over and what the handler started has ended, so that nothing is sent twice over a slow line.
 */
export async function forbidMultClick(
  page: Tappable,
  handler: () => unknown,
  interval = 2000,
): Promise<void> {
  const guard = page.noClick ? page : page.metaModel
  if (!guard?.noClick) return
  guard.noClick = false
  const work = (async () => handler())()
  void Promise.allSettled([pause(interval || 2000), work]).then(() => (guard.noClick = true))
  await work
}

/** Runs at most once in so many milliseconds; calls in between are dropped. */
export function throttle<Args extends unknown[]>(
  work: (...args: Args) => unknown,
  interval: number,
): (...args: Args) => void {
  let last = -Infinity
  return (...args) => {
    const passed = timestamp() - last
    // Less than nothing: the phone's clock was set back.
    if (passed >= 0 && passed <= interval) return
    last = timestamp()
    work(...args)
  }
}

/** Runs once, with the latest arguments, when no call has come for so many milliseconds. */
export function debounce<Args extends unknown[]>(
  work: (...args: Args) => unknown,
  interval: number,
): (...args: Args) => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  return (...args) => {
    clearTimeout(timer)
    timer = setTimeout(() => work(...args), interval)
  }
}
