import { read } from '@/api/read'
import type { WaitingBill } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import { globalData } from '@/global-data'
import { loginContext } from '@/session'
import { flowSource } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'

/** What waits for the logged-in person, in the flow in which this app's bills start unless another is named. */
export async function readWaitingBills(source: string = globalData.startFlowSource): Promise<WaitingBill[]> {
  const { userId: aprvUser, loginOrgId: cid } = loginContext()
  const ask = source === flowSource.qarn ? read.queryAllTodoTasks : read.getWaitApproverList
  return (await ask({ cid, aprvUser })) ?? []
}

/** Whether this row is about the bill with this id. The two flows write it to different places. */
export const isAboutBill = ({ businessKey, cid, billId }: WaitingBill, id?: Id): boolean =>
  !isNullOrUndefined(id) && [businessKey, cid, billId].some((one) => looseEqual(one, id))
