import type { HomeContent } from '@/api/records/home'
import { hasNewAnnouncement } from '@/components/message-center/messages'
import httpService from '@/api'
import { emit, on } from '@/platform/events'
import { keepForSession, loginContext } from '@/session'
import type { Asked } from '@/utils/asked'
import { carApplications, dispatches, journeysAbroad } from '@/utils/company-settings/applications'
import { shortBills } from '@/utils/company-settings/reimbursement'
import { askForOwnTrips, forgetOwnTrips, lastOwnTrips } from '../trips/own-trips'
import type { TripDays } from '../trips/use-trip-days'
import type { Home } from './home'
import type { HomeInfo } from './home-info'

/** What the home page finds out for others: pages that read it from the storage, and the tab bar. */

export function handOnInfo({ setting }: HomeInfo): void {
  keepForSession('isEasyPushMode', !!setting(shortBills))
  keepForSession('pushShowOptions', {
    isShowTravel: true,
    isShowCar: setting(carApplications),
    isShowDispatch: setting(dispatches),
    isShowNational: setting(journeysAbroad),
  })
}

export const handOnGuides = ({ guide }: HomeContent): void =>
  keepForSession('configGuideData', JSON.stringify(guide?.rows ?? []))

/** The marks on the other tabs. One whose number is lost keeps the mark that it has. */
export function countForTabs({ keepFresh, info }: Home): { trips: Asked<TripDays> } {
  keepFresh(async () => {
    const { userId, loginOrgId: cid } = loginContext()
    const { mobilePhone: passengerMobile } = (await info.known()).user ?? {}
    const query = { cid, userId, passengerMobile, pageNum: 0, pageSize: 10, corpPayType: 0 }
    const [unread, isNew] = await Promise.all([httpService.getWeiduMessageCount(query), hasNewAnnouncement()])
    emit('refeshTabMessageState', Number(unread.data) > 0 || isNew)
  })
  const trips: Asked<TripDays> = keepFresh(async () => {
    // Whoever is quick has opened the tab before the home got round to asking.
    const asked = trips.data ? undefined : lastOwnTrips()
    const found = await (asked?.answer ?? askForOwnTrips())
    emit('refeshScheduleCount', found.total)
    return found
  })
  on('refreshTripList', forgetOwnTrips)
  return { trips }
}
