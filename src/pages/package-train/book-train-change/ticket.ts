import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { TrainSearch } from '@/api/records/train-booking'
import type { TrainOrder } from '@/api/records/train-order'
import { Refused } from '@/api/refusal'
import { findTrainOrder, isIn, trainDataOf, trainStatus } from '@/components/order/train/record'
import { loginContext } from '@/session'
import { defaultCalendar } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'

/** The ticket that is to be changed, who travels on it, and for which application. */
export interface TicketToChange {
  order: TrainOrder
  passenger: Traveller
  application?: TravelApply
}

/** Somebody else, or this person on another phone, may have asked for it already. */
export async function findTicket(id: Id): Promise<TrainOrder> {
  const order = await findTrainOrder(id)
  if (!isIn(order, trainStatus.issued)) throw new Refused('该车票已退改或正在处理，请在订单中查看')
  return order
}

export async function readTicket(id: Id): Promise<TicketToChange> {
  const order = await findTicket(id)
  const { replaceUserId: userId, applyId, passengerName, passengerMobile, idNumber } = order
  const [user, application] = await Promise.all([
    read.getInfoByUserIdAndCid({ userId: userId!, cid: loginContext().loginOrgId }),
    isNullOrUndefined(applyId) ? undefined : read.getTravelApplyById({ id: applyId }),
  ])
  const booked = trainDataOf(order).passengerList?.[0]
  return {
    order,
    passenger: {
      ...(user as Traveller | null),
      userId: userId!,
      userCnName: passengerName ?? booked?.userCnName,
      mobilePhone: passengerMobile ?? booked?.mobilePhone,
      idNumber: idNumber ?? booked?.idNumber,
    },
    application: application ?? undefined,
  }
}

/** Only the day can be another one. The order goes along, so that every later page changes its ticket. */
export function searchFor({ order, passenger, application }: TicketToChange, date: string): TrainSearch {
  const { takeoffPort, landingPort } = trainDataOf(order)
  const { dCityName = '', dCityId, aCityName = '', aCityId } = order
  return {
    from: { city: dCityName, code: takeoffPort || dCityId, cityCode: dCityId },
    to: { city: aCityName, code: landingPort || aCityId, cityCode: aCityId },
    date,
    passengers: [passenger],
    isBookOther: !looseEqual(passenger.userId, loginContext().userId),
    applyOrder: application,
    canSelectStartDate: defaultCalendar.startDate,
    canSelectEndDate: defaultCalendar.endDate,
    ticket: order,
  }
}
