import type { TravelApply, TravelApplyBill } from '@/api/records/application'
import { billTypeTravel, convertNullValuesToEmptyString, convertSpecialSymbol } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { answers, hasTimes, totalDateOf, type ApplyForm } from './apply-form'
import { budgetToForm, budgetToRecord } from './budget'
import type { ApplyKind } from './kinds'
import { isEmergencyAsked, isProjectAsked } from './rows'
import { itemsToForm, itemsToRecord } from './travel-items'

/** 1: to be approved; 2: of somebody who needs no approval; 5: a draft. */
export const billType = { submission: 1, withoutApproval: 2, draft: 5 } as const
export type BillType = (typeof billType)[keyof typeof billType]

/** Fields that the form holds as the record does. */
const same = [
  'startCity',
  'startVillage',
  'startCityCode',
  'startParentCityCode',
  'endCity',
  'endVillage',
  'endCityCode',
  'endParentCityCode',
] as const

const pickFrom = <From extends object, Key extends keyof From>(from: From, keys: readonly Key[]) =>
  Object.fromEntries(keys.map((key) => [key, from[key]])) as Pick<From, Key>

export function toRecord(form: ApplyForm, kind: ApplyKind, as: BillType): TravelApplyBill {
  const { userInfo, stored, tripSelectItem } = form
  const cid = userInfo?.cid
  const seconds = hasTimes(form) ? ':00' : ''
  const shares = form.costShareList.map(({ costCenterId, costCenterName, userId = '' }) => ({
    costCenterId,
    costCenterName,
    userId,
  }))
  return convertNullValuesToEmptyString({
    applyType: kind.applyType,
    billType: as,
    failId: '',
    cid,
    userId: userInfo?.userId,
    userCnName: userInfo?.userCnName,
    travelerMobilePhone: userInfo?.mobilePhone,
    ...pickFrom(form, same),
    startDate: form.startDate && form.startDate + seconds,
    endDate: form.endDate && form.endDate + seconds,
    totalDate: totalDateOf(form),
    reason: convertSpecialSymbol(form.reason),
    remark: form.remark,
    travelApplyRouteCities: form.selectedRouteCity.map((city) => ({ ...city })),
    isCostShare: form.isShareCost,
    travelType: tripSelectItem?.paramValue ?? '',
    travelTypeId: tripSelectItem?.id ?? '',
    travelTypeSpot: tripSelectItem?.travelTypeSpot ?? '0',
    reimburseType: tripSelectItem?.reimburseType ?? '0',
    travelApplyUsers: form.travelApplyUsers.map((traveller) =>
      pickFrom(traveller, [
        'userId',
        'userCnName',
        'rankId',
        'rankName',
        'mobilePhone',
        'idNumber',
        'costCenterId',
        'costCenterName',
        'sex',
      ]),
    ),
    travelApplyDetail: shares.map((share, at) => ({
      ...share,
      percent: form.costShareList[at]!.percentage,
    })),
    billCostCenters: shares.map((share) => ({ ...share, cid, billTypeID: billTypeTravel.apply })),
    pictureData: form.attachmentData.map(({ base64Content }) => base64Content),
    auditUserList: [],
    travelSubApplyList: [],
    transportation: form.selectedResources.replaceAll('、', ','),
    traTools: form.selectedTraTools,
    travelRangeYN: form.selectedRange,
    businessTripRange: form.businessTripRange,
    dispatchType: form.dispatchType,
    dispatchStatus: form.dispatchType ? 1 : 0,
    openBookFlight: form.orderFlight === answers.yes ? 1 : 0,
    ...itemsToRecord(form),
    ...(isProjectAsked(form) && { wbsId: form.projectSelectItem?.id, wbsName: form.projectSelectItem?.name }),
    ...budgetToRecord(form),
    ...(isEmergencyAsked(form) && { isEmergency: form.isEmergencyTravel === answers.no ? 0 : 1 }),
    ...(stored && pickFrom(stored, ['id', 'createDate'])),
    ...(stored?.travelApplyNum && { travelApplyNum: stored.travelApplyNum }),
    ...kind.extra?.(form),
  }) as TravelApplyBill
}

/** The form of a stored application. Its travel type is the record's own until the full one has been fetched. */
export function toForm(stored: TravelApply): Partial<ApplyForm> {
  const { travelTypeId, travelType, travelTypeSpot, reimburseType } = stored
  const length = isOn(travelTypeSpot) ? 'yyyy-MM-dd HH:mm'.length : 'yyyy-MM-dd'.length
  const text = (value: unknown) => String(value ?? '')
  return {
    stored,
    ...(Object.fromEntries(same.map((key) => [key, stored[key] ?? ''])) as Pick<
      ApplyForm,
      (typeof same)[number]
    >),
    selectedResources: text(stored.transportation).replaceAll(',', '、'),
    selectedTraTools: text(stored.traTools),
    selectedRange: text(stored.travelRangeYN),
    businessTripRange: text(stored.businessTripRange),
    dispatchType: isOn(stored.dispatchStatus) ? text(stored.dispatchType) : '',
    orderFlight: isOn(stored.openBookFlight) ? answers.yes : answers.noWay,
    isEmergencyTravel: isOn(stored.isEmergency) ? answers.yes : answers.no,
    currFormData: itemsToForm(stored),
    projectSelectItem:
      stored.wbsId && stored.wbsName ? { id: stored.wbsId, name: stored.wbsName } : undefined,
    ...budgetToForm(stored),
    reason: text(stored.reason),
    remark: text(stored.remark),
    startDate: text(stored.startDate).slice(0, length),
    endDate: text(stored.endDate).slice(0, length),
    tripSelectItem: travelTypeId
      ? {
          id: travelTypeId,
          paramValue: text(travelType),
          name: text(travelType),
          travelTypeSpot,
          reimburseType,
        }
      : undefined,
    selectedRouteCity: stored.travelApplyRouteCities ?? [],
    travelApplyUsers: stored.travelApplyUsers ?? [],
    isShareCost: isOn(stored.isCostShare),
    costShareList: (stored.travelApplyDetail ?? []).map(({ percent, userId, ...share }) => ({
      ...share,
      userCnName: stored.travelApplyUsers?.find((one) => looseEqual(one.userId, userId))?.userCnName,
      percentage: Number(percent) || 0,
      userId: text(userId),
    })),
  }
}
