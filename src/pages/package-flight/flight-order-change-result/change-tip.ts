/*
 * Chooses the text that people read after asking for another flight. takeChange empties the
 * storage keys into one record, and changeTip takes that record through its cases, where the first
 * that fits decides. As reading also removes, a second takeChange gives no order, an empty message
 * and two false flags, which changeTip answers with the plain success text.
 */
import { isEdition } from '@env/index'
import httpService from '@/api'
import type { FlightBooking } from '@/api/records/flight-booking'
import { format, getLan } from '@/locales'
import { readStorage, removeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { billTypeTravel } from '@/utils/common'
import { initResourceApprovalTip } from '@/utils/common/booking-result'
import { isSkipAprv } from '@/utils/common-buession'
import { looseEqual } from '@/utils/commonUtil'

/** What the form has left: read once, so that the next result finds none of it. */
interface Change {
  order?: FlightBooking
  message: string
  isCompared: boolean
  /** The airline has moved the flight, and now looks at the wish. */
  isInvoluntary: boolean
}

const take = <Value>(key: string): Value | undefined => {
  const value = readStorage<Value>(key)
  removeStorage(key)
  return value
}

export function takeChange(): Change {
  // This key is dropped unread. Of the flags below, one is kept as the text 'true' and the other
  // as a boolean, so each has its own strict comparison.
  removeStorage('flightOrderChangeResult')
  return {
    order: take('flightOrderChangeData'),
    message: take('flightOrderMessage') ?? '',
    isCompared: take('flightBookPriceCompare') === 'true',
    isInvoluntary: take('notVoluntaryChange') === true,
  }
}

const OTHER_CITIES = 2

export async function changeTip({ order, message, isCompared, isInvoluntary }: Change): Promise<string> {
  if (isInvoluntary) return getLan('flight_apply_change.tipsMessage.notVoluntaryChangeTips')
  const done = getLan('flight_book_result.bookedSuccessTips')
  const {
    chaobiao,
    isDifferentCity,
    billCostCenters = [],
    passengerList = [],
    isCostShare,
    cid,
  } = order ?? {}
  const isElsewhere = looseEqual(isDifferentCity, OTHER_CITIES)
  // Without a chaobiao, only cities marked 2 go on to the question of approval.
  if (!order || (!chaobiao && !isElsewhere)) return done

  const billTypeID = billTypeTravel.flightChange
  const costCenters = billCostCenters.map(({ costCenterId, costCenterDxmc: costCenterName }) => ({
    cid: loginContext().loginOrgId,
    costCenterId,
    costCenterName,
    billTypeID,
  }))
  // The rows carry the cid of the login, while the check itself gets that of the order.
  if (await isSkipAprv(httpService, costCenters, passengerList, isCostShare, cid!, billTypeID)) return done
  if (!chaobiao) return getLan('orderResult.diffCityTip')
  if (!isCompared)
    return initResourceApprovalTip(
      chaobiao,
      isDifferentCity ?? 0,
      passengerList.map(({ userCnName = '', isOver }) => ({ userCnName, isOver })),
    )
  // A message with a percentage lends its digits to the tip: '15%' puts 15 into the text.
  if (message.includes('%'))
    return isEdition('pel')
      ? getLan('orderResult.pelTips')
      : format(getLan('orderResult.isSingleOverTip'), [message.replace(/\D/g, '')])
  return getLan(isElsewhere ? 'orderResult.diffCityTip' : 'orderResult.singleOverTip')
}
