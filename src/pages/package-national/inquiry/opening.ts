import type { TravelApply } from '@/api/records/application'
import { read } from '@/api/read'
import type { Inquiry, InquiryTraveller } from '@/api/records/inquiry'
import { readApplication } from '@/components/application/actions'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { withPassport } from './documents'

/** The application whose prices a page is about: its id stands in the address, and lists hand it over besides. */
export const readInquired = async ({ applyId }: { applyId?: string }): Promise<TravelApply> =>
  pageNav.getParams<TravelApply>('orderInfo') ?? readApplication(applyId ?? '')

export const readInquiry = ({ travelApplyNum = '' }: TravelApply): Promise<Inquiry | null | undefined> =>
  read.getInquiryDetails({ cid: loginContext().loginOrgId, applicationNumber: String(travelApplyNum) })

export const travellersOf = ({ travelApplyUsers = [] }: TravelApply): Promise<InquiryTraveller[]> =>
  Promise.all(travelApplyUsers.map(withPassport))
