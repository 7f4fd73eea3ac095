import { getLan } from '@/locales'
import { centreToken } from '@/utils/login/centre-token'
import { endSession } from '@/session'
import type { HandOver } from '../hand-over'
import { land } from '../landing'
import { refuse } from '../refuse'
import { takeOverSession } from '../take-over'

/** Lets in whom the enterprise app of a client firm sends. It shares the user centre's token with us in a cookie. */
export async function integratePel(handOver: HandOver): Promise<void> {
  const objection = await getRtqContext()
  await (objection ? refuse(objection) : land(handOver))
}

/** Replaces whoever was in before. What it returns is the reason why nobody is in now. */
async function getRtqContext(): Promise<string | undefined> {
  endSession()
  const token = centreToken()
  if (!token || token === '-1') return `kvx_token${getLan('flight_order_change.tipsMessage.noEmpty')}`
  return (await takeOverSession()) ? undefined : getLan('login.loginConextError')
}
