import { read } from '@/api/read'
import type { WaitingBill } from '@/api/records/approval'
import { globalData } from '@/global-data'
import { loginContext } from '@/session'
import { flowSource } from '@/utils/common'

/** What waits for the logged-in person, in the flow in which this app's bills start unless another is named. */
export async function readWaitingBills(source: string = globalData.startFlowSource): Promise<WaitingBill[]> {
  const { userId: aprvUser, loginOrgId: cid } = loginContext()
  const ask = source === flowSource.qarn ? read.queryAllTodoTasks : read.getWaitApproverList
  return (await ask({ cid, aprvUser })) ?? []
}
