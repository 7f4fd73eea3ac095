/** A way that somebody has booked, as `LegView` shows it. Each kind of order makes it of its own record. */
export interface Leg {
  /** "05月10日 周五" */
  date: string
  start: Stop
  end: Stop
  /** It arrives so many days after it has left. */
  daysLater?: number
  duration?: string
  /** Where it stops on the way. */
  via?: string
  icon: string
  /** Company, number and vehicle. */
  carrier: string
  /** Who drives or flies it in the company's name. */
  operator?: string
  notes: string[]
}

interface Stop {
  city?: string
  /** HH:mm */
  time?: string
  place?: string
}
