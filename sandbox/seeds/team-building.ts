/*
 * Adds team activities with the people who signed up for them, and makes up orders from two plain
 * counts. Activities go through `addTeamBuilding` and `signUp`, while orders are pushed straight
 * onto the platform's list, so each has to be complete here. The demo uses both ways.
 */
import { dayFromNow } from '../state/clock.ts'
import { newId } from '../state/platform.ts'
import {
  addTeamBuilding,
  signUp,
  teamBuildingOf,
  teamState,
  type TeamBuilding,
} from '../state/team-building.ts'
import type { Seed } from './seed.ts'

declare module '../data/add.ts' {
  interface Things {
    /** Confirmed activities of 王建业 in 晨岭科技, unless they say otherwise; `signedUp` names people by their ids. */
    teamBuildings?: (Partial<TeamBuilding> & { signedUp?: string[] })[]
    /** How many orders 李岚 has, and how many older ones. */
    teamBuildingOrders?: { now: number; old: number }
  }
}

export const teamBuildings: Seed = {
  adds: {
    teamBuildings: (platform, all) => {
      // `signedUp` is taken out first because it is no field of an activity. People can sign up
      // only once the activity has been added, as `signUp` needs what `addTeamBuilding` returns.
      for (const { signedUp = [], ...one } of all) {
        const activity = addTeamBuilding(platform, one)
        for (const userId of signedUp) signUp(platform, activity, userId)
      }
    },
    teamBuildingOrders: (platform, { now, old }) => {
      const { orders } = teamBuildingOf(platform)
      for (let at = 0; at < now + old; at++) {
        const isOld = at >= now
        // `at` runs on through both groups. With 2 now and 3 old, the orders start in 10 and 17
        // days, then 130, 150 and 170 days ago. They are booked 12 days before the start or `2 +
        // at` days ago, whichever is earlier: 2 and 3 days ago for the first two, 142 for the
        // third. Every third order has no amount.
        const distance = isOld ? -90 - at * 20 : 10 + at * 7
        orders.push({
          id: newId(platform),
          cid: '1001',
          bookedPhone: '13800002001',
          isOld,
          activityTitle: ['湖畔骑行一日', '山谷露营两日', '陶艺工坊'][at % 3]!,
          orderStatus: isOld ? '已完成' : '已确认',
          // All were booked some days ago, at the latest.
          bookedTime: `${dayFromNow(Math.min(distance - 12, -2 - at))} 15:20:00`,
          startDate: dayFromNow(distance),
          ...(at % 3 !== 2 && { totalAmount: 3600 + at * 240 }),
        })
      }
    },
  },
  demo: () => ({
    teamBuildings: [
      { userId: '2001', reason: '新人破冰', state: teamState.draft },
      { reason: '部门秋游', startDate: dayFromNow(-20), endDate: dayFromNow(-19), state: teamState.isFull },
      { reason: '湖畔骑行', remark: '骑行装备统一租赁，午餐自理。', signedUp: ['2003'] },
      {
        userId: '2001',
        reason: '项目组徒步',
        remark: '难度适中，可带一名家属。',
        signedUp: ['2101', '2102', '2103'],
      },
    ],
    teamBuildingOrders: { now: 2, old: 3 },
  }),
}
