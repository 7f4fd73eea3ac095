/*
 * Gathers in one answer what the home page needs about the signed-in person: post and rank,
 * settings, open orders, and what is overdue for confirmation or reimbursement. The figures are
 * computed on each request from the person's own orders and from the platform's list of duties.
 * Nothing is changed here.
 */
import { asks, envelope, page, type Area, type Member } from '../area.ts'
import { unconfirmed } from '../rules/consumed-orders.ts'
import { isUnpaid, isUnlinked, ownOrders } from '../rules/orders.ts'
import { countUnpushed } from '../rules/pushes.ts'
import { tripsToReimburse } from '../rules/reimbursement.ts'
import { unconfirmedWaits } from '../rules/waitlist.ts'
import { checkSelf } from '../server/rights.ts'
import { groupsFor } from '../state/private-activities.ts'
import { guides } from '../state/articles.ts'
import { tipsFor } from '../state/tip-comments.ts'
import { banners } from '../state/banners.ts'
import { stamp } from '../state/clock.ts'
import { dutiesOf } from '../state/duties.ts'
import { readParameter } from '../state/parameters.ts'
import { postIn, userRecord } from '../state/people.ts'

/**
 * The person and the settings that a client asks for. Settings in unasked are added when they have
 * a value.
 */
interface HomeQuery {
  userParams: { userId: string | number }
  parametersList: { paramName: string }[]
}

/** Come along where a company has set them. */
const unasked = ['ENABLE_TRAVEL_REIMBURSEMENT_FEATURE', 'USER_FORBIDDEN']

/** What the home page shows first. */
export const home: Area = {
  members: {
    '/travel/home/getHomeUserInfo'({ userParams, parametersList }: HomeQuery, member: Member) {
      // Comes before any data is read, since the id in the request has to be the member's own.
      checkSelf(member, userParams.userId)
      const { platform, user, company } = member
      // Splits off the first order for display and keeps the rest for counting: with three, the
      // first is shown and the total is 2 + 1. With none, the total is 0 and the order null.
      const [unlinked, ...others] = ownOrders(member).filter(isUnlinked)
      // Relies on the member having a post in the company of the session; without one, this line
      // would throw.
      const { rankId, costCenterId } = postIn(user, company.cid)!
      const duties = dutiesOf(platform)
      // Serves twice below. It lifts totalNoConfirm to 1 when no unconfirmed order is found, and
      // it fills overTimeApplyMap.
      const isOverdue = duties.ordersToConfirm.includes(user.userId)
      // Computed by the reimbursement rules for the message alone. overTimeOrderCount comes from
      // the duties list of the same name, so the two numbers may differ.
      const owed = tripsToReimburse(member).length
      return envelope({
        user: { ...userRecord(platform, user, company.cid), enable: 1 },
        rank: company.ranks.find(({ id }) => id === rankId),
        isCostCenterStop: company.costCenters.some(({ id, isStopped }) => id === costCenterId && !!isStopped),
        managementParametersList: [
          ...parametersList.map(({ paramName }) => paramName),
          ...unasked.filter((paramName) => readParameter(platform, company.cid, paramName)),
        ].map((paramName) => ({
          paramName,
          paramValue: readParameter(platform, company.cid, paramName) ?? null,
        })),
        untraveledOrderMap: {
          totalSize: unlinked ? others.length + 1 : 0,
          untraveledOrderList: unlinked ?? null,
        },
        overTimeOrderCount: duties.tripsToReimburse.filter(
          ({ userId, cid }) => userId === user.userId && cid === company.cid,
        ).length,
        noPushApplyCount: countUnpushed(member),
        totalNoConfirm: unconfirmed(member).length || Number(isOverdue),
        userPendingPaymentOrders: [...ownOrders(member).filter(isUnpaid), ...unconfirmedWaits(member)],
        overTimeApplyMap: isOverdue ? { [user.userId]: 1 } : {},
        notificationMessage: owed ? `您有${owed}个行程待报销，请及时提交。` : '',
      })
    },
    '/travel/home/getSystemNowTime': () => stamp(),
    '/travel/home/getInformationAndBanner': asks(['cid', 'sBannerType'], (_, member: Member) =>
      envelope({
        banner: page(banners),
        information: page(tipsFor(member.platform, member.user.userId)),
        guide: page(guides),
        personal: groupsFor(member),
      }),
    ),
  },
}
