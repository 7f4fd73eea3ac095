import { formatDate, timeThere } from '../date-format'
import { getNowFormatDate } from '../DateUtil'

/** What booking calendars offer: from today to the end of the fifth month after this one. */
export const defaultCalendar = {
  get startDate() {
    return formatDate(getNowFormatDate(), 'yyyy-M-d')
  },
  get endDate() {
    const today = timeThere()
    return formatDate(new Date(today.getFullYear(), today.getMonth() + 6, 0), 'yyyy-M-d')
  },
}
