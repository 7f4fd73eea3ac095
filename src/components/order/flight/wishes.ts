/*
 * Gathers the form texts for changing a ticket and for giving it back, each drawn from its own
 * section of the translations. Both branches have the same shape, so a form can take either one by
 * its key and needn't know which wish it serves.
 */
import type { ReasonTexts } from '@/components/order/reason/reason'
import { lazyTextsOf } from '@/locales'

/** What somebody may want of a ticket, in the words of its form. */

const change = lazyTextsOf('flight_apply_change')
const refund = lazyTextsOf('flight_apply_refund')

/**
 * `satisfies` checks each branch against `ReasonTexts` but keeps the exact keys. Annotated as a
 * Record instead, the object would make `Wish` any string, and a misspelt wish would compile.
 */
export const wishes = {
  change: {
    type: {
      label: change('changeTypeLabel'),
      title: change('changeTypeTitle'),
      missing: change('tipsMessage.changeTypeTips'),
      voluntary: { name: change('voluntaryChange'), hint: change('voluntaryTypeDesc') },
      involuntary: { name: change('notVoluntaryChange'), hint: change('notVoluntaryTypeDesc') },
    },
    reason: {
      label: change('changeReasonLabel'),
      title: change('changeReasonTitle'),
      missing: change('tipsMessage.changeReasonTips'),
    },
    remark: {
      label: change('changeRemarkLabel'),
      placeholder: change('changeRemarkPlaceholder'),
      missing: change('tipsMessage.changeRemarkTips'),
    },
    other: change('otherReason'),
  },
  refund: {
    type: {
      label: refund('refundTypeLabel'),
      title: refund('refundTypeTitle'),
      missing: refund('tipsMessage.refundTypeTips'),
      voluntary: { name: refund('voluntaryRefund'), hint: refund('voluntaryTypeDesc') },
      involuntary: { name: refund('notVoluntaryRefund'), hint: refund('notVoluntaryTypeDesc') },
    },
    reason: {
      label: refund('refundReasonLabel'),
      title: refund('refundReasonTitle'),
      missing: refund('tipsMessage.refundReasonTips'),
    },
    remark: {
      label: refund('refundRemarkLabel'),
      placeholder: refund('refundRemarkPlaceholder'),
      missing: refund('tipsMessage.refundRemarkTips'),
    },
    other: refund('otherReason'),
  },
} satisfies Record<string, ReasonTexts>
/**
 * Follows the keys above, at present 'change' and 'refund'; another branch widens it by itself.
 */
export type Wish = keyof typeof wishes
