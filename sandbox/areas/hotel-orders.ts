/*
 * Carries a hotel stay from the last check of its price through booking, lists and refund to the
 * guest's review. Booking first finds the offer, then has the request judged, and writes with
 * bookRooms at the end; the separate check addresses run the first steps without writing. Offer
 * and judgement come back either as an object or as a string with the reason for refusal, which is
 * why typeof decides at each step. Refunds and reviews start from a stored order and first make
 * sure that it belongs to the member.
 */
import {
  asks,
  asksAs,
  checkShape,
  envelope,
  File,
  needs,
  numberedPage,
  refused,
  type Area,
  type Member,
} from '../area.ts'
import { findOrderMischarge } from '../rules/booking.ts'
import { judge, offerFor, refusalOfHours } from '../rules/hotel-booking.ts'
import {
  bookRooms,
  giveBack,
  hotelStatus,
  isUnpaid,
  type HotelOrder,
  type RefundWish,
  type Sent,
} from '../rules/hotel-orders.ts'
import { stayOf } from '../rules/hotel-search.ts'
import { cancelOrder, findOwnOrder, isArchived, ownOrders, paidAs } from '../rules/orders.ts'
import { Refusal, status } from '../server/refusal.ts'
import * as shapes from '../shapes/hotels.ts'
import { dayFromNow, stamp } from '../state/clock.ts'
import { findOffer } from '../state/hotel-rooms.ts'
import { PARTNER } from '../state/hotels.ts'
import { markets } from '../state/market.ts'
import { orderKind, ordersOf, type Order } from '../state/orders.ts'
import { findReview, keepPhoto, photosOf, reviewsOf } from '../state/reviews.ts'

/**
 * The kind of order alone decides, and callers may then use the fields of a hotel order.
 */
const isStay = (order: Order): order is HotelOrder => order.typeId === orderKind.hotel

/**
 * An order of another kind is treated like one that doesn't exist, so a flight's id can't be given
 * back or cancelled as a room.
 */
const findStay = (member: Member, id: unknown): HotelOrder | undefined => {
  const order = findOwnOrder(member, String(id))
  return order && isStay(order) ? order : undefined
}

// ---- booking ----

function submit(sent: Sent, member: Member) {
  // The shapes are checked before any field is used, because the steps below read nested parts of
  // the request.
  shapes.checkBooking(sent)
  checkShape(sent, shapes.accounts)
  const offer = offerFor(member, sent)
  if (typeof offer === 'string') return refused(offer)
  const { refusal } = markets.hotels(member.platform)
  if (refusal) return refused(refusal)
  const booking = judge(member, sent, offer)
  if (typeof booking === 'string') return refused(booking)
  const { orderCreate, orderCreateDetails } = sent
  // The details stand beside orderCreate in the request, but the charging rule wants them in one
  // object.
  const mischarge = findOrderMischarge(member, { ...orderCreate, orderCreateDetails })
  if (mischarge) return refused(mischarge)
  // bookRooms returns a list of orders, and the client gets the id of the first.
  return envelope(bookRooms(member, sent, booking)[0]!.id)
}

/** People take rooms for themselves at their own expense, whatever they cost, and nobody has to agree. */
function submitPrivate(sent: Sent, member: Member) {
  shapes.checkBooking(sent, { isPrivate: true })
  const offer = offerFor(member, sent)
  if (typeof offer === 'string') return refused(offer)
  const { refusal } = markets.hotels(member.platform)
  if (refusal) return refused(refusal)
  // This path doesn't go through judge, so the hours are checked on their own.
  const late = refusalOfHours(sent)
  if (late) return refused(late)
  // Takes the guests out of the order data; they go to bookRooms with the room instead. A missing
  // orderCreate leaves no guests and is refused below.
  const { passengerList: guests = [], ...said } = sent.orderCreate ?? {}
  if (guests.length !== 1 || String(guests[0]!.userId) !== member.user.userId)
    return refused('因私酒店只能为本人预订')
  // Empties application and cost centres whatever was sent, so the stay isn't charged to the
  // company.
  const own = { ...sent, orderCreate: { ...said, applyId: '', billCostCenters: [] } }
  // The judgement is written by hand instead of coming from judge: one room, no standard to
  // exceed, nothing to wait for. The guest pays the whole amount, so for an offer of 600
  // personPayAmount is 600 too.
  const [order] = bookRooms(member, own, {
    offer,
    stay: stayOf(sent.hotelOrderData ?? {}),
    rooms: [{ guests, standard: 0, isOver: false, waits: false }],
    personPayAmount: offer.product.totalAmount,
    isPrivate: true,
  })
  return envelope(order!.id)
}

// ---- lists ----

/** What was given back is found through its booking. */
const staysOf = (member: Member, query: Record<string, unknown>, isPast: boolean): HotelOrder[] =>
  ownOrders(member)
    .filter(paidAs(query))
    .filter(isStay)
    .filter((order) => order.orderType === 'O' && isArchived(order) === isPast)

// ---- giving back ----

interface SentRefund extends RefundWish {
  id: unknown
}

/**
 * Returns the reason for refusal, and an empty text means that the room is given back. Both the
 * single and the batch address rely on this.
 */
function refund({ id, ...wish }: SentRefund, member: Member): string {
  const order = findStay(member, id)
  // Rooms sold by the partner are turned away before giveBack can touch them. A missing order
  // passes this line and gets its own message below.
  if (order?.source === PARTNER) return '请在合作方页面退订'
  return order ? giveBack(member.platform, order, wish) : '订单不存在'
}

// ---- after the stay ----

/** Only who has slept there knows. */
const findStayed = ({ platform, company, user }: Member, orderNum: string): HotelOrder | undefined =>
  ordersOf(platform)
    .filter(isStay)
    .find(
      (order) =>
        order.cid === company.cid &&
        order.orderNum === orderNum &&
        order.replaceUserId === user.userId &&
        order.orderStatus === hotelStatus.confirmed &&
        order.endDate.slice(0, 10) < dayFromNow(0),
    )

/**
 * The score arrives as text and is kept so; sort gives the place of each picture.
 */
interface SentReview {
  orderNum: string
  appraise: string
  score: string
  imagesList?: { imageUrl: string; sort: number }[]
}

function review(sent: SentReview, member: Member) {
  const { orderNum, appraise, score, imagesList = [] } = sent
  const { platform, user } = member
  // The stay is checked first, then whether a review exists, so each order gets at most one from
  // the same person and the content matters last.
  if (!findStayed(member, orderNum)) return { message: '该订单暂不可评价' }
  if (findReview(platform, orderNum, user.userId)) return { message: '该订单已评价' }
  // Written as a negation so that text which is no number is refused too: NaN fails both
  // comparisons. An empty score becomes 0 and is refused, while 4.5 passes.
  if (!appraise.trim() || !(Number(score) >= 1 && Number(score) <= 5))
    return { message: '请填写评价内容和评分' }
  // toSorted makes a new list, so the sent one keeps its order. Just the addresses are stored, and
  // their position replaces the sort number.
  reviewsOf(platform).push({
    orderNum,
    userId: user.userId,
    appraise,
    score,
    createTime: stamp(),
    imagesList: imagesList.toSorted((a, b) => a.sort - b.sort).map(({ imageUrl }) => imageUrl),
  })
  return { message: '' }
}

/** Stays, from the last look at the price to the guest's opinion. */
export const bookedHotels: Area = {
  everyone: {
    'GET /travel/hotelEvaluate/picture': (_, { platform, query }) => {
      // Open without a session, so that plain image tags can load it. A missing id is looked up as
      // empty text.
      const photo = photosOf(platform).get(query.get('id') ?? '')
      if (!photo) throw new Refusal(status.unknownPath, 'there is no such picture')
      return new File(photo.type, photo.content)
    },
  },
  members: {
    '/travel/hotel/hotelOrderCheck'(sent: Sent, member) {
      // The request itself says which kind it is: corpPayType 1, as number or text, selects the
      // private shape, and a missing value the company's.
      shapes.checkBooking(sent, { isPrivate: Number(sent.orderCreate?.corpPayType) === 1 })
      const offer = offerFor(member, sent)
      return typeof offer === 'string' ? refused(offer) : envelope(null)
    },
    '/travel/hotel/createBeforeCheck'(sent: Sent, member) {
      shapes.checkBooking(sent)
      const offer = offerFor(member, sent)
      // A refusal in place of an offer is passed on as the booking, so the one test below covers
      // both steps. Nothing is booked, even when the judgement is favourable.
      const booking = typeof offer === 'string' ? offer : judge(member, sent, offer)
      return typeof booking === 'string' ? refused(booking) : envelope(null)
    },
    '/travel/hotel/submitOrderBatch': submit,
    '/travel/hotel/submitPrivateOrderBatch': submitPrivate,
    /** What a rate that was booked earlier costs now. */
    '/travel/hotel/getHotelProductByProductId': asks(
      [
        'cid',
        'hotelId',
        'roomTypeId',
        'productId',
        'checkinDate',
        'checkoutDate',
        'sellChannels',
        'hotelSrc',
      ],
      (query, { platform }: Member) => findOffer(platform, query.productId, stayOf(query))?.product ?? {},
    ),

    '/travel/orderCreate/hotelorderlist': asksAs('userId', ['cid', 'pageNum', 'pageSize'], (query, member) =>
      numberedPage(staysOf(member, query, false), query),
    ),
    '/travel/hotel/getHistoryHotelOrderList': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize', 'archiveYear'],
      (query, member) =>
        numberedPage(
          staysOf(member, query, true).filter(({ startDate }) => startDate.startsWith(query.archiveYear)),
          query,
        ),
    ),

    /** Whoever doesn't want to pay his or her part gives up the room. */
    '/travel/orderCreate/cancelOrderBillPerson': asks(['id'], ({ id }, member: Member) => {
      const order = findStay(member, id)
      // The order of the conditions matters: cancelOrder acts, so it runs last, once the order is
      // known to be an unpaid stay. Success answers with nothing at all.
      return order && isUnpaid(order) && cancelOrder(member, id) ? undefined : refused('该订单不可取消')
    }),

    '/travel/hotel/refundHotel': needs(shapes.refund, (wish: SentRefund, member: Member) => {
      const refusal = refund(wish, member)
      return refusal ? refused(refusal) : envelope(null)
    }),
    '/travel/hotel/refundHotelBatch': (wishes: SentRefund[], member) => {
      // The body is a bare list, so it is put into an object to be checked, all at once and before
      // the first room is given back.
      checkShape({ wishes }, { wishes: [shapes.refund] })
      // Each wish is handled on its own, and a refusal neither stops the rest nor undoes what came
      // before: with the second of three refused, the codes are 200, 500, 200.
      return wishes.map((wish) => {
        const message = refund(wish, member)
        return { id: wish.id, code: message ? 500 : 200, message }
      })
    },

    '/travel/hotelEvaluate/getEvaluateByOrderNums': (
      { orderNums = [] }: { orderNums?: unknown[] },
      { platform, user },
    ) => ({
      data: orderNums.map((number) => {
        const orderNum = String(number)
        // Clients get 1 or 0 rather than a boolean, and the number back as text even if it was
        // sent as a number.
        return { orderNum, isReview: Number(!!findReview(platform, orderNum, user.userId)) }
      }),
    }),
    '/travel/hotelEvaluate/getEvaluate': asks(['orderNum'], ({ orderNum }, { platform, user }: Member) => ({
      data: findReview(platform, orderNum, user.userId) ?? null,
    })),
    '/travel/hotelEvaluate/uploadPic': asks(['imageData'], ({ imageData }, { platform }: Member) => {
      // No address means that the picture wasn't kept. Otherwise the address is what a client
      // later names in the imagesList of its review.
      const address = keepPhoto(platform, imageData)
      return address ? { data: { message: address } } : refused('图片格式不支持')
    }),
    '/travel/hotelEvaluate/addEvaluate': asks(['orderNum', 'appraise', 'score'], (sent, member: Member) =>
      review(sent as unknown as SentReview, member),
    ),
  },
}
