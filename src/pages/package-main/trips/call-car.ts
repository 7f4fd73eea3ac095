import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { getTabMenu } from '@/utils/common-buession'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { refuse } from '@/utils/gates/gate'
import { withLoading } from '@/utils/ModalsManager'
import { readSettings } from '@/utils/settings'
import { startBooking } from '@/utils/start-booking'

/** Cars to and from airports and stations, against the application of the trip. */

export async function canCallCars(): Promise<boolean> {
  const [menu, { isClosed }] = await Promise.all([
    getTabMenu(loginContext(), 'home'),
    readSettings({ isClosed: ['CAN_TAKE_CAR', (value = '') => value.toLowerCase() === 'false'] }),
  ])
  return menu.includes('useCar') && !isClosed
}

export async function callCar({ applyId }: { applyId?: Id }): Promise<void> {
  const application = isNullOrUndefined(applyId)
    ? undefined
    : await withLoading(read.getTravelApplyById({ id: applyId }))
  if (application?.id) await startBooking('useCar', { travelApply: application, choosesSupplier: true })
  else refuse({ text: getLan('carApply.notRelevanceTravleApplyTip') })
}
