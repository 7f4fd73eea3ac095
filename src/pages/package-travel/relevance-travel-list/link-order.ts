/*
 * Links an order that is already booked to a travel application. objectionTo judges the pair
 * without asking the server, and linkOrder doesn't call it, so the caller has to. linkOrder checks
 * for a required product, asks the person, and then sends; send reads the application's orders
 * again whenever the answer leaves doubt.
 */
import httpService from '@/api'
import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { refusal } from '@/api/refusal'
import { readOrders } from '@/components/application/booked-orders'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { applyType, orderTypeId } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { isWithoutHotel } from '@/utils/gates/travel-tools'
import { modal, withLoading } from '@/utils/ModalsManager'

/** Why this order can't belong to that application. */
export function objectionTo(application: TravelApply | undefined, typeId: Id): string | undefined {
  if (!application) return '请选择出差申请单'
  // Both objections below concern hotels only; an order of another type is done here.
  if (!looseEqual(typeId, orderTypeId.hotel)) return undefined
  if (isWithoutHotel(application)) return getLan('travel_type.visitFamilyNotAllowRelate')
  return looseEqual(application.applyType, applyType.visitFamily)
    ? '酒店订单不支持关联探亲申请单，请选择其他类型申请单进行关联。'
    : undefined
}

/** Whether the order belongs to the application now. */
export async function linkOrder(id: Id, application: TravelApply): Promise<boolean> {
  if (!(await withLoading(hasProduct(application)))) {
    void modal.showAlert(getLan('tips'), '请先完成疗休养产品预订后，再进行交通订单关联')
    return false
  }
  const { confirm } = await modal.showConfirm(getLan('tips'), '是否关联当前申请单？', {
    confirmText: getLan('apply_order_list.yesLabel'),
    cancelText: getLan('apply_order_list.noLabel'),
  })
  if (!confirm) return false
  // Undefined means linked. An empty reason is still a refusal, hence the strict comparison below.
  const reason = await withLoading(send(id, application.id!), getLan('common_button.processing'))
  if (reason === undefined) return true
  modal.showToast(`关联申请单失败:${reason}`)
  return false
}

/** Answers why not. What was linked before the line broke is refused a second time, and is linked all the same. */
async function send(id: Id, applyId: Id): Promise<string | undefined> {
  const isLinked = async () => {
    const orders = await readOrders(loginContext().loginOrgId, applyId)
    return orders.some(({ cid: orderId }) => looseEqual(orderId, id))
  }
  try {
    const answer = await httpService.updateApplyIdByOrderId({ id, applyId })
    const reason = refusal('updateApplyIdByOrderId', answer)
    // Without a refusal the orders aren't read again. With one, the reason is dropped if the order
    // is found among the application's.
    return reason === undefined || (await isLinked()) ? undefined : reason
  } catch (failure) {
    // If this lookup fails too, it counts as not linked, and the first failure is the one that is
    // thrown on.
    if (await isLinked().catch(() => false)) return undefined
    throw failure
  }
}

/** Transport to a recuperation follows its own booking. */
async function hasProduct({ applyType: kind, travelApplyNum }: TravelApply): Promise<boolean> {
  // Other kinds of trip need no product and pass without a request.
  if (!looseEqual(kind, applyType.recuperation)) return true
  const data = await read.getRecuperationByApplyNum({ travelApplyNumList: [travelApplyNum!] })
  return !!data?.rows?.length
}
