import { read } from '@/api/read'
import type { WaitingBill } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import { globalData } from '@/global-data'
import { loginContext } from '@/session'
import { billTypeTravel, flowSource } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'

/** What waits for the logged-in person, in the flow in which this app's bills start unless another is named. */
export async function readWaitingBills(source: string = globalData.startFlowSource): Promise<WaitingBill[]> {
  const { userId: aprvUser, loginOrgId: cid } = loginContext()
  const ask = source === flowSource.qarn ? read.queryAllTodoTasks : read.getWaitApproverList
  return (await ask({ cid, aprvUser })) ?? []
}

/** The names on an application. Some rows have them in one text, with commas at its ends. */
export const namesOnBill = ({ travelApplyUsers, passengerName = '' }: WaitingBill): string[] =>
  travelApplyUsers?.map(({ userCnName = '' }) => userCnName) ?? passengerName.replace(/^,|,$/g, '').split(',')

/** Who asks for an account may be named by the record alone, and not by the row. */
export const idOfRegistration = ({ type, userRegisters }: WaitingBill): Id | undefined =>
  looseEqual(type, billTypeTravel.registerApprove) ? userRegisters?.id : undefined

/** Whether this row is about the bill with this id. The two flows write it to different places. */
export const isAboutBill = (bill: WaitingBill, id?: Id): boolean =>
  !isNullOrUndefined(id) &&
  [bill.businessKey, bill.cid, bill.billId, idOfRegistration(bill)].some((one) => looseEqual(one, id))
