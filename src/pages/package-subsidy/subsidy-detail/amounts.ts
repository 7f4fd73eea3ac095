import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { format, getLan, isTextOf } from '@/locales'
import { enumerateDates } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { accMul, type Amount } from '@/utils/money'
import {
  asksFor,
  countsDays,
  hasHotel,
  losesCarDays,
  isByPlane,
  isOf,
  isPriced,
  type CostForm,
} from './cost-form'

/** What follows from what: the days from the dates, the amount from the days, the tax from the amount. */

const rule = { workingDays: 0, firstAndLast: 1, allDays: 2 }

/** Undefined as long as nobody can say it: without the holidays every day would be paid. */
function countDays({ startDate, endDate, standard, holidays }: CostForm): number | undefined {
  if (!endDate) return 1
  const days = enumerateDates(startDate, endDate)
  const dayRule = standard?.dayRuleType
  if (codeIs(dayRule, rule.firstAndLast)) return Math.min(days.length, 2)
  return codeIs(dayRule, rule.workingDays)
    ? holidays && days.filter((day) => !holidays.includes(day)).length
    : days.length
}

const inHundredths = (amount: number): number => Math.round(accMul(amount, 100)) / 100
/** What is no number is nothing. */
const numberOf = (text: Amount): number => Number(text) || 0

/** After the dates or the standard have changed. */
export function countAnew(form: CostForm): void {
  const days = countDays(form)
  form.isUncounted = days === undefined && countsDays(form)
  form.days = days ?? 0
  priceAnew(form)
}

/** They may come when somebody has long begun to type. */
export function learnHolidays(form: CostForm, holidays: readonly string[]): void {
  form.holidays = holidays
  if (form.isUncounted) countAnew(form)
}

/** Who had a company car needed no allowance that day. */
const paidDays = (form: CostForm): number =>
  (asksFor(form, 'stay') ? numberOf(form.dayNum) : form.days) - (losesCarDays(form) ? form.carDays : 0)

const isByRoom = (form: CostForm): boolean => hasHotel(form) && numberOf(form.unitPrice) > 0

/** What is paid how many times. Where the hotel says what a room has cost, that counts, and not the standard. */
function basisOf(form: CostForm): { times: number; price: number; dayRule?: Id } {
  const { standard, unitPrice, dayNum, nights } = form
  if (!isByRoom(form))
    return { times: paidDays(form), price: numberOf(standard?.price), dayRule: standard?.dayRuleType }
  const times = numberOf(asksFor(form, 'stay') ? dayNum : nights)
  return { times, price: numberOf(unitPrice), dayRule: rule.allDays }
}

/** After the days have changed. An amount that was typed stays. */
export function priceAnew(form: CostForm): void {
  if (form.isUncounted) return
  form.carDays = Math.min(form.carDays, form.days)
  price(form, isPriced(form))
}

/** Of a form that was kept for days: the company may grant something else by now, or nothing. */
export function renewStandard(form: CostForm): void {
  const { standard, standards } = form
  form.standard = standard && standards.find(({ id }) => looseEqual(id, standard.id))
  if (form.isUncounted) countAnew(form)
  else priceAnew(form)
}

/** After the price of a room or the nights have changed. */
export const priceStay = (form: CostForm): void => price(form, isPriced(form) || isByRoom(form))

function price(form: CostForm, isCounted: boolean): void {
  const basis = basisOf(form)
  if (isCounted) form.amount = String(inHundredths(accMul(basis.times, basis.price)))
  if (isPriced(form)) writeRemark(form)
  taxAnew(form)
}

/** Whoever has written something else keeps it. */
function writeRemark(form: CostForm): void {
  const remark = remarkOn(form)
  if (remark === undefined) return
  if (form.remark === form.ownRemark) form.remark = remark
  form.ownRemark = remark
}

export function remarkOn(form: CostForm): string | undefined {
  const { amount, costTypeName, settings } = form
  const { times: days, price, dayRule } = basisOf(form)
  const hasRule = !isNullOrUndefined(dayRule)
  const isAllowance = isOf(form, 'foodSubsidy', 'transportationSubsidy')
  const isForTwo = codeIs(dayRule, rule.firstAndLast)
  if (settings.isDirect && hasRule) {
    if (!isAllowance) return undefined
    if (isForTwo && days !== 2) return ''
    const names = getLan<string[]>('subsidy.specialEmum', [])
    return format(getLan('subsidy.specialRemarkTemplate'), [costTypeName, names[Number(dayRule)], amount])
  }
  if (!isAllowance && !isOf(form, 'accommodationFee')) return undefined
  if (isForTwo)
    return days === 2
      ? format(getLan('subsidy.remarkTemplate1'), [getLan('subsidy.add') + costTypeName, amount])
      : ''
  if (!hasRule) return ''
  const template = getLan(
    codeIs(dayRule, rule.workingDays) ? 'subsidy.remarkTemplate2' : 'subsidy.remarkTemplate',
  )
  return format(template, [days, price, amount])
}

// ---- tax ----

export const isExempt = (taxRate: string): boolean => isTextOf('subsidy.zeroTaxRate', taxRate)
export const percentOf = (taxRate: string): number =>
  isExempt(taxRate) ? 0 : numberOf(taxRate.replaceAll('%', ''))

/** The tax that an amount contains. */
export function taxAnew(form: CostForm): void {
  if (!form.taxRate || !form.amount) return
  const fund = asksFor(form, 'tool') && isByPlane(form) ? numberOf(form.fund) : 0
  const percent = percentOf(form.taxRate)
  const taxed = Math.round(accMul(numberOf(form.amount), 100)) - Math.round(accMul(fund, 100))
  const tax = Math.round((taxed * percent) / (100 + percent)) / 100
  form.taxAmount = tax > 0 && !isTaxLost(form) ? tax.toFixed(2) : '0'
}

/** On some trips a tax counts only with an invoice of which it can be deducted. */
function isTaxLost(form: CostForm): boolean {
  const { settings, travelType, invoice } = form
  const isSuchTrip = (['customTravelType1', 'customTravelType3', 'customTravelType4'] as const).some((type) =>
    isTextOf(`apply_order_operate.${type}`, travelType),
  )
  if (!settings.isDirect || !isSuchTrip) return false
  const has = (...names: ('specialInvoice' | 'flightInvoice' | 'trainInvoice' | 'shipInvoice')[]) =>
    names.some((name) => isTextOf(`subsidy.invoiceChoice.${name}`, invoice?.typeName))
  if (isOf(form, 'shuttleSubsidy', 'car', 'accommodationFee', 'selfDriveCar', 'otherFee'))
    return !has('specialInvoice')
  if (isOf(form, 'trainNotCommonSeat')) return !has('flightInvoice', 'trainInvoice')
  return isOf(form, 'shipCommonSeat') && !has('shipInvoice')
}
