/*
 * Supplies the texts of the update notice and the span of the maintenance.
 */
import { sysConfigTravel } from '@env/index'
import { format, getLan } from '@/locales'
import { now } from '@/platform/clock'
import { formatTime } from '@/utils/date-format'
import { addDay } from '@/utils/DateUtil'
import { hotlineText } from '@/utils/hotline'

export function getData() {
  return {
    metaModel: {
      tips: getLan('upadte.tips'),
      updateTips: format(getLan('upadte.updateTips'), [sysConfigTravel.projectName]),
      onceTravelTips: getLan('upadte.onceTravelTips'),
      linkCustomerTips: format(getLan('upadte.linkCustomerTips'), [hotlineText()]),
      linkCustomer: getLan('upadte.linkCustomer'),
    },
  }
}

/** From this hour until five tomorrow morning. In any other language it is written in digits. */
export function maintenanceWindow(): string {
  const day = getLan('monthDayFormat', 'MM-dd ')
  const start = now()
  // The minutes are dropped: with the pattern 'MM-dd ' and the separator ' - ', 22:40 on 5 January
  // gives '01-05 22:00 - 01-06 05:00'. The hour isn't padded, so eight is '8:00'.
  return `${formatTime(start, day)}${start.getHours()}:00${getLan('to', ' - ')}${formatTime(addDay(start, 1), day)}05:00`
}
