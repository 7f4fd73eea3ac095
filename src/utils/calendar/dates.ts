export const weekDays = ['日', '一', '二', '三', '四', '五', '六'] as const

/** Midnight of the day so many days on. */
export const addDays = (date: Date, days: number): Date =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days)

/** The first day of the month so many months on. */
export const startOfMonth = (date: Date, months = 0): Date =>
  new Date(date.getFullYear(), date.getMonth() + months, 1)
export const endOfMonth = (date: Date, months = 0): Date => addDays(startOfMonth(date, months + 1), -1)

/** The same day of another month, or that month's last day when it is shorter. */
export function addMonths(date: Date, months: number): Date {
  const last = endOfMonth(date, months)
  return addDays(last, Math.min(0, date.getDate() - last.getDate()))
}
