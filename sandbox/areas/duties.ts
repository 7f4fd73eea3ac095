import { asks, envelope, type Area } from '../area.ts'
import { findCompany } from '../state/companies.ts'
import { creditOf, dutiesOf } from '../state/duties.ts'
import { findPerson } from '../state/people.ts'

/** Whoever has left an earlier trip unfinished must settle it before the next one. */
export const duties: Area = {
  members: {
    '/travel/parameter/getCreditStandard': asks(['cid', 'userId'], ({ userId }, { platform }) =>
      creditOf(platform, userId),
    ),
    '/travel/base/findAllByMobilePhones': (phones: unknown[], { platform }) => ({
      data: dutiesOf(platform).tripsToReimburse.flatMap(({ userId, cid }) => {
        const { mobilePhone, userCnName } = findPerson(platform, userId)!
        const isAsked = phones.map(String).includes(mobilePhone)
        const company = findCompany(platform, cid)!.cname
        return isAsked ? { state: 1, mobilePhone, userCnName, cid, company } : []
      }),
    }),
    '/travel/base/filterConsumeUnConfirmUser': ({ userIdList }: { userIdList: unknown[] }, { platform }) => ({
      data: userIdList.filter((id) => dutiesOf(platform).ordersToConfirm.includes(String(id))),
    }),
    /** 1: the person confirms the orders. */
    '/travel/flight/getOverTimeApplyByUserId': asks(['userId', 'cid'], ({ userId }, { platform }) => {
      const due = userId.split(',').filter((id) => dutiesOf(platform).ordersToConfirm.includes(id))
      return envelope(Object.fromEntries(due.map((id) => [id, 1])))
    }),
  },
}
