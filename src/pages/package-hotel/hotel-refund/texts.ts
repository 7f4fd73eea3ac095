import type { ReasonTexts } from '@/components/order/reason/reason'
import { lazyTextsOf } from '@/locales'

const text = lazyTextsOf('hotel_refund')

/** Why a stay goes back, in the words of its form. */
export const whyRefund: ReasonTexts = {
  reason: {
    label: text('refundReason'),
    title: text('refundReasonTitle'),
    missing: text('enterRefundReason'),
  },
  remark: {
    label: text('refundDescription'),
    placeholder: text('enterReasonDetail'),
    missing: text('enterRefundDescription'),
  },
  other: text('otherReason'),
}
