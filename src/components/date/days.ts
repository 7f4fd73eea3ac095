/** "yyyy-MM-dd", with " HH:mm" where times were asked for. */
export interface Days {
  start: string
  end: string
}

export interface DayBounds {
  /** Today, if nothing is given. */
  first?: string
  /** Five months on, if nothing is given. */
  last?: string
  withTimes?: boolean
  /** Stands under a single day. */
  tip?: string
  /** Why these days can't be taken: it is told, and the calendar stays. */
  objection?: (days: Days) => string | undefined
}
