import { File } from '../area.ts'

/**
 * Travel platforms that keep to the same protocol word their answers otherwise: null for what has no value, days with a
 * time, numbers as texts, 1 and 0 for yes and no. A browser with the cookie `forms` is answered so, as all journeys are;
 * `npm start` answers plainly.
 */
const FORMS_COOKIE = 'forms'
const allForms = ['nulls', 'days', 'texts', 'flags'] as const
type Form = (typeof allForms)[number]

/** The cookie of somebody who wants all forms at once. */
export const formsCookie = [FORMS_COOKIE, allForms.join('-')] as const

export interface Wording {
  /** An answer, as it goes out. */
  answer(value: unknown): unknown
  /** What comes back from the app in those forms, as the sandbox keeps it. */
  question(value: unknown): unknown
}

const asItIs = (value: unknown) => value
const ownWording: Wording = { answer: asItIs, question: asItIs }

export function wordingOf({ [FORMS_COOKIE]: wanted = '' }: Record<string, string>): Wording {
  const forms = new Set(allForms.filter((form) => wanted.includes(form)))
  if (!forms.size) return ownWording
  return {
    answer: (value) =>
      value === undefined || value instanceof File
        ? value
        : reworded(JSON.parse(JSON.stringify(value)), forms),
    question: plain,
  }
}

type Fields = Record<string, unknown>
const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** These always arrive as what they are: a verdict, and states that clients compare strictly. */
const AS_IT_IS = /^(code|message|msg|status|aprvStatus|typeId|totalSize|result)$/
/** Null has a meaning of its own there. */
const NEVER_NULL = /^(limitTimes|dailyUseLimit)$/
/** These are always bare days. */
const BARE_DAY = /^(tripDay|date|day|travelDate)$/
/** True and false everywhere: answers that are but a yes or no, and what clients compare strictly. */
const REAL_FLAG = /^(data|unFirstApproved)?$/
const DAY = /^\d{4}-\d\d-\d\d$/
const MIDNIGHT = ' 00:00:00'

function reworded(value: unknown, forms: Set<Form>, name = ''): unknown {
  if (Array.isArray(value)) return rewordedList(value, forms, name)
  if (isRecord(value))
    return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, reworded(one, forms, key)]))
  if (AS_IT_IS.test(name)) return value
  if (value === '' && name && forms.has('nulls') && !NEVER_NULL.test(name)) return null
  if (typeof value === 'boolean')
    return forms.has('flags') && !REAL_FLAG.test(name) ? reworded(Number(value), forms, name) : value
  if (typeof value === 'number' && forms.has('texts')) return String(value)
  const isDay = typeof value === 'string' && DAY.test(value) && !BARE_DAY.test(name)
  return isDay && forms.has('days') ? value + MIDNIGHT : value
}

function rewordedList(rows: unknown[], forms: Set<Form>, name: string): unknown {
  const hasNulls = forms.has('nulls')
  if (!rows.length) return hasNulls && name ? null : rows
  // All rows of a table have the same fields, whether there is a value or not.
  const names = hasNulls ? new Set(rows.filter(isRecord).flatMap(Object.keys)) : []
  const empty = Object.fromEntries([...names].flatMap((one) => (NEVER_NULL.test(one) ? [] : [[one, null]])))
  return rows.map((row) =>
    isRecord(row) ? { ...empty, ...(reworded(row, forms) as Fields) } : reworded(row, forms),
  )
}

function plain(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(plain)
  if (!isRecord(value)) return typeof value === 'string' ? withoutMidnight(value) : value
  const members = Object.entries(value).flatMap(([name, one]) => (one === null ? [] : [[name, plain(one)]]))
  // Where one end of a period has a time, midnight is one, too.
  const isTimed = [value.startDate, value.endDate].some(
    (end) => typeof end === 'string' && end.length > DAY_LENGTH && !end.endsWith(MIDNIGHT),
  )
  const { startDate, endDate } = value
  return { ...Object.fromEntries(members), ...(isTimed && { startDate, endDate }) }
}

const DAY_LENGTH = 'yyyy-MM-dd'.length
const withoutMidnight = (text: string): string =>
  text.endsWith(MIDNIGHT) && DAY.test(text.slice(0, -MIDNIGHT.length)) ? text.slice(0, DAY_LENGTH) : text
