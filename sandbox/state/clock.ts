/**
 * Turns moments into text in the platform's time and moves dates by whole days.
 */
export const HOUR = 3_600_000
export const DAY = 24 * HOUR

/** In the platform's own time zone, "yyyy-MM-dd HH:mm:ss". */
export const stamp = (time = Date.now()): string =>
  new Date(time + 8 * HOUR).toISOString().slice(0, 19).replace('T', ' ')

export const dayFromNow = (days: number): string => stamp(Date.now() + days * DAY).slice(0, 10)

/**
 * Date-only text parses as UTC, whatever the machine's zone: 2024-02-28 plus 2 gives 2024-03-01.
 */
export const dayAfter = (date: string, days = 1): string =>
  new Date(Date.parse(date.slice(0, 10)) + days * DAY).toISOString().slice(0, 10)
