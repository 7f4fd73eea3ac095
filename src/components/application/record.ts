/*
 * Translates an application between the form a user fills in and the record that is stored. One
 * table, `fields`, gives each kept form field a writer and a reader: `toRecord` merges what the
 * writers return, `toForm` lets each reader take its value from the record. Writers get the whole
 * form besides their value, so that a field can leave itself out where the form doesn't ask for
 * it. A kind may add entries or replace them. `toUnfinished` takes the same way as `toRecord`,
 * after emptying what mustn't stay on the phone.
 */
import type { TravelApply, TravelApplyBill } from '@/api/records/application'
import { contentsOf } from '@/components/attachment/attachment'
import { convertNullValuesToEmptyString, convertSpecialSymbol } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { answers, hasTimes, sentAs, totalDateOf, type ApplyForm, type SentAs } from './apply-form'
import type { ApplyKind, KeptField, KeptFields } from './apply-kind'
import { budgetToForm, budgetToRecord, estimateToRecord, isAsked } from './budget'
import { isEmergencyAsked, isProjectAsked } from './rows'
import { itemsToForm, itemsToRecord } from './travel-items'

// ---- the fields ----

/** What the form needs to work, and no application consists of. Files are kept apart, a change adds its reason. */
type Aside =
  | 'stored'
  | 'storedFiles'
  | 'userInfo'
  | 'settings'
  | 'changeReason'
  | 'orderReimburseStatus'
  | 'askedUnlessOff'
  | 'isBudgetWhole'
  | 'isUnbudgeted'
  | 'takesAnyFile'
  | 'isByDay'
  | 'leadsAbroad'
  | 'travelApplyNum'
  | 'isShowTravelType'
  | 'attachmentData'

/** What an application consists of. */
export type KeptForm = Omit<ApplyForm, Aside>

/**
 * Only null and undefined become ''; a 0 becomes '0' and false becomes 'false'.
 */
const textOf = (value: unknown): string => String(value ?? '')

/** A field that the record holds as the form does, perhaps under another name. */
export const keptAs = (name: keyof TravelApply): KeptField<string, ApplyForm> => ({
  // The key is computed: `keptAs('traTools')` under `selectedTraTools` gives `{ traTools: value
  // }`.
  write: (value) => ({ [name]: value }),
  read: (stored) => textOf(stored[name]),
})

const codeAs = (name: 'startCityCode' | 'endCityCode' | 'startParentCityCode' | 'endParentCityCode') => ({
  ...keptAs(name),
  // A code keeps the type it has in the record, where the reader of `keptAs` would turn it into
  // text.
  read: (stored: TravelApply) => stored[name] ?? '',
})

const dateAs = (name: 'startDate' | 'endDate'): KeptField<string, ApplyForm> => ({
  // With times the form's date ends in minutes and the record's in seconds, so 09:30 is sent as
  // 09:30:00. An empty date stays empty instead of becoming ':00'.
  write: (date, form) => ({ [name]: date && hasTimes(form) ? `${date}:00` : date }),
  // The length of the pattern is where the text is cut: 16 characters with times, which drops the
  // seconds added by `write`, and 10 without. The record's own `travelTypeSpot` decides, as there
  // is no form yet to ask.
  read: (stored) =>
    textOf(stored[name]).slice(0, (isOn(stored.travelTypeSpot) ? 'yyyy-MM-dd HH:mm' : 'yyyy-MM-dd').length),
})

/**
 * The order counts where two writers return the same key: `toRecord` merges them one after the
 * other, and the later entry wins.
 */
const fields: KeptFields<KeptForm, ApplyForm> = {
  reason: { ...keptAs('reason'), write: (reason) => ({ reason: convertSpecialSymbol(reason) }) },
  remark: keptAs('remark'),
  startDate: dateAs('startDate'),
  endDate: dateAs('endDate'),
  startCity: keptAs('startCity'),
  startVillage: keptAs('startVillage'),
  startCityCode: codeAs('startCityCode'),
  startParentCityCode: codeAs('startParentCityCode'),
  endCity: keptAs('endCity'),
  endVillage: keptAs('endVillage'),
  endCityCode: codeAs('endCityCode'),
  endParentCityCode: codeAs('endParentCityCode'),
  selectedRouteCity: {
    // Shallow copies, so that replacing a property of a city in the record leaves the form's city
    // alone.
    write: (cities) => ({ travelApplyRouteCities: cities.map((city) => ({ ...city })) }),
    // Cities without a serial number sort as 0. `toSorted` returns a new array, so the stored one
    // keeps its order.
    read: ({ travelApplyRouteCities = [] }) =>
      travelApplyRouteCities.toSorted((a, b) => Number(a.serialNumber ?? 0) - Number(b.serialNumber ?? 0)),
  },
  /** The record names it; what it asks for has to be fetched. */
  tripSelectItem: {
    // Without a type the four keys are still written, as '' and '0', rather than left out.
    write: (type) => ({
      travelType: type?.paramValue ?? '',
      travelTypeId: type?.id ?? '',
      travelTypeSpot: type?.travelTypeSpot ?? '0',
      reimburseType: type?.reimburseType ?? '0',
    }),
    // The id decides whether there is a type; a stored name alone gives undefined.
    read: ({ travelTypeId: id, travelType, travelTypeSpot, reimburseType }) => {
      const name = textOf(travelType)
      return id ? { id, paramValue: name, name, travelTypeSpot, reimburseType } : undefined
    },
  },
  travelApplyUsers: {
    // Names the nine properties to be sent, so that whatever else a traveller carries on the form
    // is dropped.
    write: (travellers) => ({
      travelApplyUsers: travellers.map(
        ({
          userId,
          userCnName,
          rankId,
          rankName,
          mobilePhone,
          idNumber,
          costCenterId,
          costCenterName,
          sex,
        }) => ({
          userId,
          userCnName,
          rankId,
          rankName,
          mobilePhone,
          idNumber,
          costCenterId,
          costCenterName,
          sex,
        }),
      ),
    }),
    read: ({ travelApplyUsers }) => travelApplyUsers ?? [],
  },
  isShareCost: {
    write: (isCostShare) => ({ isCostShare }),
    // `costShareList` reads the same flag, to know whether a row's user ids have to be split.
    read: ({ isCostShare }) => isOn(isCostShare),
  },
  costShareList: {
    // The reader turns this round. With cost sharing off, a stored row with `userId` '1,2' and
    // `percent` 100 becomes two rows, for user 1 and user 2, each with a `percentage` of 100. With
    // sharing on, the row stays one.
    write: (shares) => ({
      travelApplyDetail: shares.map(({ costCenterId, costCenterName, userId = '', percentage: percent }) => ({
        costCenterId,
        costCenterName,
        userId,
        percent,
      })),
    }),
    /** A row may stand for several travellers; where each one's department pays, each has one of his own. */
    read: ({ travelApplyDetail, travelApplyUsers, isCostShare }) =>
      (travelApplyDetail ?? []).flatMap(({ percent, userId: ids, ...share }) =>
        (isOn(isCostShare) ? [textOf(ids)] : textOf(ids).split(',')).map((userId) => ({
          ...share,
          userCnName: travelApplyUsers?.find((one) => looseEqual(one.userId, userId))?.userCnName,
          percentage: Number(percent) || 0,
          userId,
        })),
      ),
  },
  selectedResources: {
    // The form separates the names by '、', the record by ',': 'A、B' is sent as 'A,B' and read back
    // as 'A、B'. A name may therefore contain neither sign.
    write: (resources) => ({ transportation: resources.replaceAll('、', ',') }),
    read: ({ transportation }) => textOf(transportation).replaceAll(',', '、'),
  },
  selectedTraTools: keptAs('traTools'),
  selectedRange: keptAs('travelRangeYN'),
  businessTripRange: keptAs('businessTripRange'),
  dispatchType: {
    // Status and type go together: an empty type sends status 0.
    write: (dispatchType) => ({ dispatchType, dispatchStatus: dispatchType ? 1 : 0 }),
    // The status is looked at first, so a type that stands beside status 0 reads as ''.
    read: ({ dispatchStatus, dispatchType }) => (isOn(dispatchStatus) ? textOf(dispatchType) : ''),
  },
  orderFlight: {
    // Only `answers.yes` gives 1. An empty answer is sent as 0 and comes back as `answers.noWay`.
    write: (answer) => ({ openBookFlight: answer === answers.yes ? 1 : 0 }),
    read: ({ openBookFlight }) => (isOn(openBookFlight) ? answers.yes : answers.noWay),
  },
  isEmergencyTravel: {
    // Here it is `answers.no` alone that gives 0, the reverse of `orderFlight`. Where the question
    // isn't asked, the key stays out of the record.
    write: (answer, form) => (isEmergencyAsked(form) ? { isEmergency: answer === answers.no ? 0 : 1 } : {}),
    read: ({ isEmergency }) => (isOn(isEmergency) ? answers.yes : answers.no),
  },
  currFormData: { write: (_, form) => itemsToRecord(form), read: itemsToForm },
  projectSelectItem: {
    write: (project, form) => (isProjectAsked(form) ? { wbsId: project?.id, wbsName: project?.name } : {}),
    // Half a project, an id without a name or a name without an id, counts as none.
    read: ({ wbsId: id, wbsName: name }) => (id && name ? { id, name } : undefined),
  },
  budgetForm: {
    write: (_, form) => budgetToRecord(form),
    // `budgetToForm` works out several form fields at once; this entry and the four after it each
    // take their own from its result.
    read: (stored) => budgetToForm(stored).budgetForm,
  },
  budgetEstimateForm: {
    write: (_, form) => estimateToRecord(form),
    read: (stored) => budgetToForm(stored).budgetEstimateForm,
  },
  financialAttributes: {
    // Returning `{}` leaves the key alone, so that after a change of travel type the '' from
    // `endFormerBudget` stands.
    write: (financialAttributes, form) =>
      isAsked(form, 'isShowFinancialAttributes') ? { financialAttributes } : {},
    read: (stored) => budgetToForm(stored).financialAttributes,
  },
  contractId: {
    write: (contractId, form) => (isAsked(form, 'isShowRevenueContract') ? { contractId } : {}),
    read: (stored) => budgetToForm(stored).contractId,
  },
  contractName: {
    write: (contractName, form) => (isAsked(form, 'isShowRevenueContract') ? { contractName } : {}),
    read: (stored) => budgetToForm(stored).contractName,
  },
}

type AnyField = KeptField<unknown, ApplyForm>
/**
 * An entry of the kind replaces the one of the same name but keeps its place in the order; new
 * names come at the end.
 */
const fieldsOf = (kind?: Pick<ApplyKind, 'fields'>): [keyof ApplyForm, AnyField][] =>
  Object.entries({ ...fields, ...kind?.fields }) as [keyof ApplyForm, AnyField][]

// ---- there and back ----

const paidBy =
  `flgid fail faname caption fszNum budgetPeriod estimatedAirfare estimatedHotelCost estimatedTrainFare
  estimatedAllowance financialAttributes contractId contractName`.split(/\s+/)

/** Left out, the budget of the type that a trip had before would go on paying for it. */
const endFormerBudget = ({ stored, tripSelectItem }: ApplyForm): TravelApply =>
  stored && tripSelectItem && !looseEqual(stored.travelTypeId, tripSelectItem.id)
    ? Object.fromEntries(paidBy.map((name) => [name, '']))
    : {}

/**
 * Later parts win over earlier ones: the kept fields over heads such as `applyType` and
 * `totalDate`, and what `kind.extra` returns over everything before it.
 */
export function toRecord(form: ApplyForm, kind: ApplyKind, as: SentAs): TravelApplyBill {
  const { userInfo, stored } = form
  const cid = userInfo?.cid
  // The blanks for the former budget go in first, so that the writers can fill them again. If a
  // stored trip changes from type 1 to type 2, `flgid` starts as '' and keeps that unless a writer
  // names another. A new application, or one whose type is unchanged, gets no blanks.
  const kept: TravelApplyBill = Object.assign(
    endFormerBudget(form),
    ...fieldsOf(kind).map(([name, field]) => field.write(form[name], form)),
  )
  return convertNullValuesToEmptyString({
    applyType: kind.applyType,
    billType: as,
    failId: '',
    cid,
    userId: userInfo?.userId,
    userCnName: userInfo?.userCnName,
    travelerMobilePhone: userInfo?.mobilePhone,
    totalDate: totalDateOf(form),
    ...kept,
    billCostCenters: form.costShareList.map(({ costCenterId, costCenterName, userId = '' }) => ({
      costCenterId,
      costCenterName,
      userId,
      cid,
      billTypeID: kind.billType,
    })),
    pictureData: contentsOf(form.attachmentData),
    auditUserList: [],
    travelSubApplyList: [],
    ...(stored && { id: stored.id }),
    // A draft that was saved a moment ago hasn't been read since.
    ...(stored?.createDate && { createDate: stored.createDate }),
    ...(stored?.travelApplyNum && { travelApplyNum: stored.travelApplyNum }),
    ...kind.extra?.(form),
  }) as TravelApplyBill
}

/** What is kept on the phone of an unfinished one: no files, which are too large, and nobody's papers. */
export function toUnfinished(form: ApplyForm, kind: ApplyKind): TravelApply {
  // Identity number, mobile phone, rank and sex are left behind; name and cost centre are enough
  // to go on with the form.
  const travelApplyUsers = form.travelApplyUsers.map(
    ({ userId, userCnName, costCenterId, costCenterName }) => ({
      userId,
      userCnName,
      costCenterId,
      costCenterName,
    }),
  )
  // Works on a copy, so the open form keeps its user and files. Without `userInfo` the applicant's
  // own id, name and mobile number are missing from the record too.
  return toRecord({ ...form, userInfo: undefined, travelApplyUsers, attachmentData: [] }, kind, sentAs.draft)
}

/** The form of a stored application. Its travel type is the record's own until the full one has been fetched. */
export const toForm = (
  stored: TravelApply,
  kind?: Pick<ApplyKind, 'fields'>,
): KeptForm & Pick<ApplyForm, 'stored'> => ({
  stored,
  ...(Object.fromEntries(fieldsOf(kind).map(([name, field]) => [name, field.read(stored)])) as KeptForm),
})
