import { orderKind } from '../state/orders.ts'
import type { Kind } from './kind.ts'

const never = () => false

/** Entered for an application, and never a way anywhere. */
export const subsidy: Kind = {
  typeId: orderKind.subsidy,
  names: { O: '补助', G: '补助', T: '补助' },
  billType: () => '10007',
  ordinary: { orderStatus: '1', costType: '伙食补助', costTypeId: '14917998', totalAmount: 300 },
  hasEnded: () => true,
  isTrip: never,
  title: ({ costType }) => String(costType ?? ''),
}

const [REFUSED, CANCELLED, PAID_BACK] = ['706', '705', '710']

export const car: Kind = {
  typeId: orderKind.car,
  names: { O: '用车订单', G: '用车订单', T: '用车退款' },
  billType: () => '10006',
  ordinary: {
    orderStatus: '704',
    takeoffTime: '18:20',
    airlineName: '经济型',
    flightNum: '',
    totalAmount: 68,
  },
  hasEnded: ({ orderStatus }) => [REFUSED, CANCELLED, PAID_BACK].includes(orderStatus),
  isTrip: never,
  title: ({ aCityName }) => String(aCityName ?? ''),
}
