/*
 * Closes a flight booking: spreads the news and opens the result page with a tip and the data for
 * a way back. approvalFactsOf turns order and form into what the approval check asks for, and
 * serves the change of a ticket as well. The check itself runs when the tip is called, not before
 * the page opens.
 */
import type { FlightBooking } from '@/api/records/flight-booking'
import { cityLimit } from '@/components/booking/city-limit'
import { tellOrderChanged } from '@/components/order/flight/actions'
import { bookedJourney } from '@/components/order/flight/result'
import { bookedTip, peopleOf, waitsForApproval } from '@/components/order/result/approval-tip'
import { showResult } from '@/components/order/result/outcome'
import { getLan } from '@/locales'
import { billTypeTravel, orderTypeId } from '@/utils/common'
import { initResourceApprovalTipFlight, reviewTip } from '@/utils/common/booking-result'
import type { BookedTrip } from '@/utils/common-buession'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import type { BookedFlight } from './kind'
import { isApprovedAlways, type FlightOrderForm } from './order-form'

export async function showBooked({ order, message }: BookedFlight, form: FlightOrderForm): Promise<void> {
  tellOrderChanged()
  modal.showToast(getLan('orderSuccess'))
  const facts = approvalFactsOf(order, form)
  const { reason, isDifferentCity, people } = facts
  // A reason or cities that need approval get a tip that explains them; anything else that waits
  // gets the general one.
  const isSpecial = !!reason || looseEqual(isDifferentCity, cityLimit.needsApproval)
  await showResult(
    {
      type: 'flight',
      done: 'booked',
      order: bookedJourney(order, form.flight),
      async tip() {
        if (!(await waitsForApproval(facts))) return bookedTip()
        return isSpecial
          ? initResourceApprovalTipFlight(
              reason,
              isDifferentCity,
              people,
              message,
              form.settings.isComparedWithTrain,
            )
          : reviewTip()
      },
      trip: tripOf(order),
    },
    '/src/pages/package-flight/book-flight/book-flight',
  )
}

/**
 * form.change tells a change from a booking. An empty chaobiao gives way to emergencyResaon, and
 * the order needs a cid.
 */
export function approvalFactsOf(order: FlightBooking, form: FlightOrderForm) {
  const people = peopleOf(order.passengerList)
  return {
    billType: form.change ? billTypeTravel.flightChange : billTypeTravel.flight,
    reason: order.chaobiao || order.emergencyResaon,
    isDifferentCity: order.isDifferentCity ?? 0,
    // Some companies ask for no reason: whoever sits above the standard is approved all the same.
    isAlways: isApprovedAlways(form) || people.some(({ isOver }) => isOn(isOver)),
    people,
    costCenters: order.billCostCenters ?? [],
    isCostShare: order.isCostShare,
    cid: order.cid!,
  }
}

/** The way back is searched for the same people; their papers are asked for anew. */
function tripOf(order: FlightBooking): BookedTrip {
  const { applyId, startCity, dCityId, endCity, aCityId, flightDate = '', isInternational } = order
  const cities = { dCityName: startCity, dCityId, aCityName: endCity, aCityId }
  // The number is picked out by name, so whatever else is known of a person goes along.
  const passengerList = (order.passengerList ?? []).map(({ idNumber: _idNumber, ...person }) => person)
  // The first passenger's fields also lie directly in exDataMap. The cities follow them and so win
  // over fields of the same name; with no passengers the spread adds nothing.
  return {
    ...cities,
    applyId,
    typeId: orderTypeId.flight,
    endDate: flightDate,
    exDataMap: { ...passengerList[0]!, ...cities, isInternational, passengerList },
  }
}
