import type { TripOrder } from '@/api/records/trip'
import {
  billTypeIdConvertToOrderTypeId,
  billTypeTravel,
  openOrderPage,
  orderType,
  orderTypeId,
} from '@/utils/common'
import { isShowOptOrderBtn } from '@/utils/common-buession'
import { looseEqual } from '@/utils/commonUtil'
import { loginContext } from '@/session'

/** The order of a trip. Who neither travels nor has booked it may only look. */
export function openTrip({ id, typeId, orderType: kind = orderType.O, exDataMap }: TripOrder): Promise<void> {
  const { userId, replaceUserId } = exDataMap ?? {}
  // Only a flight's change is a bill of its own kind.
  const isChangedFlight = kind === orderType.G && looseEqual(typeId, orderTypeId.flight)
  return openOrderPage(
    { typeId, orderType: kind },
    {
      id,
      aprv: false,
      aprvCid: id,
      isForbidEdit: !isShowOptOrderBtn(loginContext(), replaceUserId, userId),
      aprvType: isChangedFlight ? billTypeTravel.flightChange : billTypeIdConvertToOrderTypeId(typeId),
    },
  )
}
