/*
 * Closes a change of flight that was sent: spreads the news, drops the stored reason and opens the
 * result page with a tip. tipOf gathers its facts from the order and the form right away, but
 * returns a function, so that approval is asked about when the tip is wanted.
 */
import { sysConfigTravel } from '@env/index'
import { tellOrderChanged } from '@/components/order/flight/actions'
import { cityLimit } from '@/components/booking/city-limit'
import { bookedTip, orderedTip, waitsForApproval } from '@/components/order/result/approval-tip'
import { showResult } from '@/components/order/result/outcome'
import { format, getLan } from '@/locales'
import { looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { forgetChoice } from '../flight-apply-change/choice'
import { approvalFactsOf } from '../flight-order/booked'
import type { BookedFlight } from '../flight-order/kind'
import type { FlightOrderForm } from '../flight-order/order-form'

export async function showChanged(sent: BookedFlight, form: FlightOrderForm): Promise<void> {
  tellOrderChanged()
  // The tip takes freeWillFlag from the order that was sent, so the stored choice can go before it
  // is made.
  forgetChoice()
  // The ticket itself is changed only once everybody has agreed, and the airline has done its part.
  modal.showToast(getLan('orderSuccess'))
  await showResult(
    { type: 'flight', done: 'changed', tip: tipOf(sent, form) },
    '/src/pages/package-flight/flight-apply-change/flight-apply-change',
    '/src/pages/package-flight/flight-order-change-result/flight-order-change-result',
  )
}

/** Whether the ticket is changed at once, waits for approval, or for the airline that has moved the flight. */
function tipOf({ order, message }: BookedFlight, form: FlightOrderForm): () => Promise<string> {
  // Where the airline has moved the flight, the approval check isn't asked at all.
  if (order.freeWillFlag === 'N')
    return async () => getLan('flight_apply_change.tipsMessage.notVoluntaryChangeTips')
  const facts = approvalFactsOf(order, form)
  return async () => {
    // From here on a reason is certain; the texts below explain why the order waits, so an order
    // that doesn't wait leaves first.
    if (!facts.reason || !form.settings.isComparedWithTrain) return orderedTip(facts)
    if (!(await waitsForApproval(facts))) return bookedTip()
    if (message.includes('%'))
      return sysConfigTravel.explainsOverStandard
        ? format(getLan('orderResult.isSingleOverTip'), [message.replace(/\D/g, '')])
        : getLan('orderResult.pelTips')
    const isElsewhere = looseEqual(facts.isDifferentCity, cityLimit.needsApproval)
    return getLan(isElsewhere ? 'orderResult.diffCityTip' : 'orderResult.singleOverTip')
  }
}
