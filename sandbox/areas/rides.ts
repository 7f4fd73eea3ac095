/*
 * Booking a car here only hands out a link, and the ride itself comes into being when that link is
 * opened. The announcement of an application checks it for its first traveller and remembers the
 * scene by user; booking checks again, stores an entry under a random key and returns the address
 * with that key. Opening the address uses the entry up and adds a car order. The other calls read
 * those orders back through ridesOf and mostly shape them with rowOf. Entries and scenes are kept
 * per platform, and both must be written before the step that reads them.
 */
import { randomUUID } from 'node:crypto'
import { asks, asksAs, envelope, File, needs, page, refused, type Area, type Member } from '../area.ts'
import { add } from '../data/add.ts'
import { applicationNumbered, CAR, countOf, objectionNow, objectionToRide, ridesOf } from '../rules/cars.ts'
import { findVisibleApplication } from '../rules/approval.ts'
import { isGoodFor } from '../rules/booking.ts'
import { findVisibleOrder } from '../rules/orders.ts'
import * as shapes from '../shapes/cars.ts'
import { Refusal, status } from '../server/refusal.ts'
import { findApplication, type Application } from '../state/applications.ts'
import { rideKind, suppliersOf } from '../state/cars.ts'
import { stamp } from '../state/clock.ts'
import { orderKind, type Order } from '../state/orders.ts'
import { findPerson } from '../state/people.ts'
import { memory } from '../state/platform.ts'

/** Who may call a car at a supplier's page, and for which application. Each entry is good for one ride. */
interface Entry {
  cid: string
  userId: string
  source: string
  /**
   * Empty when the car was booked without an application number.
   */
  applyId: string
  /**
   * Copied from the last scene announced for this user, or empty if none was; it ends up as the
   * order's orderServiceType.
   */
  scene: string
}
/**
 * Keyed by the random UUID in the link, not by user, so one person can hold several unused entries
 * at once.
 */
const entriesOf = memory(() => new Map<string, Entry>())
/** Which scene somebody has named before the car was booked. */
const scenesOf = memory(() => new Map<string, string>())

/** What a supplier is told of an application. */
interface Announcement {
  /**
   * The ids are unknown because they may come as numbers or as text; they are turned into strings
   * before they are compared or stored.
   */
  id: unknown
  scenarioId: unknown
  travelApplyUsers: { userId: unknown }[]
}

/** One supplier writes times in its own way, and has no page of a ride. */
const TERSE = 'MC'
/**
 * A booking with this source goes through all checks and is then answered with an empty address,
 * and no entry is stored for it.
 */
const LOST = 'YT'

/**
 * Shared by the lists and the detail call, so a change here reaches all of them. Names given on
 * the ride win over its city names, which serve when no start or end was recorded.
 */
const rowOf = (ride: Order) => {
  const { id, orderNum, orderStatus, replaceUserId, userId, passengerName, totalAmount, applyId } = ride
  // The take-off time is stored without seconds, so 09:30 becomes 09:30:00 here. For the terse
  // supplier the space between date and time is then taken out, which joins the two parts
  // directly.
  const requestTime = `${ride.startDate} ${String(ride.takeoffTime)}:00`
  return {
    id,
    orderNum,
    orderStatus,
    requestTime: ride.source === TERSE ? requestTime.replace(' ', '') : requestTime,
    startName: ride.startName ?? ride.dCityName,
    endName: ride.endName ?? ride.aCityName,
    passengerId: replaceUserId,
    passengerName,
    totalFee: totalAmount,
    bookedId: userId,
    orderServiceType: ride.orderServiceType ?? '',
    applyId,
  }
}

/** Whoever hands a trip over looks through the rides of all its travellers. */
const findRide = (member: Member, orderNum: string): Order | undefined => {
  // The number is looked up among the company's rides first, and only then is the ride's id put
  // through the visibility check. An unknown number and a ride the member may not see both give
  // undefined, so callers cannot tell them apart.
  const ride = ridesOf(member.platform, member.company.cid).find((one) => one.orderNum === orderNum)
  return ride && findVisibleOrder(member, ride.id)
}

/**
 * An empty string means no objection, and callers rely on that by testing for truth. Whether the
 * application is good for this user is asked first; its present state matters only after that.
 */
const objectionTo = (member: Member, application: Application, userId: string): string =>
  isGoodFor(member, application, userId) ? objectionNow(application) : '申请单未生效，暂不可用车'

/**
 * Each check ends the call with its own refusal, so an entry is stored only when the supplier, the
 * application and the user have all passed.
 */
function book(sent: Record<string, unknown>, member: Member) {
  const { platform, company, origin } = member
  const source = String(sent.source)
  // The source must belong to one of the company's own suppliers; the page opened later looks its
  // name up in the same list.
  if (!suppliersOf(company.cid).some(({ sourceCode }) => sourceCode === source))
    return refused('暂无资源', '500')
  // The number is optional. Without one the ride is booked with no application and no objection is
  // looked for, but a number that was sent and leads nowhere is refused.
  const application = applicationNumbered(member, sent.travelApplyNum)
  if (sent.travelApplyNum && !application) return refused('申请单不存在', '500')
  const userId = String(sent.userId)
  const objection = application ? objectionTo(member, application, userId) : ''
  if (objection) return refused(objection, '500')
  // This stands after the checks, so a wrong supplier or application is still refused for this
  // source too.
  if (source === LOST) return envelope('', '200')
  const entry = randomUUID()
  entriesOf(platform).set(entry, {
    cid: company.cid,
    userId,
    source,
    applyId: application?.id ?? '',
    scene: scenesOf(platform).get(userId) ?? '',
  })
  return envelope(`${origin}/sandbox/ride?entry=${entry}`, '200')
}

const site = (title: string, text: string) =>
  new File(
    'text/html',
    `<!doctype html><meta name="viewport" content="width=device-width"><title>${title}</title>
<body style="font:16px sans-serif;padding:2em 1em;text-align:center"><h1>${title}</h1><p>${text}</p>`,
  )

/** Cars of outside suppliers: how people get to their pages, and the rides that come back. */
export const rides: Area = {
  everyone: {
    /** Whoever comes here gets a car at once. */
    'GET /sandbox/ride'(_, { platform, query }) {
      // A missing key becomes an empty string, which no entry is stored under, so it fails like a
      // used one.
      const key = query.get('entry') ?? ''
      const entry = entriesOf(platform).get(key)
      if (!entry) throw new Refusal(status.forbidden, 'this entry has been used')
      // The entry goes before the order is added, so reloading the page meets the refusal above
      // instead of ordering a second car.
      entriesOf(platform).delete(key)
      const { cid, userId, source, applyId, scene } = entry
      // Nothing may be found when the car was booked without an application. The order then gets
      // no start or end name and counts as a trip ride, not a business one.
      const application = findApplication(platform, cid, applyId)
      // The stamp is split at its space into date and time. A time of 14:05:32 is cut to 14:05 for
      // the order, and rowOf later shows it as 14:05:00.
      const [startDate, time = ''] = stamp().split(' ')
      add(platform, {
        orders: [
          {
            typeId: orderKind.car,
            cid,
            userId,
            applyId,
            source,
            startDate,
            takeoffTime: time.slice(0, 5),
            startName: application?.startVillage,
            endName: application?.endVillage,
            orderServiceType: scene,
            applyType: application?.applyType === CAR ? rideKind.business : rideKind.trip,
            createDate: stamp(),
          },
        ],
      })
      const name = suppliersOf(cid).find(({ sourceCode }) => sourceCode === source)?.sourceName ?? ''
      return site(name, '已为您派车，请在上车地点等候。')
    },
    'GET /sandbox/ride/trip': (_, { query }) => site('行程明细', `订单 ${Number(query.get('id'))}`),
  },
  members: {
    /** It has judged, whatever it says: its code tells nothing of the application. */
    '/travel/travelApply/judgeEvectionCarApply': (sent: Record<string, unknown>) =>
      envelope(null, 200, objectionToRide(sent)),
    /** Suppliers are told about the application before anybody calls a car for it. */
    '/travel/travelApply/openapi/createApplyNew': needs(
      shapes.announcement,
      (sent: Announcement, member: Member) => {
        const application = findVisibleApplication(member, String(sent.id))
        // Only the first traveller is checked and given the scene, so the list must hold at least
        // one.
        const rider = String(sent.travelApplyUsers[0]!.userId)
        const objection = application ? objectionTo(member, application, rider) : '申请单不存在'
        if (objection) return refused(objection, '500')
        // The scene is stored only after the application has passed. book looks it up by the same
        // user id, and a later announcement for that user replaces it.
        scenesOf(member.platform).set(rider, String(sent.scenarioId))
        return envelope(null, '200')
      },
    ),
    '/travel/car/bookCar': needs(shapes.ride, book),

    '/travel/car/getCarOrderByApplyId': asks(['cid', 'applyId', 'passengerId'], (query, member: Member) =>
      findVisibleApplication(member, query.applyId)
        ? ridesOf(member.platform, member.company.cid)
            .filter((ride) => ride.applyId === query.applyId && ride.replaceUserId === query.passengerId)
            .map(rowOf)
        : [],
    ),
    '/travel/car/getCarUsedTripCountByApplyId': asks(
      ['cid', 'applyId', 'passengerId'],
      (query, member: Member) => {
        const application = findVisibleApplication(member, query.applyId)
        return application ? countOf(member.platform, application, query.passengerId) : 0
      },
    ),
    '/travel/car/carList': asksAs(
      'passengerId',
      ['cid', 'pageNum', 'pageSize', 'startDate', 'endDate'],
      (query, { platform, company }) =>
        page(
          ridesOf(platform, company.cid)
            .filter(
              ({ replaceUserId, startDate }) =>
                replaceUserId === query.passengerId &&
                startDate >= query.startDate &&
                startDate <= query.endDate,
            )
            .sort((one, other) => other.startDate.localeCompare(one.startDate))
            .map(rowOf),
          query,
        ),
    ),
    '/travel/car/orderInfo': asks(['orderNum'], ({ orderNum }, member: Member) => {
      // An unknown number is answered with an empty object here, whereas goSouOrderInfo refuses
      // it.
      const ride = findRide(member, orderNum)
      if (!ride) return {}
      const application = findApplication(member.platform, ride.cid, ride.applyId)
      // The passenger must still exist as a person; the number found serves as both the
      // passenger's and the contact's.
      const { mobilePhone } = findPerson(member.platform, ride.replaceUserId)!
      return envelope({
        ...rowOf(ride),
        createDate: ride.createDate,
        applyType: application?.applyType === CAR ? 1 : 0,
        travelApplyNum: application?.travelApplyNum ?? '',
        passengerMobile: mobilePhone,
        contactName: ride.passengerName,
        contactMobile: mobilePhone,
        driverPhone: ride.source === TERSE ? '' : '13900001234',
        remark: '',
        consumeConfirmFlag:
          (ride.orderCreateDetails as { consumeConfirmFlag?: unknown } | undefined)?.consumeConfirmFlag ??
          null,
      })
    }),
    '/travel/car/goSouOrderInfo': asks(['orderNum'], ({ orderNum }, member: Member) => {
      const ride = findRide(member, orderNum)
      if (!ride) return refused('订单不存在', '500')
      return ride.source === TERSE
        ? null
        : envelope({ url: `${member.origin}/sandbox/ride/trip?id=${ride.id}` }, '200')
    }),
  },
}
