import type { TravelApply } from '@/api/records/application'
import type { HotSeason } from '@/api/records/hotel'
import type { Verdict } from '@/components/form/checks'
import { format, getLan } from '@/locales'
import { ask } from '@/utils/asked'
import { admitsDates, type DateRule } from '@/utils/gates/booking-dates'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { mostNights } from '@/utils/company-settings/hotels'
import { readSettings } from '@/utils/settings'
import { readSeasons, seasonOf, type Destination } from './seasons'
import { nightsOf, type Stay } from './stay'

interface StayRules {
  destination?: Destination
  /** Whose days a stay keeps to, with the rule for it where that is known already. */
  application?: Pick<TravelApply, 'startDate' | 'endDate'>
  dates?: DateRule
  isHourRoom?: boolean
}

export const readNightsLimit = () => readSettings({ most: mostNights })

/** A search that is remembered passes no calendar: whoever looks for hotels, or orders one, asks this, too. */
export async function areTooMany(nights: number, limit = retryOnce(readNightsLimit)): Promise<Verdict> {
  const { most } = await withLoading(limit)
  if (nights <= most) return undefined
  await refuse(format(getLan('book_hotel.hotelDaysLimitTip'), [String(most)]))
  return 'told'
}

/** A tap is settled by it, and waits no longer: whoever looks for hotels, or orders one, is held to a late limit then. */
const limitInTime = async () => (await ask(readNightsLimit).inTime()) ?? { most: Infinity }

/**
 * Whether somebody may change to this stay: it isn't too long, lies within the application's days or is wanted all the
 * same, and keeps to one season. Otherwise the person has been told why not.
 *
 *   if (await admitsStay(chosen, { destination, application })) stay.value = chosen
 */
export async function admitsStay(stay: Stay, { destination, application, dates, isHourRoom }: StayRules) {
  const days = [stay.checkinDate, stay.checkoutDate]
  const isInRange = () => admitsDates(dates ?? 'hotel', { application, dates: days, purpose: 'search' })
  if (isHourRoom) return isInRange()
  const [isTooLong, seasons] = await withLoading(
    Promise.all([
      areTooMany(nightsOf(stay), limitInTime()),
      destination ? retryOnce(() => readSeasons(destination)).catch(() => []) : ([] as HotSeason[]),
    ]),
  )
  if (isTooLong || !(await isInRange())) return false
  return seasonOf(stay, seasons) !== 'both' || refuse(getLan('book_hotel.limitRangeDateTips'))
}

async function refuse(text: string): Promise<false> {
  await modal.showAlert(getLan('book_hotel.selectFail'), text)
  return false
}
