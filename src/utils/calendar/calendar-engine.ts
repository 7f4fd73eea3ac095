/*
 * Builds month, week and day records on demand and keeps them, so that asking twice gives the same
 * objects. A month comes with its weeks, but a week gets its days only when they are first asked
 * for; a day then joins its date with lunar data, holiday marks and festival names. Replacing a
 * list rewrites the day records already made, so whoever holds one sees the change.
 */
import { formatDate, timeThere } from '../date-format'
import { calendar, type LunarDay } from './almanac'
import { addDays, endOfMonth, startOfMonth } from './dates'

export interface MonthRecord {
  fstD: Date
  /** "yyyy-M" */
  date: string
  /** "yyyy年M月" */
  dateCn: string
  weeks: WeekRecord[]
}

/** A week runs from Sunday to Saturday and holds no day of another month. */
export interface WeekRecord {
  fstD: Date
  date: string
  days?: DayRecord[]
}

export interface DayRecord extends Partial<LunarDay> {
  fstD: Date
  /** "yyyy-M-d" */
  date: string
  cYear: number
  cMonth: number
  cDay: number
  /** 1 is Monday, 7 is Sunday. */
  nWeek: number
  festival: string | undefined
  lunarFestival: string | undefined
  isWeekend: boolean
  /** As it was when the record was made; a calendar on the screen looks at the clock itself. */
  isTomorrow: boolean
  isRestDay: boolean
  isWorkDay: boolean
}

/** By month and day ("10-1"). */
type Festivals = Record<string, { title: string }>

const titled = (names: Record<string, string>): Festivals =>
  Object.fromEntries(Object.entries(names).map(([day, title]) => [day, { title }]))

/**
 * The months, weeks and days under every calendar of the app. There is one engine, whoever asks for it; it works each
 * month out once.
 */
export class CalendarEngine {
  private static shared: CalendarEngine | undefined
  private readonly months = new Map<string, MonthRecord>()
  private readonly days = new Map<string, DayRecord>()
  /**
   * Entries must be written like DayRecord.date, without leading zeros: "2024-5-1" marks a day,
   * "2024-05-01" marks none.
   */
  private workDays = new Set(calendar.workDays)
  private restDays = new Set(calendar.restDays)
  private festivals = titled({
    '1-1': '元旦',
    '2-14': '情人节',
    '3-8': '妇女节',
    '3-12': '植树节',
    '5-1': '劳动节',
    '5-4': '青年节',
    '6-1': '儿童节',
    '7-1': '建党节',
    '8-1': '建军节',
    '9-10': '教师节',
    '10-1': '国庆节',
    '12-25': '圣诞节',
  })
  private lunarFestivals = titled({
    '1-1': '春节',
    '1-15': '元宵节',
    '5-5': '端午节',
    '7-7': '七夕节',
    '8-15': '中秋节',
    '9-9': '重阳节',
    '12-8': '腊八节',
    '12-30': '除夕',
  })

  constructor() {
    // An object returned from a constructor takes the place of the new one, so a later `new` hands
    // out the first engine with its records, and the fields just built for the new one are
    // dropped.
    if (CalendarEngine.shared) return CalendarEngine.shared
    CalendarEngine.shared = this
  }

  getMonth(date: Date): MonthRecord {
    const fstD = startOfMonth(date)
    const key = formatDate(fstD, 'yyyy-M')
    let month = this.months.get(key)
    if (!month) {
      month = { fstD, date: key, dateCn: formatDate(fstD, 'yyyy年M月'), weeks: weeksFrom(fstD) }
      this.months.set(key, month)
    }
    return month
  }

  eachMonthOfInterval({ start, end }: { start: Date; end: Date }): MonthRecord[] {
    const months: MonthRecord[] = []
    // Going from first to first takes in the month of `end` even when `end` is its first day: 30
    // November to 1 February gives four months.
    for (let date = startOfMonth(start); date <= end; date = startOfMonth(date, 1))
      months.push(this.getMonth(date))
    return months
  }

  eachWeeksOfMonth = (month: MonthRecord): WeekRecord[] => month.weeks

  eachDaysOfWeek(week: WeekRecord): DayRecord[] {
    if (!week.days) {
      // The week's Saturday, or the month's last day if that comes sooner: from Sunday 30 March
      // 2025 it is min(36, 31) = 31, which leaves two days.
      const last = Math.min(week.fstD.getDate() + 6 - week.fstD.getDay(), endOfMonth(week.fstD).getDate())
      week.days = Array.from({ length: last - week.fstD.getDate() + 1 }, (_, offset) =>
        this.getDay(addDays(week.fstD, offset)),
      )
    }
    return week.days
  }

  eachDaysOfMonth = (month: MonthRecord): DayRecord[] =>
    month.weeks.flatMap((week) => this.eachDaysOfWeek(week))

  getWorkDays = (): string[] => [...this.workDays]
  getRestDays = (): string[] => [...this.restDays]

  setWorkDays(days: readonly string[]): void {
    this.workDays = new Set(days)
    for (const day of this.days.values()) day.isWorkDay = this.workDays.has(day.date)
  }

  setRestDays(days: readonly string[]): void {
    this.restDays = new Set(days)
    // Days not made yet need no marking here; getDay reads the new set when it makes them.
    for (const day of this.days.values()) day.isRestDay = this.restDays.has(day.date)
  }

  getFestval = (): Festivals => this.festivals
  getLFestival = (): Festivals => this.lunarFestivals

  setFestval(names: Record<string, string>): void {
    this.festivals = titled(names)
    this.days.forEach((day) => this.nameFestivals(day))
  }

  setLFestval(names: Record<string, string>): void {
    this.lunarFestivals = titled(names)
    this.days.forEach((day) => this.nameFestivals(day))
  }

  /**
   * Needs midnight in fstD, because isTomorrow compares it to the millisecond with a date from
   * addDays.
   */
  private getDay(fstD: Date): DayRecord {
    const [cYear, cMonth, cDay] = [fstD.getFullYear(), fstD.getMonth() + 1, fstD.getDate()]
    const date = `${cYear}-${cMonth}-${cDay}`
    let day = this.days.get(date)
    if (!day) {
      // Sunday's 0 becomes 7, so that both weekend days lie above 5.
      const nWeek = fstD.getDay() || 7
      const lunarDay = calendar.solar2lunar(cYear, cMonth, cDay)
      day = {
        ...(lunarDay === -1 ? {} : lunarDay),
        fstD,
        date,
        cYear,
        cMonth,
        cDay,
        nWeek,
        festival: undefined,
        lunarFestival: undefined,
        isWeekend: nWeek > 5,
        isTomorrow: +fstD === +addDays(timeThere(), 1),
        isRestDay: this.restDays.has(date),
        isWorkDay: this.workDays.has(date),
      }
      this.nameFestivals(day)
      this.days.set(date, day)
    }
    return day
  }

  /**
   * Sets both names each time, so that a name dropped from a list goes back to undefined. The
   * fifth day of a leap fifth month has the key "-5-5" and misses the festival at "5-5".
   */
  private nameFestivals(day: DayRecord): void {
    day.festival = this.festivals[`${day.cMonth}-${day.cDay}`]?.title
    day.lunarFestival = this.lunarFestivals[day.lunarKey ?? '']?.title
  }
}

function weeksFrom(firstOfMonth: Date): WeekRecord[] {
  const weeks: WeekRecord[] = []
  const last = endOfMonth(firstOfMonth)
  // From any weekday 7 - getDay() leads to the next Sunday: Saturday 1 March 2025 goes to the 2nd,
  // then by sevens to the 30th, and 6 April ends the loop after six weeks.
  for (let fstD = firstOfMonth; fstD <= last; fstD = addDays(fstD, 7 - fstD.getDay())) {
    weeks.push({ fstD, date: formatDate(fstD, 'yyyy-M-d') })
  }
  return weeks
}
