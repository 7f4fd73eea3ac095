import { asks, envelope, page, type Area, type Member } from '../area.ts'
import { isColleague } from '../rules/applications.ts'
import { entitlementLeft } from '../rules/recuperation.ts'
import { findPerson } from '../state/people.ts'
import { provinces, specifications } from '../state/recuperation.ts'

/** Where, how long and how often people may recover at their company's expense. */
export const recuperation: Area = {
  members: {
    '/travel/cityManager/getProvinceList': asks(['cid'], () => envelope(JSON.stringify({ data: provinces }))),
    '/travel/car/getMemoDetail': asks(['optType'], ({ optType }) =>
      envelope(optType === '7' ? JSON.stringify(specifications) : null),
    ),
    '/travel/healingRecuperation/findHealingRecuperation': asks(
      ['cid', 'userId', 'year'],
      ({ userId, year }, { platform, company }: Member) => {
        if (!isColleague(platform, company.cid, userId)) return page([])
        const left = entitlementLeft(platform, company.cid, userId, year)
        return page([
          {
            userId,
            userName: findPerson(platform, userId)!.userCnName,
            unUseCount: left.count,
            unUseDay: left.days,
            outUnUseCount: left.outCount,
            outUnUseDay: left.outDays,
          },
        ])
      },
    ),
  },
}
