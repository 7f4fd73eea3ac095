import { stamp } from '../state/clock.ts'
import type { Decided, Task } from './approval.ts'
import type { Bill } from './bills.ts'

const MINUTE = 60_000

export function waited(since: string): string {
  const minutes = Math.floor((Date.parse(stamp()) - Date.parse(since)) / MINUTE)
  if (minutes < 1) return '已停留不足一分钟'
  if (minutes < 60) return `已停留${minutes}分钟`
  return minutes < 24 * 60
    ? `已停留${Math.floor(minutes / 60)}小时`
    : `已停留${Math.floor(minutes / 60 / 24)}天`
}

const rowOf = (bill: Bill) => ({
  ...bill.card,
  type: bill.type,
  dataType: bill.isInEngine ? 1 : 0,
  billId: bill.id,
  businessKey: bill.id,
  comId: bill.cid,
})

/** In the list of what waits for somebody. */
export const waitingRow = ({ bill, flow, turn }: Task) => ({
  ...rowOf(bill),
  cid: bill.id,
  costCenterId: turn.costCenterId,
  taskId: turn.taskId,
  ...(bill.isInEngine && { qarnTask: { taskId: turn.taskId, processInstId: flow.id } }),
  waitTimeCaption: waited(turn.since),
  postDatetime: turn.since,
})

/** In the list of what somebody has decided. */
export const decidedRow = ({ bill, entry }: Decided) => ({
  ...rowOf(bill),
  state: entry.state,
  aprvStatus: entry.state,
  aprvDate: entry.date,
})
