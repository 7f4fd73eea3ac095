import { randomUUID } from 'node:crypto'
import { File } from '../area.ts'
import { dayAfter } from '../state/clock.ts'
import { toldDone } from './done.ts'
import { toldNothing } from './nothing.ts'
import { Refusal, status } from './refusal.ts'

/**
 * Travel platforms that keep to the same protocol word their answers otherwise. A browser with the cookie `forms` is
 * answered so, as all journeys are; `npm start` answers plainly.
 */
const FORMS_COOKIE = 'forms'
const allForms = [
  /** Null for what has no value. */
  'nulls',
  /** An empty text for what has no value. */
  'blanks',
  /** Days with a time. */
  'days',
  /** Nights that go back, and follow one another, by the days of arrival and departure. */
  'ranges',
  /** Numbers as texts. */
  'texts',
  /** 1 and 0 for yes and no. */
  'flags',
  /** The same for answers that are nothing else. */
  'verdicts',
  /** The second of two names, or places, for one thing. */
  'names',
  /** Lists as JSON text, where that may be. */
  'lists',
  /** Rows in another order, where none is promised. */
  'order',
  /** Ids of the workflow engine and of the user centre are numbers, whatever they are elsewhere. */
  'ids',
  /** Ids are numbers in lists, and texts in the records that these lead to. */
  'rowIds',
  /** Sums are texts with cents in lists, "200.00", and elsewhere what they are. */
  'cents',
  /** Whatever has a code and a message also tells when it was sent, and a number for the platform's logs. */
  'traces',
  /** No fields but those that the call's answer is bound to have. */
  'sparse',
  /** A list without rows, or a part of one, is no list at all. */
  'empties',
  /** Whoever finds nothing is told so by a code and a message. */
  'codes',
  /** An answer with an envelope where others give it bare, and the other way round. */
  'envelopes',
  /** A second copy of a request is refused. */
  'copies',
  /** Praise for what is done, and refusals without a code of their own where only 200 says so. */
  'praise',
  /** Nothing at all where that is enough, and no reason why a service is out of order. */
  'curt',
] as const
export type Form = (typeof allForms)[number]

/** Two platforms that have little in common; between them they have every form. */
const platforms = {
  /** Gives no more than it is bound to. */
  terse: [
    'nulls',
    'days',
    'ranges',
    'texts',
    'flags',
    'rowIds',
    'cents',
    'order',
    'copies',
    'sparse',
    'empties',
    'codes',
    'envelopes',
    'curt',
  ],
  /** Gives all that any platform does. */
  generous: ['blanks', 'days', 'flags', 'verdicts', 'names', 'lists', 'ids', 'traces', 'praise'],
} satisfies Record<string, Form[]>
export type PlatformKind = keyof typeof platforms

/** The cookie of somebody who meets one of them. */
export const formsCookie = (platform: PlatformKind) => [FORMS_COOKIE, platforms[platform].join('-')] as const

export const formsIn = ({ [FORMS_COOKIE]: wanted = '' }: Record<string, string>): ReadonlySet<Form> =>
  new Set(allForms.filter((form) => wanted.split('-').includes(form)))

export interface Wording {
  /** An answer, as it goes out. */
  answer(value: unknown): unknown
  /** What comes back from the app in those forms, as the sandbox keeps it. */
  question(value: unknown): unknown
}

const asItIs = (value: unknown) => value
const ownWording: Wording = { answer: asItIs, question: asItIs }

/** What a service says that is out of order. */
export const OUT_OF_ORDER = { code: 500, message: '服务繁忙' }

/** Other systems behind the same address, with ids of their own. */
const OTHER_SYSTEM = /^\/(travel\/api\/qarn|nkvx|member)\//

export function wordingOf(wanted: ReadonlySet<Form>, path: string): Wording {
  if (!wanted.size) return ownWording
  const forms = new Set(wanted)
  if (!OTHER_SYSTEM.test(path)) forms.delete('ids')
  return {
    answer(value) {
      if (value === undefined || value instanceof File) return value
      if (forms.has('curt') && value === OUT_OF_ORDER) return { code: 500, ...trace() }
      const given = toldDone(toldNothing(JSON.parse(JSON.stringify(value)), forms, path), forms, path)
      if (given === undefined) return given
      const answer = reworded(given, isList(given) ? forms : without(forms, 'rowIds', 'cents'))
      return forms.has('traces') ? traced(answer) : answer
    },
    question(value) {
      if (nothingIn(forms) !== undefined && path.endsWith('/callPushOrder')) checkCosts(value as Handover)
      return plain(value, forms)
    },
  }
}

const without = (forms: ReadonlySet<Form>, ...spared: Form[]): ReadonlySet<Form> =>
  new Set([...forms].filter((form) => !spared.includes(form)))

type Fields = Record<string, unknown>
const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Bare, as a part of a longer one, or in an envelope. */
const isList = (answer: unknown): boolean =>
  Array.isArray(answer) ||
  (isRecord(answer) && [answer.rows, answer.data, answer.result].some((inside) => isList(inside)))

const trace = () => ({ timestamp: Date.now(), traceId: randomUUID() })
const traced = (answer: unknown): unknown =>
  isRecord(answer) && 'code' in answer && ('message' in answer || 'msg' in answer)
    ? { ...answer, ...trace() }
    : answer

interface Handover {
  expenseAccountDVDetail?: Fields[]
}

/** Costs are handed over as they were listed, and where all fields are named, each line has these. */
function checkCosts({ expenseAccountDVDetail: costs = [] }: Handover): void {
  const lacks = (cost: Fields) => ['hotelName', 'costType', 'takeOffTime'].find((name) => !(name in cost))
  const lost = costs.map(lacks).find((name) => name)
  if (lost) throw new Refusal(status.badRequest, `a cost has lost its field ${lost}`)
}

/** These always arrive as what they are: a verdict, and states that clients compare strictly. */
const AS_IT_IS = /^(code|message|msg|status|aprvStatus|typeId|totalSize|result)$/
/** Null has a meaning of its own there. */
const NEVER_NULL = /^(limitTimes|dailyUseLimit)$/
/** These are always bare days. */
const BARE_DAY = /^(tripDay|date|day|travelDate)$/
/** True and false everywhere: a verdict of which only its shape knows, and what clients compare strictly. */
const REAL_FLAG = /^(data|unFirstApproved)?$/
const ID = /id$/i
const SUM = /(amount|price|fee|fare|money|cost|tax)$/i
const NUMBER = /^-?\d+(\.\d+)?$/
const SHORT_NUMBER = /^[1-9]\d{0,14}$/
const DAY = /^\d{4}-\d\d-\d\d$/
const MIDNIGHT = ' 00:00:00'

/** How a platform says that there is no value; undefined where it leaves the field out. */
const nothingIn = (forms: ReadonlySet<Form>) =>
  forms.has('nulls') ? null : forms.has('blanks') ? '' : undefined

function reworded(value: unknown, forms: ReadonlySet<Form>, name = ''): unknown {
  if (Array.isArray(value)) return rewordedList(value, forms, name)
  if (isRecord(value))
    return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, reworded(one, forms, key)]))
  if (AS_IT_IS.test(name)) return value
  if (value === '' || value === null) {
    const nothing = nothingIn(forms)
    return !name || nothing === undefined || NEVER_NULL.test(name) ? value : nothing
  }
  if (name === 'refundDate' && forms.has('ranges')) return asRange(String(value))
  if (typeof value === 'boolean')
    return forms.has('flags') && !REAL_FLAG.test(name) ? reworded(Number(value), forms, name) : value
  if (forms.has('cents') && SUM.test(name) && NUMBER.test(String(value))) return Number(value).toFixed(2)
  if (hasNumberIds(forms) && ID.test(name) && SHORT_NUMBER.test(String(value))) return Number(value)
  if (typeof value === 'number') return forms.has('texts') ? String(value) : value
  const isDay = typeof value === 'string' && DAY.test(value) && !BARE_DAY.test(name)
  return isDay && forms.has('days') ? value + MIDNIGHT : value
}

const hasNumberIds = (forms: ReadonlySet<Form>) => forms.has('ids') || forms.has('rowIds')

function asRange(nights: string): string {
  const all = nights.split(',')
  const departure = dayAfter(all.at(-1)!, 1)
  return dayAfter(all[0]!, all.length) === departure ? `${all[0]}~${departure}` : nights
}

function rewordedList(rows: unknown[], forms: ReadonlySet<Form>, name: string): unknown {
  const nothing = nothingIn(forms)
  if (!rows.length) return nothing === undefined ? rows : nothing
  // All rows of a table have the same fields, whether there is a value or not.
  const names = nothing === undefined ? [] : new Set(rows.filter(isRecord).flatMap(Object.keys))
  const empty = Object.fromEntries(
    [...names].flatMap((one) => (NEVER_NULL.test(one) ? [] : [[one, nothing]])),
  )
  return rows.map((row) =>
    isRecord(row) ? { ...empty, ...(reworded(row, forms) as Fields) } : reworded(row, forms, name),
  )
}

function plain(value: unknown, forms: ReadonlySet<Form>, name = ''): unknown {
  if (Array.isArray(value)) return value.map((one) => plain(one, forms, name))
  if (typeof value === 'number') return hasNumberIds(forms) && ID.test(name) ? String(value) : value
  if (!isRecord(value)) return typeof value === 'string' ? withoutMidnight(value) : value
  const members = Object.entries(value).flatMap(([key, one]) =>
    one === null ? [] : [[key, plain(one, forms, key)]],
  )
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
