import httpService from '@/api'
import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { goBack } from '@/mixins/travelMixin'
import { isNullOrUndefined, isOn } from '@/utils/commonUtil'
import { tellBillIsDone } from '@/utils/flow/flow-bill'
import type { ApprovalLink } from '@/utils/flow/records'
import { modal } from '@/utils/ModalsManager'
import { readFlightOrder, type FlightBill } from './read'

export type FlightUnderReview = FlightBill & { application?: TravelApply }

/** The platform closes what nobody can fly any more; whoever wanted to decide about it is sent back. */
export async function readForApproval(id: Id, link: ApprovalLink): Promise<FlightUnderReview> {
  const [order, closure] = await Promise.all([readFlightOrder(id), isOn(link.aprv) ? askClosure(id) : ''])
  if (closure) void leave(closure)
  return { ...order, application: await readApplication(order) }
}

/** Without an answer the order can be read all the same; a decision that comes too late is refused. */
async function askClosure(billId: Id): Promise<string> {
  const answer = await httpService.closeNoTicketOrExpireBill({ billId }).catch(() => undefined)
  return (answer?.data as { message?: string } | null)?.message ?? ''
}

async function leave(closure: string): Promise<void> {
  await modal.showAlert(getLan('tips'), closure)
  await goBack()
  tellBillIsDone()
}

/** Without it, the order's own words count. */
async function readApplication({ applyId }: FlightBill): Promise<TravelApply | undefined> {
  if (isNullOrUndefined(applyId)) return undefined
  const answer = await httpService.getTravelApply({ id: applyId! }).catch(() => undefined)
  return answer?.data?.id ? answer.data : undefined
}

/** The airport of a neighbouring city serves the trip as well; the approver should know. */
export async function tellNearCity({ application, dCityName, aCityName }: FlightUnderReview): Promise<void> {
  if (!application) return
  const data = await read.getNearFlightCity({
    startCityInFlight: dCityName,
    endCityInFlight: aCityName,
    startCityInApply: application.startCity,
    endCityInApply: application.endCity,
  })
  if (isOn(data)) void modal.showAlert('提示', '该机票的出发城市或到达城市为申请单的临近城市')
}
