/*
 * Turns a filled-in cost form into at most one refusal, a text together with the field it belongs
 * to. `objectionTo` lists checks as triples of condition, text and field, where a true condition
 * is an objection. Which of them apply depends on the kind of cost and on the company's settings;
 * one that doesn't apply is `false` and is dropped before `refusalOf` gets the list. The order
 * matters: an empty field is tested before its number, so that the person is told the more fitting
 * of two texts. `wordRefusal` stands apart, for its condition can't be worked out from the form.
 */
import { refusalOf, type Check, type Refusal } from '@/components/form/checks'
import { format, getLan, textsOf } from '@/locales'
import { looseEqual } from '@/utils/commonUtil'
import {
  asksFor,
  asksForSeat,
  countsNights,
  hasHotel,
  hasStandards,
  isByPlane,
  type CostForm,
} from './cost-form'
import { kindOf } from './cost-kinds'
import { objectionToDays } from './dates'

/** Whole yuan, or with one or two digits behind the point. */
const isAmount = (text: string): boolean => /^(0|[1-9]\d*)(\.\d{0,2})?$/.test(text)

/**
 * Not written as `<= 0`, because text that is no number gives NaN and must be caught as well.
 * Empty text reads as 0. '1e3' passes here, so the amount needs the check of its form too.
 */
const isNothing = (text: string): boolean => !(Number(text) > 0)
/**
 * '1.5' is a part, and so is text that is no number. Empty text reads as 0 and isn't, so it needs
 * a check of its own.
 */
const isPart = (text: string): boolean => !Number.isInteger(Number(text))

/** What keeps a cost from being sent; the first objection counts. */
export function objectionTo(form: CostForm): Refusal | undefined {
  const text = textsOf('subsidy')
  const { settings, costTypeId, amount, storedAmount } = form
  const { isWay, needs } = kindOf(costTypeId)
  const { isDirect } = settings
  const isStay = asksFor(form, 'stay')
  // A fund that was typed before the person switched from a plane to a train is no longer checked.
  const hasFund = asksFor(form, 'tool') && isByPlane(form)
  const REFUND_FEE = 1
  const outside = objectionToDays(form)

  // An amount equal to the stored one skips the check of its form: a stored 33.333 may go back as
  // it is, while 33.334 is refused for its third digit. It still has to be above zero.
  const checks: (Check | false)[] = [
    [
      !form.members.length,
      format(text('pleaseSelectPerson'), [text(isDirect ? 'reimburseMember' : 'subsidyMember')]),
      'members',
    ],
    [!!outside, outside ?? '', 'date'],
    !!isWay && [!form.startPoint.trim(), text('startPointNotEmpty'), 'startPoint'],
    !!isWay && [!form.endPoint.trim(), text('endPointNotEmpty'), 'endPoint'],
    hasStandards(form) && [!form.standard?.id, text('subsidyTypeNotEmpty'), 'standard'],
    [!amount, text('priceNotEmpty'), 'amount'],
    [amount !== storedAmount && !isAmount(amount), text('amountFormatTip'), 'amount'],
    [isNothing(amount), text('pricePositive'), 'amount'],
    isDirect && !!needs && [!form.invoice, text('invoiceTypeEmpty'), 'invoice'],
    isDirect && needs === 'invoice and rate' && [!form.taxRate, text('taxRateEmpty'), 'taxRate'],
    isStay && [!form.personNum, text('personNumEmpty'), 'personNum'],
    isStay && [!form.dayNum, text('dayNumEmpty'), 'dayNum'],
    isStay && [isNothing(form.personNum), text('personNumPositive'), 'personNum'],
    isStay && [isPart(form.personNum), text('personNumInteger'), 'personNum'],
    isStay && [isNothing(form.dayNum), text('dayNumPositive'), 'dayNum'],
    isStay && [isPart(form.dayNum), text('dayNumInteger'), 'dayNum'],
    asksFor(form, 'tool') && [!form.tool, text('toolTypeEmpty'), 'tool'],
    asksForSeat(form) && [!form.seat, text('seatTypeEmpty'), 'seat'],
    hasFund && [!form.fund, text('flightDevelopmentFundEmpty'), 'fund'],
    hasFund && [isNothing(form.fund), text('flightDevelopmentFundPositive'), 'fund'],
    hasFund && [isPart(form.fund), text('flightDevelopmentFundInteger'), 'fund'],
    isStay && [!form.area, text('liveAreaEmpty'), 'area'],
    ...(hasHotel(form) ? hotelChecks(form) : []),
    asksFor(form, 'expense') && [!form.expense, text('pleaseSelectExpenseType'), 'expense'],
    isDirect && [
      looseEqual(form.expense?.expenseTypeCode, REFUND_FEE) && !form.files.length,
      text('noAttachmentTip'),
      'files',
    ],
  ]
  return refusalOf(checks.filter((check) => !!check))
}

/**
 * Called only where the form shows a hotel. Nights and guests are checked only if the form doesn't
 * ask for `dayNum` and `personNum`, which have their own checks above.
 */
function hotelChecks(form: CostForm): (Check | false)[] {
  const { hotelName, nights, guests, unitPrice } = form
  const isCounted = countsNights(form)
  const text = textsOf('subsidy')
  return [
    [!hotelName.trim(), text('hotelNameEmpty'), 'hotelName'],
    isCounted && [!nights, text('liveCountEmpty'), 'nights'],
    isCounted && [isNothing(nights), text('liveCountPositive'), 'nights'],
    isCounted && [!guests, text('livePersonCountEmpty'), 'guests'],
    isCounted && [isNothing(guests), text('livePersonCountPositive'), 'guests'],
    isCounted && [isPart(guests), text('livePersonCountInteger'), 'guests'],
    // Who knows only the sum has typed that.
    [!!unitPrice && isNothing(unitPrice), text('unitPricePositive'), 'unitPrice'],
  ]
}

/** Only the platform's list of words can tell; it is asked before anything is sent. */
export const wordRefusal = (): Refusal => ({
  text: getLan('travel_apply.tipsMessage.incorrectTips'),
  field: 'remark',
})
