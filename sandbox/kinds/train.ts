import { orderKind, type Order } from '../state/orders.ts'
import { later } from '../state/later.ts'
import { markets } from '../state/market.ts'
import type { Kind } from './kind.ts'

export const trainStatus = {
  seatHeld: '0',
  issued: '1',
  issuing: '2',
  notIssued: '3',
  refunding: '4',
  refunded: '5',
  inReview: '6',
  cancelled: '7',
  paidBack: '9',
  notRefunded: '12',
  changing: '13',
  changed: '14',
  notChanged: '15',
  changeCancelled: '17',
} as const
const { notIssued, refunded, cancelled, paidBack, changed, notChanged, changeCancelled } = trainStatus
const ended: string[] = [notIssued, refunded, cancelled, paidBack, changed, notChanged, changeCancelled]

/** What the railway takes to make a ticket. */
const RAILWAY_MS = 4000

export function issueTicket(platform: Parameters<typeof later>[0], order: Order): void {
  order.orderStatus = trainStatus.issuing
  later(platform, RAILWAY_MS, () => {
    const { refusal } = markets.trains(platform)
    Object.assign(order, { orderStatus: refusal ? notIssued : trainStatus.issued, dizMessage: refusal })
  })
}

export const train: Kind = {
  typeId: orderKind.train,
  names: { O: '火车订单', G: '火车改签', T: '火车退票' },
  billType: () => '10004',
  ordinary: {
    orderStatus: trainStatus.issued,
    flightNum: 'G107',
    takeoffTime: '08:05',
    landTime: '13:38',
    cabinName: '二等座',
    passengerList: [{ seatNo: '05车厢,12F' }],
    totalAmount: 553,
  },
  isUnpaid: ({ orderStatus }) => orderStatus === trainStatus.seatHeld,
  hasEnded: ({ orderStatus }) => ended.includes(orderStatus),
  isTrip: ({ orderStatus }) => orderStatus === trainStatus.issued,
  title: ({ dCityName, aCityName }) => `${String(dCityName)}-${String(aCityName)}`,
  conclude(platform, order, isAgreed) {
    if (isAgreed) issueTicket(platform, order)
    else order.orderStatus = cancelled
  },
  canBeCancelled: ({ orderStatus }) =>
    orderStatus === trainStatus.inReview || orderStatus === trainStatus.seatHeld,
  cancel: (_, order) => void Object.assign(order, { orderStatus: cancelled }),
  startOf: ({ startDate, takeoffTime }) => `${startDate.slice(0, 10)} ${String(takeoffTime)}`,
  closedBecause: '列车已发车，该订单已自动关闭',
}
