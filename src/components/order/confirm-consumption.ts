import type { Id } from '@/api/records/common'
import type { Action } from '@/components/form/action'
import { textsOf, getLan } from '@/locales'
import { loginContext } from '@/session'
import { handleSubmitOpinion, updateOpinion } from '@/utils/common-buession'
import { orderType } from '@/utils/common/codes'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import type { ConsumedOrder } from './consumption'

/** After a trip its traveller confirms an order for the accounts, or objects to it. */

interface Order extends ConsumedOrder {
  id: Id
  orderNum?: string
  orderType?: string
  typeId?: Id
}

const text = textsOf('orderOpinion')
const confirmed = 1

/** `askWhy` lets the traveller type what is wrong. An order that was objected to can still be confirmed. */
export function consumptionActions(order: Order, askWhy: () => Promise<string | undefined>): Action[] {
  const flag = order.orderCreateDetails?.consumeConfirmFlag
  const isOpen = isNullOrUndefined(flag) || looseEqual(flag, 0)
  if (looseEqual(flag, confirmed)) return []
  const confirming = { text: text('accountBtn'), isStrong: true, run: () => confirm(order) }
  return isOpen ? [{ text: text('opinionBtn'), run: () => object(order, askWhy) }, confirming] : [confirming]
}

async function object(order: Order, askWhy: () => Promise<string | undefined>): Promise<void> {
  const reason = await askWhy()
  if (reason) await handleSubmitOpinion({ inputReasonPopup: true }, reason, asConsumed(order), loginContext())
}

async function confirm(order: Order): Promise<void> {
  const { confirm: isSure } = await modal.showConfirm(getLan('tips'), text('confirmAccountTips'))
  if (!isSure) return
  const { typeId, ...rest } = asConsumed(order)
  const { loginOrgId: cid, userDisplayName } = loginContext()
  await updateOpinion(
    { inputReasonPopup: false },
    {
      ...rest,
      cid,
      consumeConfirmFlag: '1',
      consumeConfirmPerson: userDisplayName,
      consumeConfirmReason: '',
      travelTypeId: typeId,
      operateIp: '',
    },
  )
}

/** A ride, and what else names no type, is itself what was ordered: neither a change nor a refund. */
const asConsumed = ({ id, orderNum = '', orderType: kind = orderType.O, typeId = '' }: Order) => ({
  id,
  orderNum,
  orderType: kind,
  typeId,
})
