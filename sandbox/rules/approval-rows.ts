import type { Decided, Task } from './approval.ts'
import type { Bill } from './bills.ts'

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
  // An application has its own id only.
  applyId: bill.card.applyId === bill.id ? undefined : bill.card.applyId,
  cid: bill.id,
  costCenterId: turn.costCenterId,
  taskId: turn.taskId,
  ...(bill.isInEngine && { qarnTask: { taskId: turn.taskId, processInstId: flow.id } }),
  postDatetime: turn.since,
})

/** In the list of what somebody has decided. */
export const decidedRow = ({ bill, entry }: Decided) => ({
  ...rowOf(bill),
  ...(bill.isInEngine && { taskId: entry.taskId, qarnTask: { taskId: entry.taskId } }),
  state: entry.state,
  aprvStatus: entry.state,
  aprvDate: entry.date,
})
