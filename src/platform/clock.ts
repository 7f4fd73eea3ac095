/** The one clock of the app. Every rule that depends on "now" reads it, so that a test can set the time. */
let read: () => number = Date.now

export const timestamp = (): number => read()
export const now = (): Date => new Date(read())

/** Replaces the clock; without an argument the real one comes back. */
export function setClock(source: (() => number) | number | Date = Date.now): void {
  read = typeof source === 'function' ? source : () => Number(source)
}
