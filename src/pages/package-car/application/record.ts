/*
 * Translates between the form and the record of a car application. toCarForm reads a stored record
 * into form fields; toCarRecord builds a whole record from the form, which forApproval then trims
 * for approvers; toCarChange lays the form over the stored record instead. Both ways out share
 * planOf for days, hours, places and rule, so a field added there reaches new applications and
 * changes alike.
 */
import type { CarApply, CarRule } from '@/api/records/car'
import type { Id } from '@/api/records/common'
import { contentsOf } from '@/components/attachment/attachment'
import { ruleOf } from '@/utils/car-rules'
import {
  applyType,
  billTypeTravel,
  convertNullValuesToEmptyString,
  convertSpecialSymbol,
} from '@/utils/common'
import { compDate } from '@/utils/DateUtil'
import type { CarForm } from './car-form'

/** An application for a car as the platform keeps it, there and back. */

/** What is sent to be approved; drafts, and those that need no approval, are sent as other applications are. */
export const submission = Number(billTypeTravel.car)

/** Where a car waits. Without a new point the platform would keep the old one for a place that was written anew. */
function pointsOf({ stored, startPlace, startPoint, endPlace, endPoint }: CarForm): Partial<CarApply> {
  const nowhere = { lng: '', lat: '' }
  // A point from the map wins. Without one, a place that differs from the stored one gets empty
  // coordinates, and an unchanged place gets undefined, which adds no keys below, so toCarChange
  // keeps the stored coordinates.
  const start = startPoint ?? (stored && stored.startVillage !== startPlace ? nowhere : undefined)
  const end = endPoint ?? (stored && stored.endVillage !== endPlace ? nowhere : undefined)
  return {
    ...(start && { startLng: start.lng, startLat: start.lat }),
    ...(end && { endLng: end.lng, endLat: end.lat }),
  }
}

const planOf = (form: CarForm): CarApply => {
  const { startDate, endDate, rule } = form
  // Splitting empty hours gives one empty string, so the default is what makes endTime '' instead
  // of undefined.
  const [startTime = '', endTime = ''] = form.hours.split('-')
  // Both ends count as days, hence the 1 added to the difference; with either date missing the
  // total is 0. The town is not sent by name: its code in startCityCode or endCityCode stands for
  // it.
  return {
    applyType: applyType.car,
    startDate,
    endDate,
    totalDate: startDate && endDate ? compDate(startDate, endDate) + 1 : 0,
    startTime,
    endTime,
    reason: convertSpecialSymbol(form.reason),
    remark: form.remark,
    startCity: form.startCity,
    startCityCode: form.startCityCode,
    startVillage: form.startPlace,
    endCity: form.endCity,
    endCityCode: form.endCityCode,
    endVillage: form.endPlace,
    ...pointsOf(form),
    requlationId: rule?.requlationId,
    requlationName: rule?.name,
  }
}

/**
 * The caller says by `as` which billType is sent. An id, createDate and travelApplyNum go along
 * when the form came from a stored record; a new one has none of these keys.
 */
export function toCarRecord(form: CarForm, as: number): CarApply {
  const { userInfo, stored, type } = form
  // The applicant's record has to be in the form by now, or this line throws. It is filled in
  // while the settings load, so a sender waits for those first.
  const { cid, userId, userCnName, costCenterId, costCenterName, mobilePhone } = userInfo!
  return {
    ...planOf(form),
    cid,
    userId,
    userCnName,
    travelerMobilePhone: mobilePhone,
    billType: as,
    travelType: type?.paramValue ?? '',
    travelTypeId: type?.id ?? '',
    travelTypeSpot: stored?.travelTypeSpot || '0',
    reimburseType: stored?.reimburseType || '0',
    transportation: '',
    travelApplyUsers: form.travellers.map((traveller) => ({
      userId: traveller.userId,
      userCnName: traveller.userCnName,
      rankId: traveller.rankId,
      rankName: traveller.rankName,
      mobilePhone: traveller.mobilePhone,
      idNumber: traveller.idCard || traveller.idNumber,
      costCenterId: traveller.costCenterId,
      costCenterName: traveller.costCenterName,
      sex: traveller.sex,
      chaibiaoDiscount: traveller.chaibiaoDiscount,
    })),
    travelApplyDetail: [{ costCenterId: costCenterId!, costCenterName, userId, percent: 100 }],
    travelSubApplyList: [],
    travelApplyRouteCities: [],
    costItemID: null as never,
    budgetTypeId: '0',
    budgetType: null as never,
    openBookFlight: 0,
    auditUserList: [],
    pictureData: contentsOf(form.attachmentData),
    ...(stored && {
      id: stored.id,
      createDate: stored.createDate,
      travelApplyNum: stored.travelApplyNum,
    }),
  }
}

/** What those who approve cars don't go by. */
const ASIDE = ['travelSubApplyList', 'travelApplyRouteCities', 'budgetTypeId', 'budgetType', 'openBookFlight']

/**
 * Copies the top level and leaves `record` as it was; a name that isn't there is passed over.
 */
const without = (names: readonly string[], record: object) =>
  Object.fromEntries(Object.entries(record).filter(([name]) => !names.includes(name)))

/** As its approvers get it: they don't go by types of trips, either. */
export function forApproval(whole: CarApply): CarApply {
  // The fields after the spread win, so billType becomes that of a car whatever toCarRecord was
  // given.
  return convertNullValuesToEmptyString({
    ...without(ASIDE, whole),
    travelApplyUsers: whole.travelApplyUsers?.map((traveller) => without(['sex'], traveller)),
    billType: billTypeTravel.car,
    travelType: '',
    travelTypeId: '',
    dispatchType: '',
    dispatchStatus: 0,
  }) as CarApply
}

/** The stored record with everything that may have been changed. */
export function toCarChange(form: CarForm): CarApply {
  const { stored, userInfo } = form
  // Order matters: the stored record comes first, the plan replaces what the form may have
  // changed, and the fixed values come last, so earlier approvers are cleared. A form without a
  // rule would overwrite the stored requlationId with undefined, so openStored's fallback to the
  // approved rule matters here. The travellers stay those of the stored record.
  return convertNullValuesToEmptyString({
    ...stored,
    ...planOf(form),
    billTypeID: billTypeTravel.car,
    billId: stored!.id,
    zcid: userInfo?.cid,
    aprvUserName: userInfo?.userCnName,
    userCnName: userInfo?.userCnName,
    creditFractionEmpty: 'false',
    changeReason: convertSpecialSymbol(form.changeReason ?? ''),
    detailTravelApply: stored!.travelApplyDetail,
    billCostCenters: stored!.travelApplyDetail,
    travelSubApply: [],
    travelSubApplyList: [],
    travelApplyRouteCities: [],
    routeCityNames: [],
    businessTripRange: '',
    transportation: '',
    costItemID: '',
    costItemName: '',
    orderReimburseStatus: 0,
    openBookFlight: 0,
    auditUserList: [],
  }) as CarApply
}

const textOf = (value: unknown): string => String(value ?? '')

/**
 * Leaves out userInfo, attachmentData and changeReason, so spreading the result over a form keeps
 * those.
 */
export function toCarForm(stored: CarApply, rules: readonly CarRule[]): Partial<CarForm> {
  const { startTime, endTime, startLng, startLat, endLng, endLat } = stored
  // Half a point is no point: a missing, empty or zero coordinate gives undefined. Text is turned
  // into numbers.
  const pointOf = (lng?: Id, lat?: Id) => (lng && lat ? { lng: Number(lng), lat: Number(lat) } : undefined)
  const { travelTypeId, travelType } = stored
  // Dates lose their time, and hours lose their seconds: 08:00:00 and 20:00:00 become 08:00-20:00,
  // the shape that planOf splits again. One missing end leaves the hours empty.
  return {
    stored,
    travellers: stored.travelApplyUsers ?? [],
    rule: ruleOf(stored, rules),
    startDate: textOf(stored.startDate).slice(0, 10),
    endDate: textOf(stored.endDate).slice(0, 10),
    hours: startTime && endTime ? `${startTime.slice(0, 5)}-${endTime.slice(0, 5)}` : '',
    reason: textOf(stored.reason),
    remark: textOf(stored.remark),
    startCity: textOf(stored.startCity),
    startCityCode: stored.startCityCode ?? '',
    startPlace: textOf(stored.startVillage),
    startPoint: pointOf(startLng, startLat),
    endCity: textOf(stored.endCity),
    endCityCode: stored.endCityCode ?? '',
    endPlace: textOf(stored.endVillage),
    endPoint: pointOf(endLng, endLat),
    ...(travelTypeId && { type: { id: travelTypeId, paramValue: textOf(travelType) } }),
  }
}
