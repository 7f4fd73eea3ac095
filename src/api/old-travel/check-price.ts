import { calls, envelope } from '../calls'

/** Price inquiries of international trips. */
export const checkPriceService = calls('/travel/checkPrice/', {
  saveCheckPrice: envelope(),
  getInquiryDetails: envelope('getCheckPriceByParam'),
  cancelInquiry: envelope('cancelCheckPrice'),
})
