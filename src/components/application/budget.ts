import { read } from '@/api/read'
import type { EstimateItem } from '@/api/records/budget'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { TravelType } from '@/api/records/parameters'
import { codeIs } from '@/api/result'
import { chooseDay } from '@/components/date/choose-days'
import type { Draft } from '@/components/form/draft'
import type { FormRow } from '@/components/form/rows'
import { getLan, lazyTextsOf } from '@/locales'
import { pick } from '@/platform/pick'
import { pageIn } from '@/platform/routes'
import { loginContext } from '@/session'
import { addDay, dateAdd, getNowFormatDate } from '@/utils/DateUtil'
import { plainAmount, sumOf } from '@/utils/money'
import { fmoney, isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { tellFailure } from '@/utils/tell-failure'
import {
  noBudget,
  noEstimate,
  isChange,
  type ApplyForm,
  type BudgetForm,
  type BudgetLine,
} from './apply-form'
import { insistsOn } from './travel-items'

/** What a travel type says of the budget that pays for it. */
export const budgetOf = ({ budgetTypeId = 0 }: TravelType): BudgetForm => ({
  ...noBudget(),
  budgetTypeId,
  budgetType: budgetTypeName(budgetTypeId),
})

const budgetTypeName = (id: Id): string =>
  looseEqual(id, 1)
    ? getLan('budget_control.proBudget')
    : looseEqual(id, 0)
      ? getLan('budget_control.seasonBudget')
      : ''

// ---- what the travel type asks for ----

type Typed = Pick<
  ApplyForm,
  'tripSelectItem' | 'stored' | 'changeReason' | 'askedUnlessOff' | 'isBudgetWhole' | 'isUnbudgeted'
>

/** A trip that was approved without a budget gets none by a change. */
const isTooLate = (form: Typed): boolean =>
  isChange(form) && (isNullOrUndefined(form.stored?.flgid) || isNullOrUndefined(form.stored?.fail))
export const budgetShow = (form: Typed): boolean =>
  !form.isUnbudgeted &&
  codeIs(form.tripSelectItem?.budget, ...(form.isBudgetWhole ? [1] : [1, 2])) &&
  !isTooLate(form)
/** All four estimated amounts are insisted on. */
export const isBudgetDetailed = (form: Typed): boolean =>
  budgetShow(form) && codeIs(form.tripSelectItem?.budget, 2)
export const budgetEstimateShow = ({ tripSelectItem, isUnbudgeted }: Typed): boolean =>
  !isUnbudgeted && codeIs(tripSelectItem?.isEstimateControl, 0, 1)
export function isAsked(form: Typed, flag: keyof TravelType): boolean {
  const { tripSelectItem: type, askedUnlessOff } = form
  // The record keeps a budget where it would keep the project: that gets there only where it is insisted on.
  if (flag === 'isShowConstructionProject' && budgetShow(form)) return insistsOn(type, flag)
  if (!isNullOrUndefined(type?.[flag])) return !looseEqual(type![flag], 0)
  return !!type && !!askedUnlessOff?.includes(flag)
}

// ---- amounts ----

const amounts = {
  estimatedAirfare: 'budgetAmountFlightTips',
  estimatedHotelCost: 'budgetAmountHotelTips',
  estimatedTrainFare: 'budgetAmountTrainTips',
  estimatedAllowance: 'budgetAmountSubsidyTips',
} as const
type Amount = keyof typeof amounts
const amountNames = Object.keys(amounts) as Amount[]

const isOfStoredType = ({ stored, tripSelectItem }: ApplyForm): boolean =>
  !!stored && looseEqual(stored.travelTypeId, tripSelectItem?.id)
/** A trip may have been approved with its sum alone: a change isn't held up by the parts that it never had, which count as 0. */
const mayLack = (form: ApplyForm, name: Amount): boolean =>
  isChange(form) && isOfStoredType(form) && !Number(form.stored![name] ?? 0)
const arePartsStored = (form: ApplyForm): boolean =>
  isOfStoredType(form) &&
  amountNames.every((name) => Number(form.budgetForm[name]) === Number(form.stored![name] ?? 0))

/** The parts together; until one of them is typed, the sum that the platform has. */
const fszNumOf = (form: ApplyForm): number =>
  isBudgetDetailed(form) && !arePartsStored(form)
    ? sumOf(amountNames.map((name) => form.budgetForm[name]))
    : Number(form.budgetForm.fszNum)

const HIGHEST = 99999

/** Yuan and fen. A second point would leave no number at all. */
const amountIn = (text: string): string =>
  /^\d*(\.\d{0,2})?/.exec(plainAmount(text).replace(/[^\d.]/g, ''))![0]

/** One of the four parts: whole yuan, up to five digits. */
function readPart(text: string): string {
  const [whole = ''] = amountIn(text).split('.')
  if (Number(whole) <= HIGHEST) return whole
  modal.showToast(getLan('travel_apply.amountOver'))
  return '0'
}

// ---- rows ----

type Row = FormRow<ApplyForm>
const ofBudget = lazyTextsOf('budget_control')
const text = lazyTextsOf('travel_apply')

const amountRow = (name: Amount): Row => ({
  name,
  label: text(name),
  isShown: isBudgetDetailed,
  isRequired: (form) => !mayLack(form, name),
  missing: text(`tipsMessage.${amounts[name]}`),
  text: ({ budgetForm }) => String(budgetForm[name]),
  write: ({ budgetForm }, typed) => (budgetForm[name] = readPart(typed)),
  keyboard: 'decimal',
  maxlength: 8,
})

export const budgetRows: Row[] = [
  {
    name: 'budgetType',
    label: ofBudget('budgetType'),
    isShown: (form) => budgetShow(form) && !!form.budgetForm.budgetType,
    isFixed: true,
    text: ({ budgetForm }) => budgetForm.budgetType,
  },
  {
    name: 'budgetPeriod',
    label: ofBudget('budgetPeriod'),
    isShown: budgetShow,
    text: ({ budgetForm }) => budgetForm.budgetPeriod,
    choose: choosePeriod,
  },
  {
    name: 'flgid',
    label: ofBudget('budgetCaption'),
    isShown: budgetShow,
    isRequired: true,
    missing: ofBudget('selectBudgetCaption'),
    text: ({ budgetForm }) => budgetForm.caption,
    choose: chooseBudget,
  },
  ...amountNames.map(amountRow),
  {
    name: 'fszNum',
    label: ofBudget('budgetAmount'),
    isShown: budgetShow,
    isFixed: isBudgetDetailed,
    isRequired: true,
    missing: ofBudget('notSetBudgetAmount'),
    text: (form) => (isBudgetDetailed(form) ? fmoney(fszNumOf(form)) : form.budgetForm.fszNum),
    write: ({ budgetForm }, typed) => (budgetForm.fszNum = amountIn(typed)),
    keyboard: 'decimal',
    maxlength: 12,
  },
  {
    name: 'budgetEstimateProjectId',
    label: text('estimateProjectLabel'),
    isShown: (form) => budgetEstimateShow(form) || isAsked(form, 'isShowConstructionProject'),
    isRequired: (form) =>
      budgetEstimateShow(form) || insistsOn(form.tripSelectItem, 'isShowConstructionProject'),
    missing: text('pleaseSelectBEP'),
    text: ({ budgetEstimateForm }) => budgetEstimateForm.budgetEstimateProjectName,
    choose: async ({ budgetEstimateForm }) => {
      const project = await pick<{ id?: Id; name: string }>(pageOf('budget-estimate-select'))
      if (!project?.id || looseEqual(project.id, budgetEstimateForm.budgetEstimateProjectId)) return
      Object.assign(budgetEstimateForm, {
        ...noEstimate(),
        estimateAmount: budgetEstimateForm.estimateAmount,
        budgetEstimateProjectId: project.id,
        budgetEstimateProjectName: project.name,
      })
    },
  },
  {
    name: 'budgetEstimateId',
    label: text('estimateLabel'),
    isShown: budgetEstimateShow,
    isRequired: true,
    missing: text('pleaseSelectBE'),
    text: ({ budgetEstimateForm }) => budgetEstimateForm.budgetEstimateName,
    choose: chooseEstimate,
  },
  {
    name: 'estimateAmount',
    label: ofBudget('budgetAmount'),
    isShown: budgetEstimateShow,
    isRequired: true,
    missing: text('pleaseInputEA'),
    text: ({ budgetEstimateForm }) => budgetEstimateForm.estimateAmount,
    write: ({ budgetEstimateForm }, typed) => (budgetEstimateForm.estimateAmount = amountIn(typed)),
    keyboard: 'decimal',
    maxlength: 12,
  },
  {
    name: 'financialAttributes',
    label: text('financialAttributesLabel'),
    isShown: (form) => isAsked(form, 'isShowFinancialAttributes'),
    isRequired: (form) => insistsOn(form.tripSelectItem, 'isShowFinancialAttributes'),
    missing: text('pleaseSelectFA'),
    text: ({ financialAttributes }) => financialAttributes,
    choose: async (form) => {
      const { financialAttributes: activeFinancialAttributes } = form
      const chosen = await pick<string>(pageOf('select-financial-attributes'), { activeFinancialAttributes })
      if (chosen) form.financialAttributes = chosen
    },
  },
  {
    name: 'contractId',
    label: text('revenueContractLabel'),
    isShown: (form) => isAsked(form, 'isShowRevenueContract'),
    isRequired: (form) => insistsOn(form.tripSelectItem, 'isShowRevenueContract'),
    missing: text('pleaseSelectRC'),
    text: ({ contractName }) => contractName,
    choose: async (form) => {
      const { contractId, contractName, currFormData } = form
      const projectId = currFormData.expenseSelectItem?.costItemID
      const contract = await pick<{ contractId?: Id; contractName?: string }>(pageOf('select-contract'), {
        contractId,
        contractName,
        projectId,
      })
      if (contract?.contractName)
        Object.assign(form, { contractId: contract.contractId, contractName: contract.contractName })
    },
  },
]

const pageOf = pageIn('/src/pages/package-travel')

/** A budget is occupied in a month not too far off. */
const monthFromNow = (months: number): string => dateAdd(`${getNowFormatDate().slice(0, 8)}01`, 'm', months)
const firstPeriod = (): string => monthFromNow(-4)

async function choosePeriod({ budgetForm }: ApplyForm): Promise<void> {
  const bounds = { first: firstPeriod(), last: addDay(monthFromNow(5), -1) }
  budgetForm.budgetPeriod = (await chooseDay(budgetForm.budgetPeriod, bounds)) ?? budgetForm.budgetPeriod
}

/** In a draft that has lain for long. */
export const isPeriodOver = (form: ApplyForm): boolean =>
  budgetShow(form) && form.budgetForm.budgetPeriod < firstPeriod()

// ---- lines ----

/** What decides which lines there are: when it changes, they are fetched anew. */
export const budgetBasis = (form: ApplyForm): unknown[] =>
  budgetShow(form)
    ? [
        form.tripSelectItem?.id,
        form.currFormData.expenseSelectItem?.costItemID,
        form.budgetForm.budgetPeriod,
        form.costShareList[0]?.costCenterId,
      ]
    : []

/**
 * A chosen line that is gone gives way to the first. Where the answer is lost, this fails, and the name of the chosen one stays:
 * it finds its line once the lines are asked for again, at the latest when the form is sent.
 */
export async function fetchBudgetLines({ form, derive }: Pick<Draft<ApplyForm>, 'form' | 'derive'>) {
  const basis = budgetBasis(form)
  const before = form.budgetForm.flgid
  // Nobody knows yet whether the line pays for this, too: until then only its name stands there.
  derive({ budgetForm: { ...form.budgetForm, budgetList: [], flgid: '' } })
  const { failId, budgetList } = await retryOnce(() => askForLines(form))
  // Meanwhile something else has been chosen, and asked for.
  if (!looseEqual(basis, budgetBasis(form))) return
  // So may have been another line.
  const { caption, faname } = form.budgetForm
  const flgid = form.budgetForm.flgid || before
  const isChosen = ({ FLGID, CAPTION, FAMC }: BudgetLine) =>
    flgid ? looseEqual(FLGID, flgid) : looseEqual([CAPTION, FAMC], [caption, faname])
  const line = budgetList.find(isChosen) ?? budgetList[0]
  // Nothing can be charged to a line without an id: where that one stands first, the person has to choose.
  derive({
    budgetForm: { ...form.budgetForm, failId, budgetList, ...lineOf(line?.FLGID ? line : undefined) },
  })
}

const lineOf = (line?: BudgetLine) => ({
  flgid: line?.FLGID ?? '',
  caption: line?.CAPTION ?? '',
  faname: line?.FAMC ?? '',
})

async function askForLines(form: ApplyForm): Promise<Pick<BudgetForm, 'failId' | 'budgetList'>> {
  const cid = loginContext().loginOrgId
  const { tripSelectItem, budgetForm, currFormData, costShareList } = form
  const name = tripSelectItem!.paramValue
  const isPlaceholder = name === getLan('budget_control.travelTypeRequired')
  const paramValue = isPlaceholder ? getLan('budget_control.meeting') : name
  const failId = await read.findControlId({ cid, paramValue })
  if (isNullOrUndefined(failId)) return { failId: '', budgetList: [] }
  const answer = await read.subjectFeedback({
    cid,
    fail: failId,
    costItemID: currFormData.expenseSelectItem?.costItemID ?? '',
    budgetTypeId: budgetForm.budgetTypeId,
    budgetPeriod: budgetForm.budgetPeriod,
    costCenterId: costShareList[0]?.costCenterId ?? '',
  })
  return { failId, budgetList: answer?.msg?.includes('{') ? JSON.parse(answer.msg) : [] }
}

/** For lines that somebody waits for. */
const byHand = (form: ApplyForm) => ({
  form,
  derive: (values: Partial<ApplyForm>) => void Object.assign(form, values),
})

/** Before a form is sent: nobody is charged to a line that may not pay for this. Tells the one that is gone. */
export async function findLapsedLine(form: ApplyForm): Promise<string | undefined> {
  if (!budgetShow(form) || form.budgetForm.flgid) return undefined
  const { caption, faname } = form.budgetForm
  await fetchBudgetLines(byHand(form))
  const now = form.budgetForm
  return now.caption === caption && now.faname === faname ? undefined : caption
}

async function chooseBudget(form: ApplyForm): Promise<void> {
  const before = form.budgetForm
  if (!before.budgetList.length) {
    try {
      await withLoading(fetchBudgetLines(byHand(form)))
    } catch (failure) {
      return tellFailure(failure)
    } finally {
      // Whoever only looks keeps the line that was there, whatever is offered by now.
      const { budgetList, failId } = form.budgetForm
      if (before.flgid) form.budgetForm = { ...before, budgetList, failId: failId || before.failId }
    }
  }
  const { budgetList, flgid } = form.budgetForm
  const line = await pick<BudgetLine>(pageOf('budget-select'), { budgetList, flgid })
  if (line?.FLGID) Object.assign(form.budgetForm, lineOf(line))
}

async function chooseEstimate(form: ApplyForm): Promise<void> {
  const { budgetEstimateForm } = form
  const { budgetEstimateProjectId } = budgetEstimateForm
  if (!budgetEstimateProjectId) return modal.showToast(getLan('travel_apply.pleaseSelectBEP'))
  const item = await pick<EstimateItem>(pageOf('budget-estimate-item-select'), { budgetEstimateProjectId })
  if (!item?.itemId) return
  Object.assign(budgetEstimateForm, {
    budgetEstimateId: item.itemId,
    budgetEstimateName: item.name,
  })
}

/** What the chosen item of the estimate still has; undefined when it is gone. */
export async function findBalance({ budgetEstimateForm, settings }: ApplyForm): Promise<Id | undefined> {
  const { budgetEstimateProjectId: subjectId, budgetEstimateId } = budgetEstimateForm
  const data = await read.getSubjectItemList({ cid: loginContext().loginOrgId, subjectId })
  const item = data?.find(({ itemId }) => looseEqual(itemId, budgetEstimateId))
  return looseEqual(settings.estimatedAmountVerificationMethod, 2)
    ? item?.allMoney
    : item?.paymentAmountAccount
}

// ---- the record ----

const amountsOf = (from: Partial<Record<Amount, Id | null>>, unset: Id = '') =>
  Object.fromEntries(
    amountNames.map((name) => [name, isNullOrUndefined(from[name]) ? unset : from[name]]),
  ) as Record<Amount, string>

export function budgetToRecord(form: ApplyForm): Partial<TravelApply> {
  const { stored, tripSelectItem: type } = form
  // Nobody knows what a travel type asks for that is gone, and some forms have no say in it: a change leaves the budget as it is.
  const isUnknown = !type?.budget || form.isUnbudgeted
  const isLeft = isChange(form) && isUnknown && looseEqual(type?.id, stored?.travelTypeId)
  if (!budgetShow(form)) return isLeft ? {} : { budgetTypeId: '0', budgetType: '' }
  const { flgid, budgetPeriod, failId, faname, caption, budgetTypeId, budgetType } = form.budgetForm
  return {
    budgetTypeId: budgetTypeId || 0,
    budgetType,
    flgid,
    budgetPeriod,
    fszNum: fszNumOf(form),
    fail: failId || 0,
    faname: faname || 0,
    caption: caption || 0,
    ...amountsOf(form.budgetForm, isChange(form) ? 0 : ''),
    travelApplyNum: form.travelApplyNum,
  }
}

/** Where a budget stands in the same record, the estimate counts. */
export function estimateToRecord(form: ApplyForm): Partial<TravelApply> {
  const { budgetEstimateForm: estimate } = form
  const project = { fail: estimate.budgetEstimateProjectId, faname: estimate.budgetEstimateProjectName }
  return {
    ...(isAsked(form, 'isShowConstructionProject') && project),
    ...(budgetEstimateShow(form) && {
      ...project,
      flgid: estimate.budgetEstimateId,
      caption: estimate.budgetEstimateName,
      fszNum: estimate.estimateAmount || 0,
      budgetType: getLan('travel_apply.estimateLabel'),
    }),
  }
}

type BudgetFields =
  | 'budgetForm'
  | 'budgetEstimateForm'
  | 'financialAttributes'
  | 'contractId'
  | 'contractName'

export function budgetToForm(stored: TravelApply): Pick<ApplyForm, BudgetFields> {
  const text = (value: unknown) => (isNullOrUndefined(value) || looseEqual(value, 0) ? '' : String(value))
  const { flgid, fail, faname, caption, fszNum, budgetPeriod, budgetTypeId, budgetType } = stored
  return {
    budgetForm: {
      ...noBudget(),
      ...amountsOf(stored),
      flgid: text(flgid),
      failId: text(fail),
      faname: text(faname),
      caption: text(caption),
      budgetPeriod: budgetPeriod?.slice(0, 10) || noBudget().budgetPeriod,
      budgetTypeId: budgetTypeId || 0,
      budgetType: text(budgetType) || budgetTypeName(budgetTypeId || 0),
      fszNum: text(fszNum),
    },
    budgetEstimateForm: {
      budgetEstimateProjectId: text(fail),
      budgetEstimateProjectName: text(faname),
      budgetEstimateId: text(flgid),
      budgetEstimateName: text(caption),
      estimateAmount: text(fszNum),
    },
    financialAttributes: text(stored.financialAttributes),
    // 0 stands for "no contract", which people choose, too.
    contractId: String(stored.contractId ?? ''),
    contractName: text(stored.contractName),
  }
}
