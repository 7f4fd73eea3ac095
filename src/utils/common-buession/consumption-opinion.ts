import { read, writeForMessage } from '@/api/read'
import type { Id } from '@/api/records/common'
import { existing } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { getSystemInfo } from '@/platform/device'
import { emit } from '@/platform/events'
import type { LoginContext } from '@/session'
import { orderTypeId } from '@/utils/common'
import { modal, withLoading } from '@/utils/ModalsManager'
import { reached, sendOnce } from '@/utils/sending-once'

/** After a trip the traveller confirms what was consumed, or objects. */

interface Order {
  id: Id
  orderNum: string
  typeId: Id
  orderType: string
}

export interface ConsumptionOpinion {
  id: Id
  cid: Id
  /** "1": confirmed, "2": objected. */
  consumeConfirmFlag: '1' | '2'
  consumeConfirmPerson?: string
  consumeConfirmReason: string
  orderNum: string
  travelTypeId: Id
  /** Filled in here. */
  operateIp: string
  orderType: string
}

interface OpinionPage {
  /** The popup that asks for the reason is open. */
  inputReasonPopup: boolean
}

const refreshEvents = [
  [orderTypeId.flight, 'refreshFlightDetails'],
  [orderTypeId.hotel, 'refreshHotelDetails'],
  [orderTypeId.train, 'refreshTrainDetails'],
] as const

/** From the first question on no further tap gets through, or the opinion would be sent twice. */
const loading = <Answer>(call: Promise<Answer>): Promise<Answer> => withLoading(call, getLan('loading'))

/** Objects, unless the order has entered the company's books. */
export async function handleSubmitOpinion(
  page: OpinionPage,
  reason: string,
  order: Order,
  user: LoginContext,
): Promise<void> {
  const bills = await loading(read.countCompanyBillItemByOrderNum([order.orderNum]))
  if (Number(bills) > 0) return modal.showToast(getLan('orderOpinion.billExit'))
  await updateOpinion(page, {
    id: order.id,
    cid: user.loginOrgId,
    consumeConfirmFlag: '2',
    consumeConfirmPerson: user.userDisplayName,
    consumeConfirmReason: reason,
    orderNum: order.orderNum,
    travelTypeId: order.typeId,
    operateIp: '',
    orderType: order.orderType,
  })
}

/** Sends a confirmation or an objection. An order that is being paid personally can't be confirmed. */
export async function updateOpinion(page: OpinionPage, opinion: ConsumptionOpinion): Promise<void> {
  if (opinion.consumeConfirmFlag === '1') {
    const payments = await loading(read.countPersonalByOrderNum([opinion.id]))
    if (Number(payments) > 0) return modal.showToast(getLan('orderOpinion.personalExit'))
  }
  const sent = { ...opinion, operateIp: getSystemInfo().model }
  const said = await loading(
    sendOnce(
      () => writeForMessage.updateConsumeModelOrder(sent),
      reached(async () => codeIs(await opinionOn(opinion), Number(opinion.consumeConfirmFlag))),
    ),
  )
  modal.showToast(said || getLan('common_button.operateSuccessfully'))
  page.inputReasonPopup = false
  const [, event] = refreshEvents.find(([typeId]) => codeIs(opinion.travelTypeId, typeId)) ?? []
  emit(event ?? 'refreshCarDetails')
}

interface Judged {
  orderCreateDetails?: { consumeConfirmFlag?: Id }
  comfirmStatus?: Id
}

/** What its traveller has said of the order by now. */
async function opinionOn({ id, orderNum, travelTypeId }: ConsumptionOpinion): Promise<Id | undefined> {
  if (codeIs(travelTypeId, orderTypeId.useCar))
    return existing((await read.getCarOrderDetails({ orderNum }))?.data).consumeConfirmFlag
  const isFlight = codeIs(travelTypeId, orderTypeId.flight)
  const found = isFlight ? read.queryFlightOrderDetails({ id }) : read.queryOrderDetails({ id })
  const order = existing((await found) as Judged | undefined)
  return order.orderCreateDetails?.consumeConfirmFlag ?? order.comfirmStatus
}
