import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { pause } from '@/platform/idle'
import { pageNav } from '@/platform/navigation'
import type { Route } from '@/platform/routes'
import { withLoading } from '@/utils/ModalsManager'
import { payKinds } from './kinds'
import { paymentPage } from './open'

const LOOKS = 5
const STEP = 1000

/** Suppliers can take some seconds until an order may be paid. After that the payment page says how it stands. */
async function untilDue(id: Id, kind: keyof typeof payKinds): Promise<void> {
  for (let left = LOOKS; left; left--) {
    const found = await payKinds[kind].load(id).catch(() => undefined)
    if (found?.state === 'due' || found?.state === 'taken') return
    if (left > 1) await pause(STEP)
  }
}

/** From a booking to its payment, which takes the place of the whole road from `from` on: no sent form stays behind it. */
export async function payNewOrder(id: Id, kind: keyof typeof payKinds, from: Route): Promise<void> {
  await withLoading(untilDue(id, kind), getLan('personal_hotel.tip'))
  await pageNav.redirectTo({ url: paymentPage(id, kind), from })
}
