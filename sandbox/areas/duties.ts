/*
 * Tells what people have left open from earlier trips, and what credit they have. Each route
 * passes the people asked about through isKnownTo, so somebody who is no colleague counts as 0 or
 * is missing from the answer, without an error.
 */
import { asks, envelope, type Area, type Member } from '../area.ts'
import { isColleague } from '../rules/applications.ts'
import { findCompany } from '../state/companies.ts'
import { creditOf, dutiesOf } from '../state/duties.ts'
import { findPerson } from '../state/people.ts'

/** Of people in other companies nothing is told. */
const isKnownTo = ({ platform, company }: Member, userId: unknown): boolean =>
  isColleague(platform, company.cid, userId)

/**
 * The id may arrive as a number, while the list is searched for text, hence the conversion.
 */
const mustConfirm = (member: Member, userId: unknown): boolean =>
  isKnownTo(member, userId) && dutiesOf(member.platform).ordersToConfirm.includes(String(userId))

/** Whoever has left an earlier trip unfinished must settle it before the next one. */
export const duties: Area = {
  members: {
    '/travel/parameter/getCreditStandard': asks(['cid', 'userId'], ({ userId }, member: Member) =>
      isKnownTo(member, userId) ? creditOf(member.platform, userId) : 0,
    ),
    '/travel/base/findAllByMobilePhones': (phones: unknown[], member) =>
      envelope(
        dutiesOf(member.platform).tripsToReimburse.flatMap(({ userId, cid }) => {
          const { mobilePhone, userCnName } = findPerson(member.platform, userId)!
          // People are asked for by phone number, which may be sent as a number or as text.
          // Numbers that match nobody are passed over, and a person with two trips to reimburse
          // gets two rows.
          const isAsked = isKnownTo(member, userId) && phones.map(String).includes(mobilePhone)
          const company = findCompany(member.platform, cid)!.cname
          return isAsked ? { state: 1, mobilePhone, userCnName, cid, company } : []
        }),
      ),
    '/travel/base/filterConsumeUnConfirmUser': ({ userIdList }: { userIdList: unknown[] }, member) =>
      envelope(userIdList.filter((id) => mustConfirm(member, id))),
    '/travel/flight/getConfirmOrderByLimitDay': asks(['userId', 'cid'], ({ userId }, member: Member) =>
      envelope({ total: mustConfirm(member, userId) ? 1 : 0 }),
    ),
    /** 1: the person confirms the orders. */
    '/travel/flight/getOverTimeApplyByUserId': asks(['userId', 'cid'], ({ userId }, member: Member) => {
      // Several ids can come in one text, parted by commas. For 'a,b' with only b having orders to
      // confirm, the answer is {b: 1}.
      const due = userId.split(',').filter((id) => mustConfirm(member, id))
      return envelope(Object.fromEntries(due.map((id) => [id, 1])))
    }),
  },
}
