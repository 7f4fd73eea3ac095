/*
 * Tells whether cars may be offered at all, and starts a booking for the application behind a
 * ticket. canCallCars only answers the question; callCar doesn't ask it again, so callers offer
 * the one after the other.
 */
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { applyType } from '@/utils/common'
import { getTabMenu } from '@/utils/common-buession'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { refuse } from '@/utils/gates/gate'
import { withLoading } from '@/utils/ModalsManager'
import { carsAreOpen } from '@/utils/company-settings/who-may-book'
import { readSettings } from '@/utils/settings'
import { startBooking } from '@/utils/start-booking'

/** Cars to and from airports and stations, against the application of the trip. */

export async function canCallCars(): Promise<boolean> {
  // Neither question depends on the other, so both are asked at once; if one fails, the whole
  // promise rejects.
  const [menu, { isOpen }] = await Promise.all([
    getTabMenu(loginContext(), 'home'),
    readSettings({ isOpen: carsAreOpen }),
  ])
  return menu.includes('useCar') && isOpen
}

/**
 * Without an `applyId` the server isn't asked, and the refusal is the same as for an answer that
 * has no id.
 */
export async function callCar({ applyId }: { applyId?: Id }): Promise<void> {
  const application = isNullOrUndefined(applyId)
    ? undefined
    : await withLoading(read.getTravelApplyById({ id: applyId }))
  if (!application?.id) refuse({ text: getLan('carApply.notRelevanceTravleApplyTip') })
  // Not every ticket tells what it was bought for.
  else if (codeIs(application.applyType, applyType.recuperation))
    refuse({ text: '疗休养出行不可使用公司用车' })
  else await startBooking('useCar', { travelApply: application, choosesSupplier: true })
}
