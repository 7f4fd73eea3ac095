import { now } from '@/platform/clock'

/** A date, milliseconds since 1970, or a text as the server writes it. */
export type DateLike = Date | number | string

const DATE_TEXT =
  /^\s*(\d{4})[-/](\d{1,2})[-/](\d{1,2})(?:[ T]+(\d{1,2}):(\d{1,2})(?::(\d{1,2})(?:\.\d+)?)?)?\s*$/

/**
 * Reads a date text as a local day and time. The language's own parser is kept out of it: it takes "2024-05-01" for
 * midnight in London, and phones disagree about the rest. What is no date, 30 February included, gives an invalid one.
 */
export function readDate(value: DateLike): Date {
  // A record may hold null where its type promises a date; that is no day in 1970.
  if (typeof value !== 'string') return new Date(value ?? NaN)
  return new Date(...partsOf(value))
}

/**
 * As `readDate`, where only the day counts: what ends at 24:00 ends on that day, not on the next. How long it takes is counted to
 * that midnight all the same.
 */
export const readDay = (value: DateLike): Date =>
  readDate(typeof value === 'string' ? value.replace(/[ T]24:00(:00)?$/, '') : value)

/** From the year to the second; the year of what is no date is NaN. */
function partsOf(text: string): [number, number, number, number, number, number] {
  const parts = DATE_TEXT.exec(text)?.slice(1) ?? []
  const [year = NaN, month = 0, day = 0, hour = 0, minute = 0, second = 0] = parts.map((part) =>
    Number(part ?? 0),
  )
  const isDay = new Date(year, month - 1, day).getDate() === day
  return [isDay ? year : NaN, month - 1, day, hour, minute, second]
}

// ---- moments of the platform ----

/** The platform is in Shanghai, which has no summer time. */
const AHEAD = 8 * 3_600_000

/**
 * A moment that the platform has set, such as the end of a time to pay, or at which something there begins or ends. It is
 * the same wherever the phone is, so whatever is held against the clock is read by this. Days and times that are only
 * shown stay as they are written: `readDate`.
 */
export const readMoment = (text: string): Date => new Date(Date.UTC(...partsOf(text)) - AHEAD)

/** What the clocks there show at a moment, as the platform writes it: "yyyy-MM-dd HH:mm:ss". */
export const momentText = (moment: Date | number): string =>
  new Date(Number(moment) + AHEAD).toISOString().slice(0, 19).replace('T', ' ')

/** The time there, to show and to choose by: its day, hour and minute are those of its clocks. */
export const timeThere = (moment: Date = now()): Date => readDate(momentText(moment))

export const isValidDate = (date: Date): boolean => !Number.isNaN(date.getTime())

/** What the letters of a pattern stand for. */
const fields: Record<string, (date: Date) => number> = {
  y: (date) => date.getFullYear(),
  M: (date) => date.getMonth() + 1,
  d: (date) => date.getDate(),
  h: (date) => date.getHours(),
  m: (date) => date.getMinutes(),
  s: (date) => date.getSeconds(),
  q: (date) => Math.floor(date.getMonth() / 3) + 1,
  S: (date) => date.getMilliseconds(),
}

const write = (date: Date, letter: string, width: number): string =>
  String(fields[letter]!(date)).padStart(width, '0')

/**
 * The usual formatter. Tokens: yyyy, MM, M, dd, d, HH, H, mm, m, ss, s; everything else stays as it is. An absent date
 * gives nothing, and what is no date an empty text.
 */
export function formatDate(value: DateLike, pattern?: string): string
export function formatDate(value: DateLike | null | undefined, pattern?: string): string | undefined
export function formatDate(value: DateLike | null | undefined, pattern = 'yyyy-MM-dd'): string | undefined {
  if (value === null || value === undefined) return undefined
  const date = readDate(value)
  if (!isValidDate(date)) return ''
  return pattern.replace(/yyyy|([MdHms])\1?/g, (token) =>
    write(date, token[0] === 'H' ? 'h' : token[0]!, token.length),
  )
}

/** Hours are "h", on the 24-hour clock. Of each letter only the first run counts, and "yy" is a year of two digits. */
export const formatDateByPattern = (date: DateLike, pattern: string): string => formatRuns(date, pattern, 'h')

/** As `formatDateByPattern`, with "H" for the hours; an absent date gives nothing. */
export function formatTime(value: DateLike, pattern: string): string
export function formatTime(value: DateLike | null | undefined, pattern: string): string | undefined
export function formatTime(value: DateLike | null | undefined, pattern: string): string | undefined {
  return value === null || value === undefined ? undefined : formatRuns(value, pattern, 'H')
}

function formatRuns(value: DateLike, pattern: string, hourLetter: 'h' | 'H'): string {
  const date = readDate(value)
  if (!isValidDate(date)) return ''
  let text = pattern.replace(/y+/, (run) => write(date, 'y', 4).slice(-run.length))
  for (const letter of ['M', 'd', hourLetter, 'm', 's', 'q']) {
    text = text.replace(new RegExp(`${letter}+`), (run) =>
      write(date, letter === 'H' ? 'h' : letter, Math.min(run.length, 2)),
    )
  }
  return text.replace('S', () => write(date, 'S', 1))
}

/** The moment so many seconds after 1970 began, in the tokens YYYY, MM, DD, HH, mm, ss; of each the first counts. */
export function formatSecondsToTime(seconds: number, pattern: string): string {
  const date = new Date(seconds * 1000)
  return Object.entries({ YYYY: 'y', MM: 'M', DD: 'd', HH: 'h', mm: 'm', ss: 's' }).reduce(
    (text, [token, letter]) => text.replace(token, () => write(date, letter, token.length)),
    pattern,
  )
}
