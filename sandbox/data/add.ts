/*
 * Fills a platform with records of which the caller names just the fields that matter. `add`
 * spreads the given things over the platform's lists, and `addApplication` and `addOrder` complete
 * a partial record to a whole one: defaults first, what was given on top. Applications go in
 * before orders, so that an order can refer to one by `applyId`. Adders that the seeds bring along
 * run last and find the rest in place.
 */
import { kindOf } from '../kinds/index.ts'
import { Refusal, status } from '../server/refusal.ts'
import { findCompany } from '../state/companies.ts'
import {
  applicationsOf,
  applicationState,
  newApplication,
  newApplicationNumber,
  type Application,
} from '../state/applications.ts'
import { codeOfCity } from '../state/cities.ts'
import { DAY, dayFromNow, stamp } from '../state/clock.ts'
import { dutiesOf } from '../state/duties.ts'
import { follow } from '../state/followers.ts'
import { seeds } from '../seeds/index.ts'
import { orderKind, ordersOf, type Order } from '../state/orders.ts'
import { findPerson, userRecord } from '../state/people.ts'
import { announcementsOf, send, type Announcement, type Message } from '../state/messages.ts'
import { newId, type Platform } from '../state/platform.ts'
import { setTravelType, type GivenType } from '../state/travel-types.ts'
import { wholeTravellers } from '../rules/applications.ts'
import { applicationTypes } from '../rules/bills.ts'

/**
 * What a platform can begin with. A record names what matters about it, in the fields of the protocol; the rest is that of
 * an ordinary trip of 李岚.
 */
export interface Things {
  applications?: Partial<Application>[]
  /** Linked by the `applyId`, which an added application may bring along as its `id`. */
  orders?: Partial<Order>[]
  /** Whose trip, and in which company. */
  tripsToReimburse?: { userId: string; cid: string }[]
  /** Who has used bookings without confirming them. */
  ordersToConfirm?: string[]
  /** To 李岚, now, unless they say otherwise; the newest last. */
  messages?: Partial<Message>[]
  announcements?: Partial<Announcement>[]
  /** Whose trips somebody sees, by the follower's id. */
  followed?: Record<string, string[]>
  /** Of 晨岭科技, by their names. */
  departments?: string[]
  /** Of all companies; one with a number that is taken stands in the other's place. */
  travelTypes?: GivenType[]
}

/** Answers applications and orders as they stand on the platform, in the order in which they were named. */
export function add(platform: Platform, things: Things): { applications: Application[]; orders: Order[] } {
  // Only these five get an empty default; the other kinds are read from `things` where they are
  // used, and the adders of the seeds need to see which ones were left out.
  const {
    applications = [],
    orders = [],
    tripsToReimburse = [],
    ordersToConfirm = [],
    followed = {},
  } = things
  const duties = dutiesOf(platform)
  duties.tripsToReimburse.push(...tripsToReimburse)
  duties.ordersToConfirm.push(...ordersToConfirm)
  for (const message of things.messages ?? [])
    send(platform, { cid: '1001', userId: '2001', triggerEvent: '通知', newsContent: null, ...message })
  // The given fields are spread last and win over the ordinary ones; `unshift` puts the last one
  // named on top.
  for (const announcement of things.announcements ?? [])
    announcementsOf(platform).unshift({ ...ordinaryAnnouncement(platform), ...announcement })
  for (const [userId, others] of Object.entries(followed)) follow(platform, userId, others)
  // The company 1001 has to exist by now, as nothing checks for it here.
  for (const compName of things.departments ?? [])
    findCompany(platform, '1001')!.departments.push({ compId: newId(platform), compName })
  for (const type of things.travelTypes ?? []) setTravelType(platform, type)
  // The fields are evaluated from top to bottom, so the applications are on the platform before
  // the first order is added. `map` keeps the order in which they were named, while the platform's
  // own lists end up with the last one on top.
  const added = {
    applications: applications.map((application) => addApplication(platform, application)),
    orders: orders.map((order) => addOrder(platform, order)),
  }
  for (const { adds = {} } of seeds()) {
    for (const name of Object.keys(adds) as (keyof Things)[]) {
      const adding = adds[name] as ((platform: Platform, given: unknown) => void) | undefined
      // An adder runs only if its kind of thing was given. What it adds isn't part of the answer,
      // which holds applications and orders alone.
      if (things[name]) adding?.(platform, things[name])
    }
  }
  return added
}

const ordinaryAnnouncement = (platform: Platform): Announcement => ({
  id: newId(platform),
  cid: '1001',
  announcementTitle: '公告',
  announcementContent: '',
  announcementType: 2,
  announcementMechanism: 2,
  announcementUrl: '',
  announcementUrlType: 3,
  buttonContent: '查看',
  startTime: stamp(),
})

/** Applications are filed, and flights booked, a week before the trip. */
const filedFor = (startDate: string): string =>
  stamp(Math.min(Date.parse(startDate.slice(0, 10)) - 7 * DAY, Date.now()))

function addOrder(platform: Platform, special: Partial<Order>): Order {
  const { userId = '2001', typeId = orderKind.flight, startDate = dayFromNow(5), cid = '1001' } = special
  // Whoever books travels too, unless a `replaceUserId` says otherwise. With `userId` 2001 and
  // `replaceUserId` 2002 the order belongs to 2001 but bears the name and the cost centre of 2002.
  const { replaceUserId = userId } = special
  const traveller = findPerson(platform, replaceUserId)
  if (!traveller) throw new Refusal(status.badRequest, `nobody is ${replaceUserId}`)
  const id = newId(platform)
  const kind = kindOf({ typeId })
  const { costCenterId, costCenterName } = userRecord(platform, traveller, cid)
  // The order of the spreads decides: the general fields below override those of `kind.ordinary`,
  // and `special` at the end overrides both. A field moved above `kind.ordinary` could be lost to
  // it.
  const order = {
    id,
    orderNum: `DD${id}`,
    ...kind.ordinary,
    cid,
    typeId,
    orderType: 'O',
    aprvStatus: 1,
    croPayType: 0,
    corpPayType: 0,
    userId,
    replaceUserId,
    passengerName: traveller.userCnName,
    applyId: '',
    travelTypeId: '3002',
    travelType: '项目实施',
    reimburseStatus: 0,
    startDate,
    endDate: startDate,
    dCityName: '北京',
    aCityName: '上海',
    realFee: 0,
    servicesFee: 0,
    createDate: filedFor(startDate),
    billCostCenters: [{ costCenterId, costCenterDxmc: costCenterName, percentage: 100 }],
    auditUserList: [],
    ...special,
  } as Order
  // Runs on the merged order, and gets `special` as well to tell given fields from defaults.
  kind.complete?.(platform, order, special)
  // Only its `orderData` says when it arrives.
  delete order.landingTime
  ordersOf(platform).unshift(order)
  return order
}

/** Everybody's own cost centre bears the same. */
const inShares = (travellers: ReturnType<typeof wholeTravellers>) =>
  travellers.map(({ userId, costCenterId, costCenterName }, at) => {
    // Shares are whole numbers that must add up to 100, so the first traveller takes what rounding
    // leaves over: three travellers bear 34, 33 and 33.
    const share = Math.floor(100 / travellers.length)
    const percent = at ? share : 100 - share * (travellers.length - 1)
    return { userId, costCenterId, costCenterName, percent }
  })

function addApplication(platform: Platform, special: Partial<Application>): Application {
  // `userId`, `cid` and `state` are taken out of `content` because they are passed on separately
  // below; the dates stay in it.
  const { userId = '2001', cid = '1001', state = applicationState.inEffect, ...content } = special
  const { startDate = dayFromNow(5), endDate = dayFromNow(7) } = special
  const maker = findPerson(platform, userId)
  const company = findCompany(platform, cid)
  if (!maker || !company) throw new Refusal(status.badRequest, `nobody is ${userId} in ${cid}`)
  const { userCnName } = maker
  // Without travellers the maker travels alone; an empty list that was given stays empty.
  const travelApplyUsers = wholeTravellers(platform, cid, special.travelApplyUsers ?? [{ userId }])
  const [startCity, endCity] = [special.startCity ?? '北京', special.endCity ?? '上海']
  // With the default start in five days this is about two days ago; a trip thirty days ahead
  // counts as filed right now, since the date is never in the future.
  const date = special.createDate ?? filedFor(startDate)
  // A share may name just its cost centre: the name is looked up in the company, and a name of its
  // own wins.
  const travelApplyDetail = (special.travelApplyDetail ?? inShares(travelApplyUsers)).map((share) => ({
    costCenterName: company.costCenters.find(({ id }) => id === share.costCenterId)?.name,
    userId: '',
    ...share,
  }))
  const billTypeID = applicationTypes[Number(special.applyType ?? 0)]
  // `totalDate` counts the first and the last day, so a trip from the 5th to the 7th has 2 + 1 = 3
  // days. The cost centres are copied from the completed shares, which is why those are worked out
  // first.
  const ordinary = {
    applyType: 0,
    billType: 1,
    failId: '',
    userCnName,
    travelerMobilePhone: maker.mobilePhone,
    reason: '新系统上线支持',
    remark: '',
    startDate,
    endDate,
    totalDate: (Date.parse(endDate.slice(0, 10)) - Date.parse(startDate.slice(0, 10))) / DAY + 1,
    travelTypeId: '3002',
    travelType: '项目实施',
    travelTypeSpot: '0',
    reimburseType: '0',
    startCity,
    startCityCode: codeOfCity(startCity),
    startParentCityCode: '',
    startVillage: '',
    endCity,
    endCityCode: codeOfCity(endCity),
    endParentCityCode: '',
    endVillage: '',
    transportation: '',
    traTools: '',
    travelRangeYN: '',
    dispatchType: '',
    dispatchStatus: 0,
    openBookFlight: 0,
    costItemID: '',
    budgetTypeId: '0',
    budgetType: '',
    isCostShare: false,
    billCostCenters: travelApplyDetail.map((share) => ({ ...share, cid, billTypeID })),
  }
  // The completed travellers and shares stand after `content`, or the bare ones that were given
  // would replace them.
  const application = newApplication(
    ordinary,
    { ...content, travelApplyUsers, travelApplyDetail },
    {
      id: special.id ?? newId(platform),
      travelApplyNum: newApplicationNumber(platform, date),
      cid,
      userId,
      user: { userId, userCnName },
      state,
      createDate: date,
      submitDate: date,
    },
  )
  applicationsOf(platform).unshift(application)
  return application
}
