/*
 * Loads a cost into the form that the page works on. `openCost` asks for the application, the
 * cost, the settings and the holidays side by side, starts from `emptyForm` and passes it to
 * `fillNew` or, if there is an id, to `fillStored`. Both begin with `fillBasis` and finish with
 * the usual tax rate. The fillers change the form in place and read what was set before them, so
 * settings, holidays, trip and travellers must be there first.
 */
import { read } from '@/api/read'
import type { CostItemBasis, CostItemRecord, CostStandard } from '@/api/records/cost-item'
import type { Id } from '@/api/records/common'
import { existing } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { readAllAttachments } from '@/components/attachment/attachment'
import type { StoredFiles } from '@/components/attachment/stored-files'
import { isHandedOver } from '@/components/reimbursement/cost-item/cost-item-text'
import type { CostItemLink } from '@/components/reimbursement/cost-item/open-cost-item'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { askTwice } from '@/utils/ask-twice'
import { readSettings, unset } from '@/utils/settings'
import { countAnew, remarkOn, taxAnew } from './amounts'
import { asksFor, isOf, isPriced, nameOfStandard, parameters, type CostForm, type Person } from './cost-form'
import { kindOf } from './cost-kinds'

const textOf = (value: Id | null | undefined): string => String(value ?? '')
/**
 * Missing or unreadable counts become 0, never NaN, so they can be reckoned with.
 */
const countOf = (value: Id | null | undefined): number => Number(value) || 0

interface OpenedCost {
  form: CostForm
  files: StoredFiles
  /** Only some standards go by them. */
  holidays: Asked<readonly string[]>
  /** They shape the form; whoever only reads misses a few facts without them. */
  settings: Asked<CostForm['settings']>
}

/** Everything is asked for at once. Receipts can be large: they fill in later, and holidays too, where they take long. */
export async function openCost(link: CostItemLink): Promise<OpenedCost> {
  const { id, applyId, costTypeId, travellers } = link
  const isReadOnly = link.mode !== 'edit'
  const { userId, loginOrgId: cid } = loginContext()
  const files = askTwice(async () => (id ? readAllAttachments(id) : []))
  const holidays = askTwice(async () => (isReadOnly ? [] : readHolidays()))
  const settings = ask(() => readSettings(parameters))
  // Somebody who only reads needs no application and gets by without settings; editing can't begin
  // before the settings are known.
  const [application, basis] = await Promise.all([
    isReadOnly ? undefined : read.getTravelApplyById({ id: applyId }),
    isReadOnly
      ? read.findByIdAndCidAndTypeIdAndUserID({ cid, userId, typeId: 2, id })
      : read.getOrderCreateAdditionalForJz({ applyId, costTypeId, orderCreateId: id, userId }),
    isReadOnly ? settings.soon() : settings.known(),
    holidays.soon(),
  ])
  // If the settings haven't come, this spreads nothing and the unset ones of `emptyForm` remain.
  // Holidays may still be `undefined` here, which the form takes as unknown rather than as none.
  const known = settings.data && { settings: settings.data }
  const form = { ...emptyForm(link), ...known, holidays: holidays.data }
  const { startDate, endDate, travelApplyUsers = [] } = application ?? {}
  form.trip = { startDate, endDate }
  // A link may name some of the travellers, separated by commas; without such a list everybody on
  // the application can be chosen. A form that is only read has no application, and so no
  // travellers.
  form.travellers = travelApplyUsers
    .filter(({ userId }) => !travellers || travellers.split(',').includes(String(userId)))
    .map((one) => ({ userId: one.userId!, userCnName: one.userCnName ?? '' }))
  // For a stored cost a missing answer is an error, for a new one it just means that there is
  // nothing to fill in.
  if (id)
    fillStored(
      form,
      existing<CostItemBasis | null | undefined>(basis, getLan('subsidy.getSubsidyDetailError')),
    )
  else fillNew(form, basis ?? {})
  return { form, files, holidays, settings }
}

async function readHolidays(): Promise<string[]> {
  const days = await read.getHolidays({ code: '0' })
  return (days ?? []).map(({ day }) => day)
}

/**
 * `holidays` is left out on purpose, as an empty list would claim that there are none.
 */
export const emptyForm = ({ id, applyId, costTypeId, costType, mode }: CostItemLink): CostForm => ({
  settings: unset(parameters),
  id,
  applyId,
  costTypeId,
  costTypeName: costType,
  trip: {},
  travelType: '',
  reason: '',
  travellers: [],
  mode,
  members: [],
  startDate: '',
  endDate: '',
  admittedDays: '',
  destination: '',
  aCityId: '',
  startPoint: '',
  endPoint: '',
  days: 0,
  isUncounted: false,
  carDays: 0,
  standards: [],
  pricing: '',
  amount: '',
  taxRate: '',
  taxAmount: '',
  personNum: '',
  dayNum: '',
  fund: '',
  hotelName: '',
  unitPrice: '',
  nights: '',
  guests: '',
  remark: '',
  ownRemark: '',
  files: [],
})

/** What the platform says of every cost of this type, new or stored. */
function fillBasis(form: CostForm, basis: CostItemBasis): void {
  // Dates may carry a time, so only the ten characters of the day are taken. A range without an
  // end ends on the day it starts; other costs have no end at all.
  const { subsidyTypeInfoMap, startDate = '', endDate } = basis
  const { isRange } = kindOf(form.costTypeId)
  Object.assign(form, {
    travelType: basis.travelType ?? '',
    reason: basis.reason ?? '',
    isCostShare: basis.isCostShare,
    standards: subsidyTypeInfoMap?.subsidyTypeSettings ?? [],
    pricing: subsidyTypeInfoMap?.costType || '',
    startDate: startDate.slice(0, 10),
    endDate: isRange ? (endDate || startDate).slice(0, 10) : '',
    destination: basis.aCityName ?? '',
    days: countOf(basis.liveCount),
    carDays: countOf(basis.discarCount),
  })
}

/** By these the deductible tax is known, whatever the invoice says. */
function fillUsualRate(form: CostForm, { amountTaxRate }: CostItemRecord): void {
  if (!form.settings.isDirect || !isOf(form, 'trainNotCommonSeat', 'shipCommonSeat')) return
  // A stored rate wins, even one of 0.
  if (!isNullOrUndefined(amountTaxRate)) return
  form.taxRate = '9%'
  taxAnew(form)
}

function fillNew(form: CostForm, basis: CostItemBasis): void {
  fillBasis(form, basis)
  // Whom the money goes to is chosen each time.
  form.members = form.settings.isDirect ? [] : form.travellers
  // A single standard is taken without asking. The amount follows at once unless it is one that
  // has to be typed.
  const [only, ...others] = kindOf(form.costTypeId).hasStandard ? form.standards : []
  if (only && !others.length) {
    form.standard = only
    if (isPriced(form)) countAnew(form)
  }
  fillUsualRate(form, basis)
}

/**
 * The place in this list is the number the platform stores: 3 is a flight. A missing number counts
 * as 0, and one beyond the list also falls back to 'other'.
 */
const toolCodes = ['other', 'train', 'highSpeedRailAndTrain', 'flight'] as const

export function fillStored(form: CostForm, stored: CostItemBasis): void {
  // The type must be set first, because `fillBasis` and the tables of kinds go by it.
  form.costTypeId = stored.costTypeId ?? form.costTypeId
  form.costTypeName = stored.costType ?? form.costTypeName
  fillBasis(form, stored)
  const { isRange } = kindOf(form.costTypeId)
  const { invoiceTypeId, expenseType, payeeId, categoryname, amountTaxRate } = stored
  const toolTypeCode = toolCodes[countOf(stored.vehicleType)] ?? 'other'
  // The right-hand side is worked out before anything is assigned, so `form.pricing` is still what
  // `fillBasis` has set; the record's own `subsidyType` only fills a gap. `aCityName` is the
  // destination for a range but the end of the way for other costs. Nights and `dayNum` both come
  // from `liveCount`, guests and `personNum` from `livePersonCount`, as the form shows one pair or
  // the other.
  Object.assign(form, {
    mode: isHandedOver(stored) ? 'settled' : form.mode,
    members: membersOf(stored, form.travellers),
    aCityId: stored.aCityId ?? '',
    startPoint: stored.dCityName ?? '',
    endPoint: isRange ? '' : (stored.aCityName ?? ''),
    pricing: form.pricing || stored.subsidyType || '',
    standard: standardOf(stored, form.standards),
    amount: textOf(stored.totalAmount),
    storedAmount: textOf(stored.totalAmount),
    invoice: invoiceTypeId
      ? { id: invoiceTypeId, typeName: stored.invoiceTypeName, typeCode: stored.invoiceTypeCode }
      : undefined,
    expense: isNullOrUndefined(expenseType)
      ? undefined
      : {
          expenseTypeCode: expenseType,
          expenseTypeName: getLan(
            codeIs(expenseType, 1)
              ? 'subsidy.expenseTypeChoice.refundFee'
              : 'subsidy.expenseTypeChoice.other',
          ),
        },
    taxRate: rateText(amountTaxRate),
    taxAmount: textOf(stored.amountTax),
    payee: payeeId ? { userId: payeeId, userCnName: stored.payeeName ?? '' } : undefined,
    area: categoryname ? { categoryId: stored.categoryId ?? '', categoryName: categoryname } : undefined,
    personNum: textOf(stored.livePersonCount),
    dayNum: textOf(stored.liveCount),
    tool: asksFor(form, 'tool')
      ? {
          toolTypeCode,
          toolTypeName: getLan(`subsidy.toolTypeChoice.${toolTypeCode}`),
          saveId: countOf(stored.vehicleType),
        }
      : undefined,
    seat: stored.cabinName ? { seatTypeCode: '', seatTypeName: stored.cabinName } : undefined,
    fund: textOf(stored.airportPrice || ''),
    hotelName: stored.hotelName ?? '',
    // Who has typed the sum alone named no price, whatever the platform makes of that.
    unitPrice: Number(stored.unitPrice) ? textOf(stored.unitPrice) : '',
    nights: textOf(stored.liveCount),
    guests: textOf(stored.livePersonCount),
    remark: stored.remark ?? '',
  })
  // The record doesn't tell who wrote the remark. So it is written anew from the values just
  // filled in, and if the stored one says the same it is the app's and goes on following the
  // amount. Any other text counts as somebody's own and is left alone.
  const written = isPriced(form) ? remarkOn(form) : undefined
  form.ownRemark = written && isSameText(written, form.remark) ? form.remark : ''
  fillUsualRate(form, stored)
}

/** What the record doesn't say of its standard, those that are offered do. */
function standardOf(
  { objTypeId, objTypeName, servicesFee, dayRuleType }: CostItemBasis,
  offered: readonly CostStandard[],
): CostStandard | undefined {
  if (!objTypeId) return undefined
  // Ids are compared loosely, since '1' in the record may be 1 in the list. A price of 0 or none
  // falls back to the offered one, while a stored rule of 0 is kept.
  const known = offered.find(({ id }) => looseEqual(id, objTypeId))
  return {
    id: objTypeId,
    typeName: objTypeName ?? (known && nameOfStandard(known)),
    price: Number(servicesFee) || known?.price || 0,
    dayRuleType: dayRuleType ?? known?.dayRuleType,
  }
}

/** Platforms may write 240 as 240.00. */
function isSameText(one: string, other: string): boolean {
  // Only numbers with a point are rewritten: 80.00×3=240.00 becomes 80×3=240, and whole numbers
  // stay as they are.
  const [short, otherShort] = [one, other].map((text) =>
    text.replaceAll(/\d+\.\d+/g, (number) => String(Number(number))),
  )
  return short === otherShort
}

/** Some platforms keep one record for several people, with commas between them, and name only whoever has entered it. */
function membersOf(stored: CostItemBasis, travellers: readonly Person[]): Person[] {
  // Ids and names are matched by position: with 2001,2002 the second name belongs to 2002. A
  // traveller's name from the application goes first, as the record may name fewer people than it
  // has ids; if neither knows the name, it stays empty.
  const { replaceUserId = '', userCnName, passengerName = '' } = stored
  const names = (userCnName ?? passengerName).split(',')
  return String(replaceUserId)
    .split(',')
    .map((userId, at) => {
      const traveller = travellers.find((one) => looseEqual(one.userId, userId))
      return { userId, userCnName: traveller?.userCnName || names[at] || '' }
    })
}

function rateText(rate: Id | null | undefined): string {
  if (isNullOrUndefined(rate)) return ''
  // Rounding removes the tail of the multiplication: 0.07×100 gives 7.000000000000001 and should
  // read 7%. `Number` then drops the zeros, so 0.060 becomes 6%. A rate of 0 is shown in words,
  // unlike a missing one, which stays empty.
  return Number(rate) === 0 ? getLan('subsidy.zeroTaxRate') : `${Number((Number(rate) * 100).toFixed(3))}%`
}
