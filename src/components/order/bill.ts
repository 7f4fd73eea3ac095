import { ask, type Asked } from '@/utils/asked'
import type { BillRecord } from '@/utils/flow/records'
import { askForExpense, type ChargedOrder, type ExpenseName } from './attribution'

interface Added<Sums> {
  /** What a refund is reckoned with: an answer of its own, for which nobody waits. */
  sums?: Asked<Sums>
  expense?: ExpenseName
}

/** An order as its pages know it, whatever was booked. */
export type OrderBill<Order, Sums> = Order & BillRecord & Added<Sums>

/** `readSums`: of what was given back. */
export async function toBill<Order extends ChargedOrder, Sums>(
  order: Order,
  readSums?: () => Promise<Sums>,
): Promise<Order & Added<Sums>> {
  const sums = readSums && ask(readSums)
  const expense = askForExpense(order)
  await Promise.all([expense?.soon(), sums?.soon()])
  return { ...order, sums, expense }
}
