/*
 * Describes the form with which a traveller asks to change or refund a ticket. The wish picks a
 * set of words, `afterSaleRows` builds the rows from it, and `objectionTo` runs the same rows over
 * the form to find what is missing. Both wishes share one form type and one list of rows, so a
 * rule changed here holds for both.
 */
import type { TicketReason } from '@/api/records/flight-order'
import type { FormRow } from '@/components/form/rows'
import type { Refusal } from '@/components/form/checks'
import { findMissing } from '@/components/form/rows'
import { getLan, lazyTextsOf } from '@/locales'

export interface AfterSaleForm {
  /**
   * Undefined until the person has chosen, which is different from false: `typeText` gives an
   * empty text only for undefined.
   */
  isVoluntary?: boolean
  reason?: TicketReason
  remark: string
  /**
   * Stops the form even when every row is filled in: `objectionTo` then points at the remark.
   */
  isBanned: boolean
}

/**
 * A new object each time, as the rows write into the form they are given.
 */
export const newAfterSale = (): AfterSaleForm => ({ remark: '', isBanned: false })

/**
 * These give functions, not texts: the words are looked up when a row or a check calls them, not
 * when this module loads.
 */
const change = lazyTextsOf('flight_apply_change')
const refund = lazyTextsOf('flight_apply_refund')

/** The words of the two wishes; both forms are the same. */
export const wishes = {
  change: {
    type: change('changeTypeLabel'),
    types: [change('voluntaryChange'), change('notVoluntaryChange')],
    hints: [change('voluntaryTypeDesc'), change('notVoluntaryTypeDesc')],
    typeTitle: change('changeTypeTitle'),
    typeMissing: change('tipsMessage.changeTypeTips'),
    reason: change('changeReasonLabel'),
    reasonTitle: change('changeReasonTitle'),
    reasonMissing: change('tipsMessage.changeReasonTips'),
    remark: change('changeRemarkLabel'),
    remarkPlaceholder: change('changeRemarkPlaceholder'),
    remarkMissing: change('tipsMessage.changeRemarkTips'),
    other: change('otherReason'),
  },
  refund: {
    type: refund('refundTypeLabel'),
    types: [refund('voluntaryRefund'), refund('notVoluntaryRefund')],
    hints: [refund('voluntaryTypeDesc'), refund('notVoluntaryTypeDesc')],
    typeTitle: refund('refundTypeTitle'),
    typeMissing: refund('tipsMessage.refundTypeTips'),
    reason: refund('refundReasonLabel'),
    reasonTitle: refund('refundReasonTitle'),
    reasonMissing: refund('tipsMessage.refundReasonTips'),
    remark: refund('refundRemarkLabel'),
    remarkPlaceholder: refund('refundRemarkPlaceholder'),
    remarkMissing: refund('tipsMessage.refundRemarkTips'),
    other: refund('otherReason'),
  },
} as const
/**
 * In `types` the voluntary text has to stand first: `typeText` takes index 0 for true and 1 for
 * false.
 */
export type Wish = keyof typeof wishes

/** The type's text is what later pages and the platform are told. */
export const typeText = (wish: Wish, { isVoluntary }: AfterSaleForm): string =>
  isVoluntary === undefined ? '' : wishes[wish].types[isVoluntary ? 0 : 1]()

/**
 * The rows serve both for showing the form and for checking it, so `isRequired` and `missing`
 * decide what may be sent.
 */
export function afterSaleRows(wish: Wish): FormRow<AfterSaleForm>[] {
  const text = wishes[wish]
  return [
    {
      name: 'type',
      label: text.type,
      isRequired: true,
      missing: text.typeMissing,
      text: (form) => typeText(wish, form),
    },
    {
      name: 'reason',
      label: text.reason,
      isRequired: true,
      missing: text.reasonMissing,
      // Before a reason is chosen the text is empty, and the remark is not yet required either.
      text: ({ reason }) => reason?.name ?? '',
    },
    {
      name: 'remark',
      label: text.remark,
      // Recognised by its name, not by a code: the remark becomes required only if the reason's
      // name equals the word for "other" in this wish's texts exactly.
      isRequired: ({ reason }) => reason?.name === text.other(),
      missing: text.remarkMissing,
      placeholder: text.remarkPlaceholder,
      text: ({ remark }) => remark,
      // Writes straight into the form that is passed in.
      write: (form, typed) => (form.remark = typed),
      keyboard: 'lines',
      maxlength: 50,
    },
  ]
}

/** What still stands against sending it. */
export const objectionTo = (wish: Wish, form: AfterSaleForm): Refusal | undefined =>
  findMissing(afterSaleRows(wish), form) ??
  (form.isBanned ? { text: getLan('travel_apply.tipsMessage.incorrectTips'), field: 'remark' } : undefined)
