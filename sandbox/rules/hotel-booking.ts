import type { Member } from '../area.ts'
import { stamp } from '../state/clock.ts'
import { findOffer, nightsOf, type Offer, type Stay } from '../state/hotel-rooms.ts'
import { readParameter } from '../state/parameters.ts'
import { rankOf } from '../state/people.ts'
import { hotelTerm, mayExceedStandard } from '../state/standards.ts'
import { isColleague } from './applications.ts'
import { cityLimit, cityLimits, cityMark, isCovered, isEachJudged, isJudged } from './booking.ts'
import { processOf, type Booking, type Guest, type Room, type Sent } from './hotel-orders.ts'
import { stayOf } from './hotel-search.ts'

/** Long stays and rooms by the hour come under one field. */
const stayIn = (data: Record<string, unknown>): Stay =>
  stayOf({ ...data, hotelRoomType: data.hourlyRoomDetail || Number(data.hotelRoomType) === 1 ? 1 : 0 })

/** What the room costs now, if it still costs what the client says; otherwise why not. */
export function offerFor({ platform }: Member, { hotelOrderData: data = {} }: Sent): Offer | string {
  const offer = findOffer(platform, data.productId, stayIn(data))
  if (!offer) return '该房型已订完'
  return offer.product.totalAmount === Number(data.totalAmount) ? offer : '酒店房价已变动'
}

/** Nobody arrives at an hour that is over. */
export function refusalOfHours({ hotelOrderData: data = {} }: Sent): string {
  const { startTime } = (data.hourlyRoomDetail ?? {}) as { startTime?: string }
  const start = `${String(data.checkinDate).slice(0, 10)} ${startTime}:00`
  return startTime && start <= stamp() ? '入住时段已开始，请重新选择' : ''
}

/** Two who share a room have its number in common. */
function byRoom(guests: Guest[], isShared: boolean): Guest[][] {
  if (!isShared) return guests.map((guest) => [guest])
  return [...new Set(guests.map(({ roomNo }) => roomNo))].map((wanted) =>
    guests.filter(({ roomNo }) => roomNo === wanted),
  )
}

/** What is booked, for whom, and who has to ask; otherwise why not. Whatever the client thinks of that doesn't count. */
export function judge(member: Member, sent: Sent, offer: Offer): Booking | string {
  const { platform, company } = member
  const { hotelOrderData: data = {}, orderCreate = {} } = sent
  const { passengerList: guests = [], applyId, billCostCenters = [], isEmergency } = orderCreate
  const { hotel, product } = offer
  const stay = stayIn(data)
  const late = refusalOfHours(sent)
  if (late) return late

  const days = [stay.checkinDate, stay.checkoutDate]
  const mayStay = ({ userId }: Guest): boolean =>
    isColleague(platform, company.cid, userId) &&
    days.every((day) => isCovered(member, orderCreate, String(userId), day, 'HOTEL'))
  if (!guests.length || !guests.every(mayStay)) return '入住人没有可用的出差申请'
  const limit = cityLimit(member, applyId, hotel.city.name, hotel.city.name)
  if (limit === cityLimits.refused) return '预订城市与申请单不一致'

  const pairs = byRoom(guests, Number(data.isChummage) === 1)
  if (Number(data.isChummage) === 1 && pairs.some(({ length }) => length !== 2)) return '合住房须有两位入住人'

  const place = {
    cityId: hotel.city.code,
    districtId: hotel.district.areaId,
    day: stay.checkinDate,
    isHourRoom: stay.isHourRoom,
  }
  const rankIdOf = ({ userId }: Guest): string => rankOf(platform, String(userId), company.cid)?.id ?? ''
  const personPayAmount = Math.max(0, Number(data.personPayAmount) || 0)
  const nights = nightsOf(stay).length
  const nightly = (product.totalAmount - personPayAmount) / nights
  // Some companies want whoever pays the difference to ask all the same.
  const mustAsk = readParameter(platform, company.cid, 'SELECT_OVER_STANDARD_SELF_PAY') === '1'
  const nightlyToAsk = mustAsk ? product.totalAmount / nights : nightly
  const isSpecial =
    isEachJudged(member, processOf(sent), 'HOTEL_BOOKING_APPROVAL_CONTROL') || Number(isEmergency) === 1
  const why = { cityLimit: limit, isSpecial }
  const payers = billCostCenters.map(({ costCenterId }) => costCenterId)
  const rooms: Room[] = []
  for (const pair of pairs) {
    const standards = pair.map((guest) => hotelTerm(rankIdOf(guest), place))
    // Who has been looked up for a flight brings along what that may cost.
    const isOther = ({ chaibiaoDiscount: told }: Guest, at: number) =>
      told !== undefined && Number(told) !== standards[at]
    if (pair.some(isOther)) return '入住人的差旅标准有误'
    const standard = standards.reduce((sum, one) => sum + one)
    if (nightly > standard && !pair.every((guest) => mayExceedStandard(rankIdOf(guest))))
      return '超出差旅标准，不可预订'
    const isOver = nightlyToAsk > standard
    rooms.push({
      guests: pair,
      standard,
      isOver,
      waits: isJudged(member, { ...why, isOver }, payers),
    })
  }
  return { offer, stay, rooms, personPayAmount, cityMark: cityMark('Hotel', limit) }
}
