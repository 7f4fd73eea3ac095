/*
 * Gives the forms for changing a ticket and for giving it back their texts in one shape, so that
 * code can pick `change` or `refund` and read the same fields from either. Each half draws on a
 * locale section of its own.
 */
import type { ReasonTexts } from '@/components/order/reason/reason'
import { lazyTextsOf } from '@/locales'

/** Why a ticket is to be changed or given back, in the words of its form. */

const change = lazyTextsOf('train_apply_change')
const refund = lazyTextsOf('train_apply_refund')

/**
 * `satisfies` holds both entries to `ReasonTexts` and still keeps their exact keys:
 * `wishes.refund` is known to the compiler, and a misspelt entry is not.
 */
export const wishes = {
  change: {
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
