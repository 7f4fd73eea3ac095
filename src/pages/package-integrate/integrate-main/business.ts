import { isRtqLogin } from '@/mixins/travelMixin'
import { pageNav } from '@/platform/navigation'
import { urlTranParams } from '@/utils/common'
import type { HandOver } from '../hand-over'
import { integratePel } from '../integrate-pel/integrate-pel'
import { land } from '../landing'
import { hasSession } from './oauth'

/** Each client firm's app brings its people in another way; where they want to go is the same for all. */
export async function enter(handOver: HandOver): Promise<void> {
  const { tel, encrptCode = tel } = handOver
  // A host that names the person decides who is in, whoever was before.
  if (encrptCode) {
    const page = '/src/pages/package-integrate/integrate-tamsel-login/integrate-tamsel-login'
    await pageNav.redirectTo({ url: `${page}?transParams=${urlTranParams(handOver)}` })
  } else if (isRtqLogin()) {
    await integratePel(handOver)
  } else if (await hasSession(handOver)) {
    await land(handOver)
  }
}
