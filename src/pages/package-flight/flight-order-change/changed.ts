import { sysConfigTravel } from '@env/index'
import { tellOrderChanged } from '@/components/order/flight/actions'
import { cityLimit } from '@/components/booking/city-limit'
import { bookedTip, orderedTip, waitsForApproval } from '@/components/order/result/approval-tip'
import { showResult } from '@/components/order/result/outcome'
import { format, getLan } from '@/locales'
import { billTypeTravel } from '@/utils/common'
import { initResourceApprovalTip } from '@/utils/common/booking-result'
import { looseEqual } from '@/utils/commonUtil'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { modal } from '@/utils/ModalsManager'
import { isTrue, readSettings } from '@/utils/settings'
import { approvalFactsOf } from '../flight-order/booked'
import type { BookedFlight } from '../flight-order/kind'

export async function showChanged(sent: BookedFlight, priceCompare: string): Promise<void> {
  tellOrderChanged()
  modal.showToast(getLan('flight_order_change.tipsMessage.orderSuccess'))
  const tip = tipOf(sent, priceCompare === 'true')
  await showResult(
    { type: 'flight', done: 'changed', tip },
    '/src/pages/package-flight/flight-apply-change/flight-apply-change',
    '/src/pages/package-flight/flight-order-change-result/flight-order-change-result',
  )
}

/** The company has every change approved, which only the engine knows. */
export const isApprovedAlways = async (): Promise<boolean> =>
  startsInEngine() && (await readSettings({ isOn: ['FLIGHT_CHANGE_APPROVAL_CONTROL', isTrue] })).isOn

/** Whether the ticket is changed at once, waits for approval, or for the airline that has moved the flight. */
function tipOf({ order, message }: BookedFlight, isCompared: boolean): () => Promise<string> {
  if (order.freeWillFlag === 'N')
    return async () => getLan('flight_apply_change.tipsMessage.notVoluntaryChangeTips')
  // An emergency was agreed to with the ticket that is changed.
  const facts = { ...approvalFactsOf(order, billTypeTravel.flightChange), reason: order.chaobiao }
  return async () => {
    if (!facts.reason) return orderedTip({ ...facts, isAlways: await isApprovedAlways() })
    if (!(await waitsForApproval(facts))) return bookedTip()
    const { reason, isDifferentCity, people } = facts
    if (!isCompared) return initResourceApprovalTip(reason, isDifferentCity, people)
    if (message.includes('%'))
      return sysConfigTravel.explainsOverStandard
        ? format(getLan('orderResult.isSingleOverTip'), [message.replace(/\D/g, '')])
        : getLan('orderResult.pelTips')
    const isElsewhere = looseEqual(isDifferentCity, cityLimit.needsApproval)
    return getLan(isElsewhere ? 'orderResult.diffCityTip' : 'orderResult.singleOverTip')
  }
}
