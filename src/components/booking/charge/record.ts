import type { Traveller } from '@/api/records/application'
import { itemsToRecord } from '@/components/application/travel-items'
import { isOn } from '@/utils/commonUtil'
import { hasOwnData, isEmergency, type ChargedForm } from './charged-form'

/** What an order says of all this; `travellers` may be fewer than were chosen. */
export function chargeToRecord(form: ChargedForm, travellers: readonly Traveller[] = form.travelApplyUsers) {
  const { application, travelReason, tripSelectItem, isShareCost, cityLimit } = form
  const isOwn = hasOwnData(form)
  return {
    ...(isOwn ? itemsToRecord(form) : {}),
    applyId: isOwn ? '' : application?.id,
    reason: isOwn ? travelReason : application?.reason,
    travelType: isOwn ? tripSelectItem?.name : application?.travelType,
    travelTypeId: isOwn ? tripSelectItem?.id : application?.travelTypeId,
    isEmergency: isEmergency(form) ? 1 : 0,
    isDifferentCity: cityLimit,
    isCostShare: isShareCost ? 1 : 0,
    billCostCenters: costsOf(form, travellers),
  }
}

/** Rows may stand for several people; those that stand for none of the travellers are left out. */
function costsOf({ costShareList, isShareCost }: ChargedForm, travellers: readonly Traveller[]) {
  const ids = travellers.map(({ userId }) => String(userId))
  const isTheirs = (userId = '') => !userId || userId.split(',').some((id) => ids.includes(id))
  return costShareList
    .filter(({ userId }) => isOn(isShareCost) || isTheirs(userId))
    .map(({ costCenterId, costCenterName: costCenterDxmc, percentage, userId }) => ({
      costCenterId,
      costCenterDxmc,
      percentage,
      userId,
    }))
}
