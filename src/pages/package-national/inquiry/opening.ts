import type { TravelApply } from '@/api/records/application'
import { read } from '@/api/read'
import type { Inquiry, InquiryTraveller } from '@/api/records/inquiry'
import { readApplication } from '@/components/application/actions'
import { loginContext } from '@/session'
import { withPassport } from './documents'

/** The application whose prices a page is about. Its row in a list needn't tell who travels. */
export const readInquired = ({ applyId = '' }: { applyId?: string }): Promise<TravelApply> =>
  readApplication(applyId)

export const readInquiry = ({ travelApplyNum = '' }: TravelApply): Promise<Inquiry | null | undefined> =>
  read.getInquiryDetails({ cid: loginContext().loginOrgId, applicationNumber: String(travelApplyNum) })

export const travellersOf = ({ travelApplyUsers = [] }: TravelApply): Promise<InquiryTraveller[]> =>
  Promise.all(travelApplyUsers.map(withPassport))
