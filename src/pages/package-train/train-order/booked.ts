import type { Train } from '@/api/records/train'
import type { TrainBooking } from '@/api/records/train-booking'
import { bookedTip, peopleOf, waitsForApproval } from '@/components/order/result/approval-tip'
import { showResult } from '@/components/order/result/outcome'
import type { ShownTrain } from '@/components/order/train/result'
import { getLan } from '@/locales'
import { emit } from '@/platform/events'
import { billTypeTravel, orderTypeId } from '@/utils/common'
import { initResourceApprovalTip } from '@/utils/common/booking-result'
import type { BookedTrip } from '@/utils/common-buession'
import { modal } from '@/utils/ModalsManager'

export function tellTrainsChanged(): void {
  for (const event of ['refreshTripList', 'refreshTrainOrderListHome', 'refreshTrainDetails'] as const)
    emit(event)
}

export const shownTrain = (train: Train): ShownTrain => ({
  trainNo: train.trainNo,
  startDate: train.startDate,
  startTime: train.startTime,
  arriveTime: train.arriveTime,
  lastTime: train.lastTime,
  from: train.fromStation.name,
  to: train.toStation.name,
})

export async function showBooked(order: TrainBooking): Promise<void> {
  tellTrainsChanged()
  modal.showToast(getLan('orderSuccess'))
  await showResult(
    {
      type: 'train',
      done: 'booked',
      order: shownTrain(order.flightdata),
      tip: tipOf(order),
      trip: tripOf(order),
    },
    '/src/pages/package-train/book-train/book-train',
  )
}

/** Whether the ticket comes at once, or somebody has to agree first. */
export const tipOf = (order: TrainBooking) => async (): Promise<string> => {
  const reason = order.overproofReason || order.emergencyResaon
  const isDifferentCity = order.isDifferentCity ?? 0
  const people = peopleOf(order.passengerList)
  const isWaiting = await waitsForApproval({
    billType: billTypeTravel.train,
    reason,
    isDifferentCity,
    people,
    costCenters: order.billCostCenters ?? [],
    isCostShare: order.isCostShare ? 1 : 0,
    cid: order.cid!,
  })
  return isWaiting
    ? initResourceApprovalTip(reason, isDifferentCity, people, order.autoPay === 0)
    : bookedTip()
}

/** The way back is searched for the same people; their papers are asked for anew. */
function tripOf(order: TrainBooking): BookedTrip {
  const { applyId, departureCityName, dCityId, arrivalCityName, aCityId, endDate = '' } = order
  const cities = { dCityName: departureCityName, dCityId, aCityName: arrivalCityName, aCityId }
  const passengerList = order.passengerList.map(({ idNumber: _idNumber, ...person }) => person)
  return {
    ...cities,
    applyId,
    typeId: orderTypeId.train,
    endDate,
    exDataMap: { ...passengerList[0]!, ...cities, passengerList },
  }
}
