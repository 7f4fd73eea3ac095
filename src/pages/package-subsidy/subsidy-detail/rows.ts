/*
 * Describes the form of a cost as lists of rows: when each is shown, required or fixed, what text
 * it displays and how it is changed. Typed rows write straight into string fields of the form,
 * while the choosers open a page through pick and store its answer. Both change the CostForm they
 * are given in place and, where other figures depend on the field, then call priceStay, countAnew
 * or taxAnew. A chooser here that gets nothing back leaves the form as it was. The same rows serve
 * for reading, once toRead has fixed them.
 */
import type { CostStandard, InvoiceType } from '@/api/records/cost-item'
import type { Traveller } from '@/api/records/application'
import type { FormRow } from '@/components/form/rows'
import { format, getLan, lazyTextsOf } from '@/locales'
import { pick } from '@/platform/pick'
import { dayText, periodText } from '@/utils/day-text'
import { modal } from '@/utils/ModalsManager'
import { inYuan, plainAmount } from '@/utils/money'
import { countAnew, priceStay, taxAnew } from './amounts'
import {
  asksFor,
  asksForSeat,
  countsDays,
  countsNights,
  hasHotel,
  hasStandards,
  isByPlane,
  isOf,
  isPriced,
  isStandardFixed,
  nameOfStandard,
  showsCarDays,
  type CostForm,
  type Person,
} from './cost-form'
import { kindOf } from './cost-kinds'
import { chooseDates } from './dates'

type Row = FormRow<CostForm>
/**
 * The names of the CostForm fields that hold a string. Other fields map to never and drop out of
 * the union, and -? keeps the undefined of optional fields out of it, so a list such as members
 * can't be given to typed.
 */
type Typed = {
  [Field in keyof CostForm]-?: CostForm[Field] extends string ? Field : never
}[keyof CostForm]

const of = lazyTextsOf('subsidy.label')

/**
 * Builds the row of a text field. The given row is spread last and so overrides the defaults, as
 * amount does with its own text and a maxlength of 16. The callback after runs once the field is
 * written, so a recount sees the new value.
 */
const typed = (
  name: Typed & Parameters<typeof of>[0],
  row: Partial<Row> = {},
  after?: (form: CostForm) => void,
): Row => ({
  name,
  label: of(name),
  text: (form) => form[name],
  // Only leading blanks are cut from ordinary text: trimming the end as well would swallow the
  // space typed between two words. The cast is needed because name stands for a union of fields.
  write: (form, text) => {
    ;(form[name] as string) = row.keyboard === 'decimal' ? plainAmount(text) : text.trimStart()
    after?.(form)
  },
  maxlength: 50,
  ...row,
})
const counted: Partial<Row> = { keyboard: 'decimal', maxlength: 9 }

/**
 * Allowances have no receipt, so the invoice and tax rows are left out for them.
 */
const hasReceipt = ({ costTypeId }: CostForm): boolean => !kindOf(costTypeId).isAllowance
const isWay = ({ costTypeId }: CostForm): boolean => !!kindOf(costTypeId).isWay
const isStay = (form: CostForm): boolean => asksFor(form, 'stay')

/** A minus is refused at once, and nothing stands in its place. */
const withoutMinus =
  (name: 'unitPrice' | 'nights', text: () => string) =>
  (form: CostForm): void => {
    // Runs after the field has been written, so it looks at what now stands in the form. priceStay
    // is called only for a value without a minus.
    if (form[name].includes('-')) {
      form[name] = '0'
      modal.showToast(text())
    } else priceStay(form)
  }

// ---- pages on which something is chosen ----

const COMMON = '/src/pages/package-common'

/**
 * A stored cost can't be given more people than it has, while a new one may take all the
 * travellers: with 2 members and 5 travellers the limit is 2 with an id and 5 without. Where the
 * list that counts is empty, the limit is 1.
 */
async function chooseMembers(form: CostForm): Promise<void> {
  const members = await pick<Person[]>(`${COMMON}/passenger-select/passenger-select`, {
    source: '',
    orderType: 'subsidy',
    canSelectMaxCount: (form.id ? form.members.length : form.travellers.length) || 1,
    travelApplyId: form.applyId,
    state: 1,
    passengers: form.members,
    showList: form.travellers.map(({ userId }) => userId),
    isOpenUnsensibleReimbursement: form.settings.isDirect,
  })
  // An empty list counts as no choice, so this never leaves a cost without members. Of each person
  // only the id and the name are kept.
  if (members?.length) form.members = members.map(({ userId, userCnName }) => ({ userId, userCnName }))
}

/**
 * The page answers with a list though only one person may be chosen. The empty list put in place
 * of a missing answer lets the destructuring give undefined, and the earlier payee stays.
 */
async function choosePayee(form: CostForm): Promise<void> {
  const [payee] =
    (await pick<Traveller[]>(`${COMMON}/select-traveler/select-traveler`, {
      fromPage: 'subsidy',
      canSelectMaxCount: 1,
      defaultTraveler: form.payee ? [form.payee] : [],
    })) ?? []
  if (payee) form.payee = { userId: payee.userId!, userCnName: payee.userCnName ?? '' }
}

async function chooseStandard(form: CostForm): Promise<void> {
  const standard = await pick<CostStandard>(
    '/src/pages/package-subsidy/select-subsidy-type/select-subsidy-type',
    { subsidyTypeList: form.standards, curSubsidyTypeId: form.standard?.id },
  )
  if (!standard) return
  form.standard = standard
  // Has to follow the assignment, since countAnew is given nothing but the form.
  countAnew(form)
}

async function chooseInvoice(form: CostForm): Promise<void> {
  const invoice = await pick<InvoiceType>(
    '/src/pages/package-subsidy/select-invoice-type/select-invoice-type',
    {
      costTypeId: form.costTypeId,
      isOpenUnsensibleReimbursement: form.settings.isDirect,
      curInvoiceTypeId: form.invoice?.id,
    },
  )
  if (!invoice) return
  form.invoice = invoice
  taxAnew(form)
}

/**
 * The page is told the rate as a bare number: "6%" goes out as "6", and the localized text for the
 * zero rate as "0". The answer is stored as taxRateName, which is the notation this function
 * converts again the next time.
 */
async function chooseTaxRate(form: CostForm): Promise<void> {
  const rate = await pick<{ taxRateName: string }>(`${COMMON}/select-tax-rate/select-tax-rate`, {
    taxRateCode: form.taxRate === getLan('subsidy.zeroTaxRate') ? '0' : form.taxRate.replace('%', ''),
    isOpenUnsensibleReimbursement: form.settings.isDirect,
  })
  if (!rate) return
  form.taxRate = rate.taxRateName
  taxAnew(form)
}

async function chooseArea(form: CostForm): Promise<void> {
  form.area =
    (await pick<CostForm['area']>(`${COMMON}/select-area/select-area`, { ...form.area })) ?? form.area
}

async function chooseExpense(form: CostForm): Promise<void> {
  const expense = await pick<CostForm['expense']>(`${COMMON}/select-fee-type/select-fee-type`, {
    expenseTypeCode: form.expense && String(form.expense.expenseTypeCode),
  })
  form.expense = expense ?? form.expense
}

/** Each means of transport has classes of its own. */
async function chooseTool(form: CostForm): Promise<void> {
  const tool = await pick<CostForm['tool']>(`${COMMON}/select-tool-type/select-tool-type`, { ...form.tool })
  if (!tool) return
  // Compared before form.tool is replaced: picking the same code again keeps the seat, another
  // code clears it.
  if (tool.toolTypeCode !== form.tool?.toolTypeCode) form.seat = undefined
  form.tool = tool
  taxAnew(form)
}

async function chooseSeat(form: CostForm): Promise<void> {
  // With shipCommonSeat the means of transport is settled, so no tool has to be chosen first.
  // Otherwise a missing tool ends in a toast, because the page is asked for the seats of one means
  // only.
  const toolTypeCode = isOf(form, 'shipCommonSeat') ? 'ship' : form.tool?.toolTypeCode
  if (!toolTypeCode) return modal.showToast(getLan('subsidy.pleaseSelectToolType'))
  const seat = await pick<CostForm['seat']>(`${COMMON}/select-seat-type/select-seat-type`, {
    ...form.seat,
    toolTypeCode,
  })
  form.seat = seat ?? form.seat
}

// ---- the rows ----

/** Who, when and where. */
export const factRows: readonly Row[] = [
  {
    name: 'members',
    label: ({ settings }) => getLan(settings.isDirect ? 'subsidy.reimburseMember' : 'subsidy.subsidyMember'),
    isRequired: true,
    text: ({ members }) => members.map(({ userCnName }) => userCnName).join('、'),
    detail: ({ members }) => (members.length > 1 ? getLan('subsidy.oneEach') : ''),
    choose: chooseMembers,
  },
  {
    name: 'date',
    label: of('date'),
    isRequired: true,
    // Without an endDate the cost belongs to a single day.
    text: ({ startDate, endDate }) => (endDate ? periodText(startDate, endDate) : dayText(startDate)),
    choose: chooseDates,
  },
  typed('destination', {
    // Ways have startPoint and endPoint instead, and a stay has its area, so this is left for
    // ranges that are neither.
    isShown: (form) => !isWay(form) && !!kindOf(form.costTypeId).isRange && !isStay(form),
  }),
  typed('startPoint', { isShown: isWay, isRequired: true }),
  typed('endPoint', { isShown: isWay, isRequired: true }),
  {
    name: 'area',
    label: of('area'),
    isShown: isStay,
    isRequired: true,
    text: ({ area }) => area?.categoryName ?? '',
    choose: chooseArea,
  },
  typed('personNum', { ...counted, isShown: isStay, isRequired: true }),
  typed('dayNum', { ...counted, isShown: isStay, isRequired: true }, priceStay),
  {
    name: 'tool',
    label: of('tool'),
    isShown: (form) => asksFor(form, 'tool'),
    isRequired: true,
    text: ({ tool }) => tool?.toolTypeName ?? '',
    choose: chooseTool,
  },
  {
    name: 'seat',
    label: of('seat'),
    isShown: asksForSeat,
    isRequired: true,
    text: ({ seat }) => seat?.seatTypeName ?? '',
    choose: chooseSeat,
  },
  typed(
    'fund',
    { ...counted, isShown: (form) => asksFor(form, 'tool') && isByPlane(form), isRequired: true },
    taxAnew,
  ),
]

/** What it has cost, and by what that is proved. */
export const costRows: readonly Row[] = [
  {
    name: 'standard',
    label: of('standard'),
    isShown: hasStandards,
    isRequired: true,
    isFixed: isStandardFixed,
    text: ({ standard }) => (standard ? nameOfStandard(standard) : ''),
    choose: chooseStandard,
  },
  typed('hotelName', { isShown: hasHotel, isRequired: true }),
  typed(
    'unitPrice',
    { ...counted, isShown: hasHotel },
    withoutMinus('unitPrice', () => getLan('subsidy.unitPriceNegative')),
  ),
  typed(
    'nights',
    { ...counted, isShown: countsNights, isRequired: true },
    withoutMinus('nights', () => getLan('subsidy.liveCountNegative')),
  ),
  typed('guests', { ...counted, isShown: countsNights, isRequired: true }),
  typed(
    'amount',
    { ...counted, maxlength: 16, isRequired: true, isFixed: isPriced, text: amountText },
    taxAnew,
  ),
  {
    name: 'expense',
    label: of('expense'),
    isShown: (form) => asksFor(form, 'expense'),
    isRequired: true,
    text: ({ expense }) => expense?.expenseTypeName ?? '',
    choose: chooseExpense,
  },
  {
    name: 'invoice',
    label: of('invoice'),
    isShown: hasReceipt,
    isRequired: ({ settings, costTypeId }) => settings.isDirect && !!kindOf(costTypeId).needs,
    text: ({ invoice }) => invoice?.typeName ?? '',
    choose: chooseInvoice,
  },
  {
    name: 'taxRate',
    label: of('taxRate'),
    isShown: hasReceipt,
    // Stricter than the rule for the invoice, which accepts any needs that is set: wherever the
    // rate is required, the invoice is too.
    isRequired: ({ settings, costTypeId }) =>
      settings.isDirect && kindOf(costTypeId).needs === 'invoice and rate',
    text: ({ taxRate }) => taxRate,
    choose: chooseTaxRate,
  },
  {
    name: 'taxAmount',
    label: of('taxAmount'),
    isShown: (form) => hasReceipt(form) && !!form.taxRate && !!form.taxAmount,
    isFixed: true,
    text: ({ taxAmount }) => inYuan(taxAmount),
  },
  {
    name: 'payee',
    label: of('payee'),
    isShown: (form) => asksFor(form, 'payee'),
    text: ({ payee }) => payee?.userCnName ?? '',
    choose: choosePayee,
  },
]

/**
 * A typed amount is returned as it stands during editing, so that formatting doesn't alter the
 * text under the user's hands. A priced amount, or one that is only read, goes through inYuan,
 * with 0 for an empty one. It is a function declaration because costRows refers to it further up.
 */
function amountText(form: CostForm): string {
  // TO_COUNT is declared below, which works because this runs only when a row's text is asked for,
  // after the module has loaded.
  if (form.isUncounted && isPriced(form)) return TO_COUNT
  return isPriced(form) || form.mode !== 'edit' ? inYuan(form.amount || 0) : form.amount
}

export const remarkRows: readonly Row[] = [typed('remark', { keyboard: 'lines', maxlength: 200 })]

/** Somebody who reads finds what was entered, and no empty fields. */
export const toRead = (rows: readonly Row[], extra: readonly Row[] = []): Row[] =>
  [...rows, ...extra].map((row) => ({
    ...row,
    isFixed: true,
    // The row's own condition still holds, and a missing one counts as true. A cost without a
    // remark therefore shows no remark row.
    isShown: (form) => (row.isShown?.(form) ?? true) && !!row.text(form),
  }))

/** Until it is known which days count. */
const TO_COUNT = '待计算'
const inDays = (days: number): string => format(getLan('subsidy.daysCount'), [days])
/**
 * Counted figures for display: these rows have neither write nor choose.
 */
export const dayRows: readonly Row[] = [
  {
    name: 'days',
    label: of('days'),
    // A count of 0 hides the row, even while isUncounted is set.
    isShown: (form) => countsDays(form) && form.days > 0,
    text: ({ days, isUncounted }) => (isUncounted ? TO_COUNT : inDays(days)),
  },
  {
    name: 'carDays',
    label: of('carDays'),
    isShown: (form) => showsCarDays(form) && form.carDays > 0,
    text: ({ carDays }) => inDays(carDays),
  },
]
