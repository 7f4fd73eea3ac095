import type { Member } from '../area.ts'
import { dayFromNow } from '../state/clock.ts'
import { orderKind, type Order } from '../state/orders.ts'
import { ownOrders } from './orders.ts'
import { isUnfinished } from './unfinished.ts'

const { flight, hotel, train, car } = orderKind
export const consumedKinds = [flight, hotel, train, car]

/** What was paid for, on trips that are over. */
export const consumed = (member: Member): Order[] =>
  ownOrders(member).filter(
    (order) =>
      !order.corpPayType &&
      (consumedKinds as number[]).includes(order.typeId) &&
      order.endDate.slice(0, 10) < dayFromNow(0) &&
      !isUnfinished(order) &&
      Number(order.totalAmount) !== 0,
  )

/** 0: nobody has said anything yet; 2: something is wrong; 1: confirmed. */
export const stateOf = ({ comfirmStatus }: Order): number => Number(comfirmStatus ?? 0)

export const unconfirmed = (member: Member): Order[] => consumed(member).filter((order) => !stateOf(order))
