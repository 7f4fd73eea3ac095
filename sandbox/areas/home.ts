import { envelope, type Area, type Member } from '../area.ts'
import { tips } from '../state/articles.ts'
import { dutiesOf } from '../state/duties.ts'
import { readParameter } from '../state/parameters.ts'
import { postIn, userRecord } from '../state/people.ts'

interface HomeQuery {
  parametersList?: { paramName: string }[]
}

/** What the home page shows first. Nobody has orders yet: their figures will come with them. */
export const home: Area = {
  members: {
    '/travel/home/getHomeUserInfo'({ parametersList = [] }: HomeQuery, { platform, user, company }: Member) {
      const { rankId, costCenterId } = postIn(user, company.cid)!
      return envelope({
        user: { ...userRecord(platform, user, company.cid), enable: 1 },
        rank: company.ranks.find(({ id }) => id === rankId),
        isCostCenterStop: company.costCenters.some(({ id, isStopped }) => id === costCenterId && !!isStopped),
        managementParametersList: parametersList.map(({ paramName }) => ({
          paramName,
          paramValue: readParameter(platform, company.cid, paramName) ?? null,
        })),
        untraveledOrderMap: { totalSize: 0, untraveledOrderList: null },
        overTimeOrderCount: 0,
        noPushApplyCount: 0,
        totalNoConfirm: 0,
        userPendingPaymentOrders: [],
        overTimeApplyMap: dutiesOf(platform).ordersToConfirm.includes(user.userId)
          ? { [user.userId]: 1 }
          : {},
        notificationMessage: '',
      })
    },
    '/travel/home/getInformationAndBanner': () =>
      envelope({
        banner: { rows: [], total: 0 },
        information: { rows: tips, total: tips.length },
        guide: { rows: [], total: 0 },
        personal: [],
      }),
  },
}
