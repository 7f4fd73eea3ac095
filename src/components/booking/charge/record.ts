import type { TravelApply, Traveller } from '@/api/records/application'
import type { CostAttribution } from '@/api/records/common'
import { itemsToForm, itemsToRecord } from '@/components/application/travel-items'
import { isOn } from '@/utils/commonUtil'
import { hasOwnData, isEmergency, type ChargedForm } from './charged-form'

/** `alipayType`: who pays, in the platform's own words, whatever language the app speaks. */
export const payerText = { company: '公司支付', self: '个人支付' } as const

/** What an order says of all this; `travellers` may be fewer than were chosen. */
export function chargeToRecord(form: ChargedForm, travellers: readonly Traveller[] = form.travelApplyUsers) {
  const { application, travelReason, tripSelectItem, isShareCost, cityLimit } = form
  const isOwn = hasOwnData(form)
  const orderCreateDetails = attributionOf(form)
  const own = { reason: travelReason, travelType: tripSelectItem?.name, travelTypeId: tripSelectItem?.id }
  // Platforms insist on them, also where the application has none.
  const { reason = '', travelType = '', travelTypeId = '' } = (isOwn ? own : application) ?? {}
  return {
    ...(isOwn ? itemsToRecord(form) : {}),
    applyId: isOwn ? '' : application?.id,
    reason,
    travelType,
    travelTypeId,
    reimburseType: (isOwn ? tripSelectItem : application)?.reimburseType ?? '0',
    costItemID: orderCreateDetails.costItemID,
    isEmergency: isEmergency(form) ? 1 : 0,
    isDifferentCity: cityLimit,
    isCostShare: isShareCost ? 1 : 0,
    billCostCenters: costsOf(form, travellers),
    orderCreateDetails,
  }
}

/** By what an order shows for which trip it was made. */
export const chargeTrace = ({
  applyId,
  reason,
  travelTypeId,
}: Partial<Record<'applyId' | 'reason' | 'travelTypeId', unknown>>) => ({ applyId, reason, travelTypeId })

const attributes = [
  'taskName',
  'taskNumber',
  'businessSubcateName',
  'businessSubcateCode',
  'costBelongName',
  'costBelongCode',
  'costOrgName',
  'costOrgCode',
  'expTypeName',
  'expTypeCode',
  'famProjectName',
  'famProjectNumber',
  'expenditureType',
  'wbsId',
  'wbsName',
  'subItemId',
  'subItemName',
  'equipmentUnitId',
  'equipmentUnitName',
  'profitCenterId',
  'profitCenterName',
  'costItemID',
] as const satisfies (keyof CostAttribution | 'costItemID')[]

/**
 * To what an order is booked: as the application says, or the form where there is none. Its own pages, and a later change,
 * find it there only.
 */
function attributionOf(form: ChargedForm) {
  const said = itemsToRecord(hasOwnData(form) ? form : { currFormData: itemsToForm(form.application ?? {}) })
  return Object.fromEntries(attributes.map((name) => [name, said[name as keyof TravelApply]])) as Partial<
    Record<(typeof attributes)[number], string>
  >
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
