import { calls, envelope } from '../calls'
import type { Inquiry, InquiryKey } from '../records/inquiry'

/** Price inquiries of international trips. */
export const checkPriceService = calls('/travel/checkPrice/', {
  saveCheckPrice: envelope<Inquiry & InquiryKey>(),
  getInquiryDetails: envelope<InquiryKey, Inquiry>('getCheckPriceByParam'),
  cancelInquiry: envelope<{ applicationNumber: string; inquiryStatus: '4' }>('cancelCheckPrice'),
})
