import { sysConfigTravel } from '@env/index'
import { watch } from 'vue'
import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { TravelType } from '@/api/records/parameters'
import type { Draft } from '@/components/form/draft'
import { readTripTypes } from '@/components/trip-type-select/trip-types'
import { pick } from '@/platform/pick'
import type { Route } from '@/platform/routes'
import { loginContext } from '@/session'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { hasTimes, noEstimate, isChange, type ApplyForm } from './apply-form'
import { budgetOf, budgetToForm } from './budget'
import { asksFor, type CurrFormData } from './travel-items'

export async function findTravelTypes(cid: Id, applyTypes?: number, pageSize = 10000): Promise<TravelType[]> {
  const query = { cid, applyTypes, isStop: 0, paramName: 'TRAVEL_TYPE', pageNum: 0, pageSize } as const
  return (await read.getTravelTypeByApply(query))?.data?.rows ?? []
}

/** One that was stopped still belongs to the applications that have it. */
export async function findTravelType(stored: ApplyForm['stored']): Promise<TravelType | undefined> {
  const { travelTypeId: id, travelType: paramValue, applyType: applyTypes } = stored ?? {}
  if (isNullOrUndefined(id)) return undefined
  // Rows of the home page leave out the company.
  const { cid = loginContext().loginOrgId } = stored!
  const query = { id, cid, paramValue, applyTypes, pageNum: 0, pageSize: 1 }
  return (await read.getTravelTypeByApply(query))?.data?.rows?.[0]
}

/** The type decides most of the form: what was chosen under another one doesn't outlive it. */
export function travelTypeChosen(form: ApplyForm, type: TravelType): Partial<ApplyForm> {
  const tripSelectItem = { ...type, name: type.paramValue }
  const { stored } = form
  const isStored = !!stored && looseEqual(stored.travelTypeId, type.id)
  return {
    tripSelectItem,
    currFormData: { expenseSelectItem: typedExpense(type) },
    projectSelectItem: undefined,
    ...(isStored
      ? budgetToForm(stored)
      : {
          budgetForm: budgetOf(type),
          budgetEstimateForm: noEstimate(),
          financialAttributes: '',
          contractId: '',
          contractName: '',
        }),
    ...datesUnder(form, type),
  }
}

/** On a new form people work while its type is looked up: whoever was faster keeps the own one, and days give way to times. */
export function presetTravelType({ form, fill, derive }: Draft<ApplyForm>, type: TravelType): void {
  if (form.tripSelectItem) return
  const dates = datesUnder(form, type)
  fill(travelTypeChosen(form, type))
  derive(dates)
}

/** The dates of a form whose type asks for times and didn't, or the other way round: days can't stand for times. */
export function datesUnder(form: ApplyForm, type: TravelType | undefined): Partial<ApplyForm> {
  const withTimes = hasTimes({ ...form, tripSelectItem: type })
  const isOther = [form.startDate, form.endDate].some((date) => !!date && date.includes(':') !== withTimes)
  return isOther ? otherDates(form, withTimes) : {}
}

/** A new trip is asked for its times; one that is changed keeps its days, from the first hour to the last. */
function otherDates(form: ApplyForm, withTimes: boolean): Pick<ApplyForm, 'startDate' | 'endDate'> {
  const [startDate, endDate] = [form.startDate.slice(0, 10), form.endDate.slice(0, 10)]
  if (!isChange(form) && !form.isByDay) return { startDate: '', endDate: '' }
  return withTimes ? { startDate: `${startDate} 00:00`, endDate: `${endDate} 24:00` } : { startDate, endDate }
}

export const typedExpense = ({ nameControl, tabType, defaultValue }: TravelType) =>
  isOn(nameControl) && tabType === 'input' && defaultValue
    ? { costItemID: defaultValue, costItemName: defaultValue }
    : undefined

/** Forms of applications, and of orders that are made without one. */
type TypedForm = Pick<ApplyForm, 'tripSelectItem' | 'currFormData' | 'costShareList'> & {
  /** No kind of business comes along where its row doesn't show. */
  takesOnlyAskedBusinessKind?: boolean
}

/** What a type brings along by default has to be fetched; it fills only what is still empty, under the same type. */
export async function fetchDefaults(
  form: TypedForm,
  write = (values: Partial<TypedForm>): unknown => Object.assign(form, values),
): Promise<void> {
  const type = form.tripSelectItem
  if (!type) return
  const fillItem = <Key extends keyof CurrFormData>(key: Key, choice: CurrFormData[Key]) => {
    const { currFormData, tripSelectItem } = form
    if (choice && !currFormData[key] && looseEqual(tripSelectItem?.id, type.id))
      write({ currFormData: { ...currFormData, [key]: choice } })
  }
  const payer = payerOf(form)
  await Promise.allSettled([
    defaultExpense(type).then((item) => fillItem('expenseSelectItem', item)),
    defaultCostBelong(type, payer).then(
      (item) => looseEqual(payerOf(form), payer) && fillItem('selectedCostBelong', item),
    ),
    defaultBusinessSubcate(type, form).then((item) => fillItem('selectedBusinessSubcate', item)),
  ])
}

/** The cost centre by which the accounts tell to whom a trip belongs. */
export const payerOf = ({
  costShareList,
}: {
  costShareList: readonly { costCenterId?: Id }[]
}): Id | undefined => costShareList[0]?.costCenterId

interface Charged {
  form: TypedForm & Partial<Pick<ApplyForm, 'orderReimburseStatus'>>
  /** Writes what follows from something else. */
  derive(values: Partial<TypedForm>): void
}

/** For a page on which the person may have others pay. Once known, the payer changes only by what the person does. */
export function followPayer(charged: Charged): void {
  let payer = payerOf(charged.form)
  watch(
    () => payerOf(charged.form),
    (now) => {
      if (payer && now && !looseEqual(payer, now)) void renewCostBelong(charged)
      payer = now ?? payer
    },
  )
}

/**
 * Once another department pays, the trip is no longer charged to the accounts of the old one. What the person has chosen
 * stays, and so does what the accounts already work with.
 */
export async function renewCostBelong({ form, derive }: Charged): Promise<void> {
  const { tripSelectItem, currFormData, orderReimburseStatus } = form
  if (orderReimburseStatus || currFormData.selectedCostBelong?.isChosen) return
  if (!asksFor(tripSelectItem, 'isShowCostCenter')) return
  derive({ currFormData: { ...currFormData, selectedCostBelong: undefined } })
  await fetchDefaults(form, derive)
}

async function defaultExpense({ nameControl, tabType, defaultValue: costItemID }: TravelType) {
  if (!isOn(nameControl) || tabType === 'input' || !costItemID) return undefined
  return findExpense(costItemID)
}

/** A record may name its expense item by the number alone. Where items are typed, the number is what was typed. */
export async function findNamelessExpense(
  { costItemID, costItemName }: Pick<TravelApply, 'costItemID' | 'costItemName'>,
  type?: TravelType,
) {
  if (isNullOrUndefined(costItemID) || costItemName) return undefined
  return type?.tabType === 'input'
    ? { costItemID, costItemName: String(costItemID) }
    : findExpense(costItemID)
}

async function findExpense(costItemID: Id) {
  const cid = loginContext().loginOrgId
  const data = await read.getCostItem({
    cid,
    costItemID,
  })
  return data?.costItemID ? data : undefined
}

async function defaultCostBelong(type: TravelType, expenseDepartId?: Id) {
  if (!asksFor(type, 'isShowCostCenter') || !expenseDepartId) return undefined
  const cid = loginContext().loginOrgId
  const query = { cid, expenseDepartId, pageNum: 1, pageSize: 1, status: 0 }
  const data = await read.getFinanceCostCenterSettingList(query)
  const [row] = data?.rows ?? []
  return row && { costCenterName: row.costCenterName, costCenterCode: row.costCenterCode }
}

/** A change is charged as the accounts have it by now, if they do. What they work with, or the person has chosen, stays. */
export async function chargeAsToday({ form, derive }: Charged): Promise<void> {
  const { tripSelectItem: type, currFormData, orderReimburseStatus } = form
  if (!type || orderReimburseStatus || currFormData.selectedCostBelong?.isChosen) return
  const basis = () => [form.tripSelectItem?.id, payerOf(form), form.currFormData.selectedCostBelong]
  const before = basis()
  const selectedCostBelong = await defaultCostBelong(type, payerOf(form)).catch(() => undefined)
  if (selectedCostBelong && looseEqual(basis(), before))
    derive({ currFormData: { ...form.currFormData, selectedCostBelong } })
}

async function defaultBusinessSubcate(type: TravelType, { takesOnlyAskedBusinessKind }: TypedForm) {
  if (!sysConfigTravel.presetsBusinessKind) return undefined
  if (takesOnlyAskedBusinessKind && !asksFor(type, 'isShowBusiSort')) return undefined
  const cid = loginContext().loginOrgId
  const query = { cid, busiSortName: type.paramValue, pageNum: 0, pageSize: 10, status: 0 }
  const data = await read.getBusiSortSettingList(query)
  const [row] = data?.rows ?? []
  return row && { busiSortName: row.busiSortName, busiSortNum: row.busiSortNum }
}

/** Some companies lead there by way of what a trip is reimbursed as. */
function travelTypePage(
  { settings }: ApplyForm,
  applyType: number,
): [page: Route, params?: object, ask?: () => Promise<unknown>] {
  const inSteps = '/src/pages/package-travel/select-travel-type/select-travel-type'
  if (settings.isOpenUnsensibleReimbursement) return [inSteps, { hasMatters: true }]
  if (settings.isOpenGradeSelectTravelApply) return [inSteps]
  return ['/src/components/trip-type-select/trip-type-select', {}, () => readTripTypes(applyType)]
}

export async function chooseTravelType(form: ApplyForm, applyType: number): Promise<void> {
  const [page, params, ask] = travelTypePage(form, applyType)
  const { tripSelectItem } = form
  const isChangeOption = isChange(form)
  const given = { ...params, applyType, tripSelectItem, isChangeOption }
  const type = await pick<TravelType>(page, given, ask)
  if (!type || looseEqual(type.id, tripSelectItem?.id)) return
  Object.assign(form, travelTypeChosen(form, type))
  void fetchDefaults(form)
}
