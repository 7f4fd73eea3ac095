import { endOfMonth } from '@/utils/calendar/dates'
import { formatDate, isValidDate, readDate, timeThere } from '@/utils/date-format'
import { getNowFormatDate } from '@/utils/DateUtil'
import { format as fill, isKvxDate, kvxDateToDate, type DateValue } from '@/utils/kit-helpers'

/**
 * A mode says which wheels a picker shows and how it writes a moment. The table below holds the modes that go by a
 * name; a page may hand over a class of its own, made by `definePickerMode`.
 */

const messages = {
  'date is invalid': '{0} 不是合法的日期格式',
  'end is before start': '可选结束时间早于可选开始时间',
  'value is before start': '选中时间早于可选开始时间',
  'value is after end': '选中时间晚于可选结束时间',
  'mode is undefined': '无此模式',
  'class is not extends from iPickerMode': '当前模式未继承自 iPickerMode',
  'func is undefined': '方法未定义',
}

type Given = DateValue | undefined

const unwritten = (): never => {
  throw new Error(messages['func is undefined'])
}

/** The base of every mode. What a mode leaves as it is here, `checkCls` reports. */
export class iPickerMode {
  static checkData: (value: Given, start: Given, end: Given) => string[] = unwritten
  static parse: (value: DateValue) => Date = unwritten
  /** The empty text for an invalid date. */
  static format: (date: Date) => string = unwritten
  static validator: (value: Given) => boolean = unwritten

  value!: Date
  start!: Date
  end!: Date

  declare setData: (value?: Given, start?: Given, end?: Given) => void
  declare getCols: () => string[][]
  declare getIdx: () => number[]
  /** What the columns no longer offer after the choice gives way to the nearest they do. */
  declare setIdx: (indexes: number[]) => void
}
const operations = ['setData', 'getCols', 'getIdx', 'setIdx'] as const
const statics = ['checkData', 'parse', 'format', 'validator'] as const
for (const name of operations) iPickerMode.prototype[name] = unwritten

/** A class made by `definePickerMode`. */
export interface PickerMode extends Pick<typeof iPickerMode, (typeof statics)[number]> {
  new (value?: Given, start?: Given, end?: Given): iPickerMode
  prototype: iPickerMode
}

interface Definition extends Pick<iPickerMode, 'getCols' | 'getIdx' | 'setIdx'> {
  /** Runs at the end of each `setData`, with the value as it was before the bounds moved it. */
  init?: (this: iPickerMode, value: Date, start: Date | '', end: Date | '') => void
  validator: (text: string) => boolean
  parse: (value: DateValue) => Date
  /** The pattern of the mode's texts. */
  format: string
  initValue: () => Date
  initStart: (value: Date) => Date
  initEnd: (value: Date) => Date
}

function definePickerMode(definition: Definition & ThisType<iPickerMode>): PickerMode {
  const { init, validator, parse, format, initValue, initStart, initEnd, ...wheels } = definition

  class Mode extends iPickerMode {
    static override parse = parse
    static override format = (date: Date) => formatDate(date, format)
    static override validator = (value: Given) =>
      !value || value instanceof Date || isKvxDate(value) || validator(value)

    static override checkData = (value: Given, start: Given, end: Given) => {
      const invalid = Object.entries({ value, start, end }).filter(([, given]) => !Mode.validator(given))
      if (invalid.length) return invalid.map(([name]) => fill(messages['date is invalid'], name))
      const isBefore = (a: Given, b: Given) => !!a && !!b && parse(a) < parse(b)
      const rules: [keyof typeof messages, boolean][] = [
        ['end is before start', isBefore(end, start)],
        ['value is before start', isBefore(value, start)],
        ['value is after end', isBefore(end, value)],
      ]
      return rules.filter(([, isBroken]) => isBroken).map(([message]) => messages[message])
    }

    constructor(value?: Given, start?: Given, end?: Given) {
      super()
      this.setData(value, start, end)
    }
  }

  Mode.prototype.setData = function (...given) {
    const isSound = Mode.checkData(...(given as [Given, Given, Given])).length === 0
    const [value, start, end] = given.map((entry) => (isSound && entry ? parse(entry) : ''))
    const asked = value || initValue()
    const afterStart = start && asked < start ? start : asked
    this.value = end && afterStart > end ? end : afterStart
    this.start = start || initStart(this.value)
    this.end = end || initEnd(this.value)
    init?.call(this, asked, start ?? '', end ?? '')
  }
  Object.assign(Mode.prototype, wheels)
  return Mode
}

// ---- the modes of the table: some wheels out of year, month, day, hour and minute ----

const units = ['年', '月', '日', '时', '分']
const CLOCK = 3

type Parts = [year: number, month: number, day: number, hour: number, minute: number]
const toParts = (date: Date): Parts => [
  date.getFullYear(),
  date.getMonth() + 1,
  date.getDate(),
  date.getHours(),
  date.getMinutes(),
]
const toDate = ([year, month, day, hour, minute]: Parts): Date => new Date(year, month - 1, day, hour, minute)

/** A mode with the wheels `first` to `last` of the units. Finer units are cut off; a clock time lies on today. */
function wheelMode(first: number, last: number, format: string): PickerMode {
  const wheels = units.map((_, unit) => unit).slice(first, last + 1)

  const read = (text: string): Date =>
    readDate(first === CLOCK && /^\d{1,2}:/.test(text) ? `${getNowFormatDate()} ${text}` : text)

  function parse(value: DateValue): Date {
    const date = value instanceof Date ? value : isKvxDate(value) ? kvxDateToDate(value) : read(value)
    if (!isValidDate(date)) return date
    const today = toParts(timeThere())
    return toDate(
      toParts(date).map((part, unit) => (unit < first ? today[unit]! : unit > last ? 0 : part)) as Parts,
    )
  }

  /** A bound counts for a wheel while all wheels before it stand at the bound. */
  function limits({ start, end }: iPickerMode, parts: Parts, unit: number): [number, number] {
    const isAt = (bound: Parts) => wheels.every((before) => before >= unit || parts[before] === bound[before])
    const [from, to] = [toParts(start), toParts(end)]
    const daysInMonth = endOfMonth(new Date(parts[0], parts[1] - 1)).getDate()
    return [
      isAt(from) ? from[unit]! : [0, 1, 1, 0, 0][unit]!,
      isAt(to) ? to[unit]! : [0, 12, daysInMonth, 23, 59][unit]!,
    ]
  }

  const lowest = (mode: iPickerMode) => wheels.map((unit) => limits(mode, toParts(mode.value), unit)[0])

  return definePickerMode({
    format,
    parse,
    validator: (text) => formatDate(parse(text), format) === text,
    initValue: () => parse(timeThere()),
    initStart: (value) => parse(new Date(value.getFullYear() - 10, 0, 1)),
    initEnd: (value) => parse(new Date(value.getFullYear() + 10, 11, 31, 23, 59)),
    getCols() {
      const parts = toParts(this.value)
      return wheels.map((unit) => {
        const [low, high] = limits(this, parts, unit)
        return Array.from({ length: high - low + 1 }, (_, index) => {
          const number = String(low + index)
          return (unit < CLOCK ? number : number.padStart(2, '0')) + units[unit]
        })
      })
    },
    getIdx() {
      const parts = toParts(this.value)
      return lowest(this).map((low, column) => parts[wheels[column]!]! - low)
    },
    setIdx(indexes) {
      const parts = toParts(this.value)
      const chosen = lowest(this).map((low, column) => low + indexes[column]!)
      for (const [column, unit] of wheels.entries()) {
        const [low, high] = limits(this, parts, unit)
        parts[unit] = Math.min(Math.max(chosen[column]!, low), high)
      }
      this.value = toDate(parts)
    },
  })
}

const modes: Record<string, PickerMode> = {
  day: wheelMode(0, 2, 'yyyy-MM-dd'),
  minute: wheelMode(0, 4, 'yyyy-MM-dd HH:mm'),
  timeMinute: wheelMode(CLOCK, 4, 'HH:mm'),
}

export const getCls = (name: string): PickerMode | undefined =>
  Object.hasOwn(modes, name) ? modes[name] : undefined

/** A mode goes by its name, or is the page's own class. */
export const modeOf = (mode: string | PickerMode): PickerMode | undefined =>
  typeof mode === 'string' ? getCls(mode) : mode

export function checkCls(mode: string | PickerMode): string[] {
  if (typeof mode === 'string') return getCls(mode) ? [] : [messages['mode is undefined']]
  if (Object.getPrototypeOf(mode) !== iPickerMode) return [messages['class is not extends from iPickerMode']]
  return [
    ...operations.filter((name) => mode.prototype[name] === unwritten),
    ...statics.filter((name) => mode[name] === unwritten),
  ].map(() => messages['func is undefined'])
}
