import type { TripOrder } from '@/api/records/trip'
import { billTypeIdConvertToOrderTypeId, billTypeTravel, openOrderPage, orderType } from '@/utils/common'
import { isShowOptOrderBtn } from '@/utils/common-buession'
import { loginContext } from '@/session'

/** The order of a trip. Who neither travels nor has booked it may only look. */
export function openTrip({ id, typeId, orderType: kind = orderType.O, exDataMap }: TripOrder): Promise<void> {
  const { userId, replaceUserId } = exDataMap ?? {}
  const isChange = kind === orderType.G
  return openOrderPage(
    { typeId, orderType: kind },
    {
      id,
      aprv: false,
      aprvCid: id,
      isForbidEdit: !isShowOptOrderBtn(loginContext(), replaceUserId, userId),
      aprvType: isChange ? billTypeTravel.flightChange : billTypeIdConvertToOrderTypeId(typeId),
    },
  )
}
