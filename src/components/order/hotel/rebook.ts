import { read } from '@/api/read'
import type { HotelGuestWithStandard, LowestGuest } from '@/api/records/hotel'
import type { HotelRoomEntry } from '@/api/records/hotel-booking'
import type { User } from '@/api/records/people'
import { existing } from '@/api/refusal'
import { isSoldHere } from '@/components/hotel/list/supplier'
import { isByHour, roomTypes } from '@/utils/hotel/room-types'
import { pageNav } from '@/platform/navigation'
import type { Route } from '@/platform/routes'
import { loginContext } from '@/session'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { businessRules, objectionToBooking } from '@/utils/gates/booking-rules'
import { refuse } from '@/utils/gates/gate'
import { withLoading } from '@/utils/ModalsManager'
import { isPrivate } from '../paid-by'
import { readTraveller } from '../ticket/another-ticket'
import { findHotelOrder } from './read'
import { hotelStatus, isIn, stayDataOf, type HotelOrder } from './stay'

/** A stay that was booked leads to the next one: in the same hotel, or in the same room. */

interface Days {
  checkinDate: string
  checkoutDate: string
}

const nightFrom = (checkinDate: string): Days => ({ checkinDate, checkoutDate: addDay(checkinDate, 1) })

const daysOf = (order: HotelOrder): Days => {
  const { checkinDate, checkoutDate } = stayDataOf(order)
  return {
    checkinDate: (checkinDate || order.startDate || '').slice(0, 10),
    checkoutDate: (checkoutDate || order.endDate || '').slice(0, 10),
  }
}

/** The night after the stay; of a stay that was cancelled, what is left of it. */
export function nextDays(order: HotelOrder): Days {
  const today = getNowFormatDate()
  const { checkinDate, checkoutDate } = daysOf(order)
  if (!isIn(order, hotelStatus.cancelled)) return nightFrom(checkoutDate > today ? checkoutDate : today)
  if (checkinDate > today) return { checkinDate, checkoutDate }
  return checkinDate < today && checkoutDate > today ? { checkinDate: today, checkoutDate } : nightFrom(today)
}

/** Rows of lists say neither whose stay it is nor by which rank it was judged. */
const findWhole = async (order: HotelOrder): Promise<HotelOrder> =>
  isNullOrUndefined(order.replaceUserId) ? existing(await findHotelOrder(order.id)) : order

/** What the pages of a hotel are opened with; undefined after a word about why nobody may book. */
async function entryFor(
  given: HotelOrder,
  days: Days,
  isExtended: boolean,
  isOnlyShown = false,
): Promise<HotelRoomEntry | undefined> {
  const order = await findWhole(given)
  const { loginOrgId: cid } = loginContext()
  const data = stayDataOf(order)
  if (!isOnlyShown && !isSoldHere({ source: data.source || order.source })) return undefined
  const isOwn = isPrivate(order)
  const isChummage = order.isChummage ?? data.isChummage
  const { replaceUserId: userId = '', replaceRankId = '', aCityId = '', aCityName, sellChannels } = order
  const person: Partial<User> | null = await readTraveller(order)
  // Of two who shared the room, the order may be either one's.
  const guests = data.checkiners ?? []
  const guest = guests.find(({ checkinerName }) => checkinerName === person?.userCnName) ?? guests[0]
  const who = {
    userId,
    personType: person?.personType,
    userCnName: person?.userCnName ?? guest?.checkinerName,
    mobilePhone: guest?.checkinerPhone,
  }
  // The company's rules have no part in what a guest pays, and none where somebody only looks.
  const refused =
    isOwn || isOnlyShown
      ? undefined
      : await objectionToBooking({ kind: 'hotel', people: [who] }, businessRules)
  if (refused) return void refuse(refused)

  const rankId = person?.rankId ?? replaceRankId
  const terms = isOwn
    ? undefined
    : await read.getNewHotelTerm({
        cid,
        cityId: aCityId,
        rankIds: [rankId],
        checkinDate: days.checkinDate,
        hotelRoomType: isByHour(order) ? roomTypes.hour : roomTypes.night,
      })
  const lowestTerm = terms?.[0]?.term

  const traveller: HotelGuestWithStandard = {
    userId,
    // By it the order form knows of whom the platform may have no record.
    personType: person?.personType,
    userCnName: guest?.checkinerName,
    userName: guest?.checkinerName,
    mobilePhone: guest?.checkinerPhone,
    idNumber: guest?.idNumber,
    rankId,
    travelerRankId: rankId,
    compName: person?.compName,
    rankName: person?.rankName,
    sex: person?.sex,
  }
  const checkiner: LowestGuest = {
    userId,
    checkinerName: guest?.checkinerName,
    checkinerPhone: guest?.checkinerPhone,
    idNumber: guest?.idNumber,
    rankId,
    chaibiaodiscount: lowestTerm,
  }
  return {
    hotelObjToDetail: {
      hotelId: data.hotelId ?? order.hotelId ?? '',
      hotelName: data.hotelName ?? order.hotelName ?? '',
      productType: data.productType,
      bigPicture: '',
      address: '',
      sellChannels,
      cityRealId: aCityId,
      source: data.source || order.source,
      bookAgain: isExtended ? 2 : 1,
    },
    hotelFilterParamToDetail: {
      ...days,
      cityId: aCityId,
      cityName: aCityName,
      sellChannels: isNullOrUndefined(sellChannels) ? undefined : String(sellChannels),
      personList: [traveller],
      ...(userId && { checkiner, isHotelBook: true }),
      ...(!isExtended && { isZaiCiYuDing: 'true' }),
    },
    isMatchStandard: false,
    lowestTerm,
    isOnlyQuery: false,
    isEmergencyQuery: false,
    rebookData: {
      ...data,
      totalAmount: data.totalAmount ?? order.totalAmount,
      orderId: order.id,
      isChummage,
      rebookLiveCount: nightsSaid(order),
    },
    isBookAgain: !isOwn,
    ...(!isExtended && { isHourRoom: isByHour(order) }),
  }
}

const nightsSaid = ({ timeDesc, liveCount }: HotelOrder) => /\d+/.exec(timeDesc ?? '')?.[0] ?? liveCount

/** Who has paid for a stay pays for the next one, too. */
const roomsOf = (order: HotelOrder): Route =>
  isPrivate(order)
    ? '/src/pages/package-private/package-personal-hotel/hotel-room/hotel-room'
    : '/src/pages/package-hotel/hotel-room/hotel-room'

/** `isOnlyShown`: the hotel is looked at as it was booked, and no room can be had. */
export async function bookAgain(order: HotelOrder, isOnlyShown = false): Promise<void> {
  const entry = await withLoading(
    entryFor(order, isOnlyShown ? daysOf(order) : nextDays(order), false, isOnlyShown),
  )
  if (!entry) return
  await pageNav.navigateTo({
    url: roomsOf(order),
    params: { ...entry, ...(isOnlyShown && { onlyCheckHotel: true }) },
    needsOpener: true,
  })
}

export async function extendStay(order: HotelOrder): Promise<void> {
  const entry = await withLoading(entryFor(order, nightFrom(daysOf(order).checkoutDate), true))
  if (!entry) return
  await pageNav.navigateTo({
    url: isPrivate(order)
      ? roomsOf(order)
      : '/src/pages/package-hotel/hotel-room-original/hotel-room-original',
    params: { ...entry },
    needsOpener: true,
  })
}
