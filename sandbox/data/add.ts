import { Refusal, status } from '../server/refusal.ts'
import { findCompany } from '../state/companies.ts'
import {
  applicationsOf,
  applicationState,
  newApplication,
  newApplicationNumber,
  type Application,
} from '../state/applications.ts'
import { DAY, dayFromNow, stamp } from '../state/clock.ts'
import { dutiesOf } from '../state/duties.ts'
import { follow } from '../state/followers.ts'
import { orderKind, ordersOf, type Order, type OrderKind } from '../state/orders.ts'
import { findPerson, userRecord } from '../state/people.ts'
import { announcementsOf, send, type Announcement, type Message } from '../state/messages.ts'
import { newId, type Platform } from '../state/platform.ts'
import { flightOf, ticketOf } from './flight-ticket.ts'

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
}

/** Answers applications and orders as they stand on the platform, in the order in which they were named. */
export function add(platform: Platform, things: Things): { applications: Application[]; orders: Order[] } {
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
  for (const announcement of things.announcements ?? [])
    announcementsOf(platform).unshift({ ...ordinaryAnnouncement(platform), ...announcement })
  for (const [userId, others] of Object.entries(followed)) follow(platform, userId, others)
  for (const compName of things.departments ?? [])
    findCompany(platform, '1001')!.departments.push({ compId: newId(platform), compName })
  return {
    applications: applications.map((application) => addApplication(platform, application)),
    orders: orders.map((order) => addOrder(platform, order)),
  }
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

/** What a booking of each kind says when a test has nothing special to tell. */
const ordinaryOrders: Record<OrderKind, object> = {
  [orderKind.flight]: {
    orderStatus: '40000',
    airlineName: '晴空航空',
    flightNum: 'QK1821',
    takeoffTime: '08:30',
    landTime: '10:45',
    cabinName: '经济舱',
    discount: 6.5,
    totalAmount: 860,
  },
  [orderKind.hotel]: {
    orderStatus: '5',
    hotelId: '6001',
    hotelName: '江畔酒店（会展中心店）',
    address: '滨江大道128号',
    source: '1',
    hotelRoomType: 0,
    roomName: '标准大床房',
    breakfastDesc: '含双早',
    liveCount: 2,
    totalAmount: 980,
  },
  [orderKind.subsidy]: {
    orderStatus: '1',
    costType: '伙食补助',
    costTypeId: '1',
    totalAmount: 300,
  },
  [orderKind.train]: {
    orderStatus: '1',
    flightNum: 'G107',
    takeoffTime: '08:05',
    landTime: '13:38',
    cabinName: '二等座',
    passengerList: [{ seatNo: '05车厢,12F' }],
    totalAmount: 553,
  },
  [orderKind.car]: {
    orderStatus: '706',
    takeoffTime: '18:20',
    airlineName: '经济型',
    flightNum: '',
    totalAmount: 68,
  },
  [orderKind.recuperation]: {
    orderStatus: '1',
    hotelName: '云岭疗养院',
    liveCount: 5,
    totalAmount: 2600,
  },
}

function addOrder(platform: Platform, special: Partial<Order>): Order {
  const { userId = '2001', typeId = orderKind.flight, startDate = dayFromNow(5) } = special
  const { replaceUserId = userId } = special
  const passengerName = findPerson(platform, replaceUserId)?.userCnName
  if (!passengerName) throw new Refusal(status.badRequest, `nobody is ${replaceUserId}`)
  const id = newId(platform)
  const ordinary = { id, orderNum: `DD${id}`, ...ordinaryOrders[typeId] }
  const order = {
    ...ordinary,
    cid: '1001',
    typeId,
    orderType: 'O',
    aprvStatus: 1,
    croPayType: 0,
    corpPayType: 0,
    userId,
    replaceUserId,
    passengerName,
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
    ...special,
  } as Order
  if (typeId === orderKind.flight) {
    const flight = special.flightNum ? {} : flightOf(platform, order)
    Object.assign(order, flight)
    Object.assign(order, { createDate: filedFor(startDate), ...ticketOf(platform, order) }, special, flight)
  }
  ordersOf(platform).unshift(order)
  return order
}

function addApplication(platform: Platform, special: Partial<Application>): Application {
  const { userId = '2001', cid = '1001', state = applicationState.inEffect, ...content } = special
  const { startDate = dayFromNow(5), endDate = dayFromNow(7) } = special
  const maker = findPerson(platform, userId)
  if (!maker || !findCompany(platform, cid))
    throw new Refusal(status.badRequest, `nobody is ${userId} in ${cid}`)
  const user = userRecord(platform, maker, cid)
  const { userCnName, costCenterId, costCenterName } = user
  const date = filedFor(startDate)
  const ordinary = {
    applyType: 0,
    billType: 1,
    reason: '新系统上线支持',
    startDate,
    endDate,
    totalDate: (Date.parse(endDate.slice(0, 10)) - Date.parse(startDate.slice(0, 10))) / DAY + 1,
    travelTypeId: '3002',
    travelType: '项目实施',
    startCity: '北京',
    endCity: '上海',
    openBookFlight: 0,
    travelApplyUsers: [user],
    travelApplyDetail: [{ costCenterId, costCenterName, percent: 100, userId }],
  }
  const application = newApplication(ordinary, content, {
    id: special.id ?? newId(platform),
    travelApplyNum: newApplicationNumber(platform),
    cid,
    userId,
    user: { userId, userCnName },
    state,
    createDate: date,
    submitDate: date,
  })
  applicationsOf(platform).unshift(application)
  return application
}
