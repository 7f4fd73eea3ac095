import { envelope, type Area, type Member } from '../area.ts'
import { tips } from '../state/articles.ts'
import { readParameter } from '../state/parameters.ts'
import { postIn, userRecord } from '../state/people.ts'

interface HomeQuery {
  parametersList?: { paramName: string }[]
}

/** What the home page shows first. The figures about orders will come with the orders. */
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
