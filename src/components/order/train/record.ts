import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { TrainOrder, TrainOrderData, TrainRefundAmounts } from '@/api/records/train-order'
import { codeIs } from '@/api/result'
import { existing } from '@/api/refusal'
import type { BillState } from '@/components/text/corner-state/corner-state'
import { billTypeTravel, orderType } from '@/utils/common'
import type { ApprovalLink } from '@/utils/flow/records'
import { orderDataOf } from '@/utils/order-data'
import { trainStatus } from '@/utils/train/order'
import { toBill, type OrderBill } from '../bill'
import { withOpinion } from '../consumption'
import { archiveIn } from '../open-order'

/** A train order as the platform keeps it, and how it is read. */

export const isIn = ({ orderStatus }: Pick<TrainOrder, 'orderStatus'>, ...states: number[]): boolean =>
  codeIs(orderStatus, ...states)

/** A refund has a state of its own: in the usual place stands that of the ticket that it gives back. */
export const isTicket = (order: TrainOrder): boolean =>
  order.orderType !== orderType.T && isIn(order, trainStatus.issued)

/** What was booked, which some platforms tell in the order itself. They have two names for a traveller's name and paper. */
export function trainDataOf(order: Pick<TrainOrder, 'orderData'>): TrainOrderData {
  const data = orderDataOf<TrainOrderData>(order, order as Partial<TrainOrderData>)
  const passengerList = data.passengerList?.map(({ userName, idCard, ...passenger }) => ({
    ...passenger,
    userCnName: passenger.userCnName ?? userName,
    idNumber: passenger.idNumber ?? idCard,
  }))
  return passengerList ? { ...data, passengerList } : data
}

/** The number of the train, such as "G107". Some lists know it as that of a flight. */
export const numberOf = (order: Pick<TrainOrder, 'orderData' | 'flightNum'>): string =>
  trainDataOf(order).trainNum ?? order.flightNum ?? ''

/** By this badges know how a train order stands. A refund has a state of its own beside the ticket's. */
export const stateOf = (order: TrainOrder): BillState => ({
  type: billTypeTravel.train,
  billStatus: (order.orderType === orderType.T && order.orgOrderStatus) || order.orderStatus,
  aprvStatus: order.aprvStatus,
  corpPersonType: order.corpPersonType,
})

/** Orders of past years lie in an archive. Which train it is, and between which cities, may stand in its data only. */
export async function findTrainOrder(id: Id, archiveYear?: Id): Promise<TrainOrder> {
  const order = existing(
    await (archiveYear ? read.findArchiveOrder({ id, archiveYear }) : read.queryOrderDetails({ id })),
  ) as TrainOrder
  const { takeoffTime, departureCityName, arrivalCityName } = trainDataOf(order)
  return {
    ...order,
    flightNum: numberOf(order),
    takeoffTime: order.takeoffTime ?? takeoffTime,
    dCityName: order.dCityName ?? departureCityName,
    aCityName: order.aCityName ?? arrivalCityName,
  }
}

/** For a search from or to the same places: where an order doesn't say in which city it ends, its station will do. */
export const withPlaces = <Order extends TrainOrder>(order: Order): Order => ({
  ...order,
  aCityName: order.aCityName ?? trainDataOf(order).arrivalStationName,
})

export type TrainBill = OrderBill<TrainOrder, TrainRefundAmounts>

export async function readTrainOrder(id: Id, link: ApprovalLink = {}): Promise<TrainBill> {
  const archiveYear = archiveIn(link)
  const order = (await findTrainOrder(id, archiveYear)) as TrainBill
  const isRefund = order.orderType === orderType.T
  return toBill(withOpinion(order), isRefund ? () => readSums(id, archiveYear) : undefined)
}

const readSums = async (id: Id, archiveYear?: Id): Promise<TrainRefundAmounts> =>
  (await (archiveYear
    ? read.findByTidForTrainArchive({ id, archiveYear })
    : read.findByTidForTrain({ id }))) ?? {}
