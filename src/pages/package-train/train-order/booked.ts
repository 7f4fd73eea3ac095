import type { Train } from '@/api/records/train'
import type { TrainBooking } from '@/api/records/train-booking'
import type { TrainOrder } from '@/api/records/train-order'
import { orderedTip, peopleOf, waitsForApproval } from '@/components/order/result/approval-tip'
import { showResult } from '@/components/order/result/outcome'
import { tellTrainChanged } from '@/components/order/train/actions'
import { findTrainOrder, isIn } from '@/components/order/train/record'
import type { ShownTrain } from '@/components/order/train/result'
import { getLan } from '@/locales'
import { pause } from '@/platform/idle'
import { pageNav } from '@/platform/navigation'
import type { Route } from '@/platform/routes'
import { billTypeTravel, orderTypeId } from '@/utils/common'
import type { BookedTrip } from '@/utils/common-buession'
import { looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { trainStatus } from '@/utils/train/order'
import { isApprovedAlways } from './kind'
import { refreshTrain } from './load'
import type { TrainOrderForm } from './order-form'
import { readBooked } from './other-orders'

export const shownTrain = (train: Train): ShownTrain => ({
  trainNo: train.trainNo,
  startDate: train.startDate,
  startTime: train.startTime,
  arriveTime: train.arriveTime,
  lastTime: train.lastTime,
  from: train.fromStation.name,
  to: train.toStation.name,
})

export async function showBooked(order: TrainBooking, form: TrainOrderForm): Promise<unknown> {
  tellTrainChanged()
  const road = '/src/pages/package-train/book-train/book-train'
  if (await isHeldAtOnce(order, form)) return showHeld(form, road)
  modal.showToast(getLan('orderSuccess'))
  return showResult(
    {
      type: 'train',
      done: 'booked',
      order: shownTrain(order.flightdata),
      tip: tipOf(order, form),
      trip: tripOf(order),
    },
    road,
  )
}

const approvalFactsOf = (order: TrainBooking, form: TrainOrderForm) => ({
  billType: billTypeTravel.train,
  reason: order.overproofReason || order.emergencyResaon,
  isDifferentCity: order.isDifferentCity ?? 0,
  isAlways: isApprovedAlways(form),
  people: peopleOf(order.passengerList),
  costCenters: order.billCostCenters ?? [],
  isCostShare: order.isCostShare ? 1 : 0,
  cid: order.cid!,
})

/** Whether the ticket comes at once, or somebody has to agree first. */
export const tipOf = (order: TrainBooking, form: TrainOrderForm) => (): Promise<string> =>
  orderedTip(approvalFactsOf(order, form), order.autoPay === 0)

// ---- seats that are held first ----

export const isHeldAtOnce = async (order: TrainBooking, form: TrainOrderForm): Promise<boolean> =>
  order.autoPay === 0 && !(await waitsForApproval(approvalFactsOf(order, form)).catch(() => true))

/** Waits with the person until the railway has found the seats. Whoever gets none finds in the form what is left: false. */
export async function showHeld(form: TrainOrderForm, from: Route): Promise<boolean> {
  form.isOccupying = true
  const areHeld = await findSeats(form).finally(() => (form.isOccupying = false))
  tellTrainChanged()
  if (areHeld) {
    await pageNav.redirectTo({
      url: '/src/pages/package-train/train-order-list/order-list/order-list',
      from,
    })
  } else {
    await modal.showAlert(getLan('tips'), '没有占到座位，请选择其他席别或车次')
    await refreshTrain(form).catch(() => {})
  }
  return areHeld
}

const LOOKS = 15
const SECOND = 1000
const { occupying, notIssued, cancelled, notChanged, changeCancelled } = trainStatus

/** Only an order says that there is no seat. Who knows nothing by then finds it in the list of orders. */
async function findSeats(form: TrainOrderForm): Promise<boolean> {
  for (let look = 0; look < LOOKS; look++) {
    await pause(SECOND)
    const orders = await readNew(form).catch(() => [])
    if (orders.some((order) => isIn(order, notIssued, cancelled, notChanged, changeCancelled))) return false
    if (orders.length >= form.travelApplyUsers.length && !orders.some((order) => isIn(order, occupying)))
      return true
  }
  return true
}

/** The travellers' new orders for this train. Which train it is, and how it stands, only the orders themselves say. */
async function readNew(form: TrainOrderForm): Promise<TrainOrder[]> {
  const isKnown = ({ id }: TrainOrder) => form.knownOrders?.some((known) => looseEqual(known, id))
  const added = new Set(
    (await readBooked(form)).filter((order) => !isKnown(order)).map(({ id }) => String(id)),
  )
  const orders = await Promise.all([...added].map((id) => findTrainOrder(id)))
  return orders.filter(({ flightNum }) => flightNum === form.train.trainNo)
}

/** The way back is searched for the same people; their papers are asked for anew. */
export function tripOf(order: TrainBooking): BookedTrip {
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
