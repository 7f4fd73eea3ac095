import { calls, either, envelope } from '../calls'
import type { Inquiry, InquiryKey } from '../records/inquiry'
import { hasCode } from '../verdicts'

/** Travellers bear the name of their application, or that of their papers. */
const named = (inquiry: Inquiry | null): Inquiry | null =>
  inquiry && {
    ...inquiry,
    checkPriceOrderUserVOList: inquiry.checkPriceOrderUserVOList?.map((traveller) => ({
      ...traveller,
      userCnName: traveller.userCnName ?? traveller.chineseName,
    })),
  }

/** Price inquiries of international trips. */
export const checkPriceService = calls('/travel/checkPrice/', {
  saveCheckPrice: envelope<Inquiry & InquiryKey>({ isDone: hasCode(0, 200) }),
  getInquiryDetails: either<InquiryKey, Inquiry>({
    path: 'getCheckPriceByParam',
    gives: named,
    nothing: null,
  }),
  cancelInquiry: envelope<{ applicationNumber: string; inquiryStatus: '4' }>({
    path: 'cancelCheckPrice',
    isDone: hasCode(200),
  }),
})
