import { watch } from 'vue'
import type { HotelQuery } from '@/api/records/hotel'
import type { Verdict } from '@/components/form/checks'
import { passingTime } from '@/platform/clock'
import { whileInFront } from '@/platform/navigation'
import { momentText } from '@/utils/date-format'
import { addDay, compDate, getNowFormatDate } from '@/utils/DateUtil'

/** The first and the last day of a stay, "yyyy-MM-dd". A room by the hour has the same day twice. */
export type Stay = Pick<HotelQuery, 'checkinDate' | 'checkoutDate'>

export const nightsOf = ({ checkinDate, checkoutDate }: Stay): number => compDate(checkinDate, checkoutDate)

export const stayFrom = (checkinDate: string, isHourRoom = false): Stay => ({
  checkinDate,
  checkoutDate: isHourRoom ? checkinDate : addDay(checkinDate, 1),
})

const NIGHT_ENDS = 5 * 3_600_000

/** In the small hours, last evening's room can still be taken. */
const firstNight = (): string => momentText(Number(passingTime()) - NIGHT_ENDS).slice(0, 10)

/** Of its hours, nothing is left by then. */
const firstDay = (isHourRoom?: boolean): string => (isHourRoom ? getNowFormatDate() : firstNight())

/** The same stay, without days that are over; somebody may have left the page open since. */
export function stayToCome({ checkinDate, checkoutDate }: Stay, isHourRoom = false): Stay {
  const arrival = checkinDate < firstDay(isHourRoom) ? getNowFormatDate() : checkinDate
  const isWhole = !isHourRoom && checkoutDate > arrival
  return isWhole ? { checkinDate: arrival, checkoutDate } : stayFrom(arrival, isHourRoom)
}

/** An order form may have stood open over the day of arrival: nobody pays for a night that is over. */
export const isArrivalOver = ({ checkinDate }: Pick<Stay, 'checkinDate'>): Verdict =>
  checkinDate < firstNight() && { text: '入住日期已过，请重新选择' }

/** A page that is left open over night goes on with what is to come of its stay. */
export const followNights = (
  read: () => { stay: Stay; isHourRoom?: boolean },
  change: (stay: Stay) => void,
): void =>
  void watch(
    whileInFront(() => firstDay(read().isHourRoom)),
    () => {
      const { stay, isHourRoom } = read()
      const toCome = stayToCome(stay, isHourRoom)
      if (toCome.checkinDate !== stay.checkinDate) change(toCome)
    },
  )

/** In the small hours, a stay from today on may be meant to begin now: then it is this one, a night earlier. */
export function nightBefore({ checkinDate, checkoutDate }: Stay): Stay | undefined {
  const lastEvening = firstNight()
  const isMeant = checkinDate === getNowFormatDate() && lastEvening < checkinDate
  return isMeant ? { checkinDate: lastEvening, checkoutDate: addDay(checkoutDate, -1) } : undefined
}
