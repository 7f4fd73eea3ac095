import { shallowRef } from 'vue'

/** The one clock of the app. Every rule that depends on "now" reads it, so that a test can set the time. */
let read: () => number = Date.now

export const timestamp = (): number => read()
export const now = (): Date => new Date(read())

const turn = shallowRef(0)

/**
 * The same for what a page shows: whoever is told the time by it is told anew each quarter of an hour, and whenever the app
 * comes back to the front. An app may be left open for days.
 */
export function passingTime(): Date {
  void turn.value
  return now()
}

/** Replaces the clock; without an argument the real one comes back. */
export function setClock(source: (() => number) | number | Date = Date.now): void {
  read = typeof source === 'function' ? source : () => Number(source)
  turn.value++
}

/** Midnight comes on the quarter in every zone of the world. */
const QUARTER = 15 * 60_000

export function keepTime(): void {
  // Nobody looks at an app in the background, and whatever follows the time would ask the platform for nothing.
  const tell = () => document.hidden || turn.value++
  const awaitQuarter = () =>
    setTimeout(
      () => {
        tell()
        awaitQuarter()
      },
      QUARTER - (Date.now() % QUARTER),
    )
  awaitQuarter()
  // A phone that sleeps stops its timers, too.
  document.addEventListener('visibilitychange', tell)
}
