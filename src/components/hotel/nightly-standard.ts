import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelGuestWithStandard, HotelTerm, LowestGuest, SharedRoom } from '@/api/records/hotel'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import type { Destination } from './dates/seasons'
import { roomTypes } from '@/utils/hotel/room-types'
import { withShares } from './rooms/shared-room'

/** Of a standard that allows any price. What isn't known yet is undefined instead. */
export const NO_LIMIT = Infinity
/** Whether there is an amount to show. */
export const isLimit = (amount?: number): amount is number => amount !== undefined && amount < NO_LIMIT

/** What a night may cost for some people in a place. */
export interface NightlyStandard {
  amount: number
  people: HotelGuestWithStandard[]
  rooms: SharedRoom[]
  /** Whose standard it is. */
  checkiner?: LowestGuest
  /** Above it: 0 may be booked, 1 may not, 2 isn't shown. */
  control?: Id
}

interface Question extends Destination {
  people: readonly HotelGuestWithStandard[]
  /** Those who share, two by two. */
  rooms?: readonly SharedRoom[]
  day: string
  isHourRoom?: boolean
}

/** The strictest standard counts. Whoever shares a room may spend what both may together. */
export async function nightlyStandard(question: Question): Promise<NightlyStandard> {
  const { people, rooms = [], cityId, districtId, day, isHourRoom } = question
  const mates = rooms.flatMap(({ p1, p2 }) => [p1, p2])
  const rankIds = [...new Set([...people, ...mates].flatMap(({ rankId }) => rankId || []))]
  const terms = await read.getNewHotelTerm({
    cid: loginContext().loginOrgId,
    cityId,
    districtId: districtId || '',
    rankIds,
    checkinDate: day,
    hotelRoomType: isHourRoom ? roomTypes.hour : roomTypes.night,
  })
  return judge(terms ?? [], people, rooms)
}

/** 0 sets no limit. */
const amountOf = (term?: HotelTerm): number => Number(term?.term) || NaN

export function judge(
  terms: readonly HotelTerm[],
  people: readonly HotelGuestWithStandard[],
  rooms: readonly SharedRoom[],
): NightlyStandard {
  const termOf = ({ rankId }: { rankId?: Id }) => terms.find((term) => looseEqual(term.rankId, rankId))
  const withStandards = people.map((one) => {
    // What holds elsewhere, or on another day, doesn't hold here.
    const { term: chaibiaoDiscount, isLowestTerm, rankOverStandardControl } = termOf(one) ?? {}
    return { ...one, chaibiaoDiscount, isLowestTerm, rankOverStandardControl }
  })
  const known = withStandards.filter((one) => amountOf(termOf(one)) >= 0)
  const strictest = known.toSorted((a, b) => amountOf(termOf(a)) - amountOf(termOf(b)))[0]
  const shared = rooms.map((room) => {
    const [one, other] = [room.p1, room.p2].map((mate) => amountOf(termOf(mate)) || 0) as [number, number]
    // Paired for another city or day, they bore other parts of it.
    return withShares({ ...room, p1: { ...room.p1, standard: one }, p2: { ...room.p2, standard: other } })
  })
  const taken = shared.filter(({ checked }) => checked !== false)
  const own = strictest && amountOf(termOf(strictest))
  const amount = taken.length
    ? Math.min(...taken.map(({ totalStandard }) => totalStandard || NO_LIMIT))
    : (own ?? NO_LIMIT)
  const whose = strictest ?? people.at(-1)
  return {
    amount,
    people: withStandards,
    rooms: shared,
    checkiner: whose && {
      ...guestOf(whose),
      // Orders write 0 for any price.
      ...(strictest && { term: own, chaibiaodiscount: isLimit(amount) ? amount : 0 }),
    },
    control: strictest?.rankOverStandardControl,
  }
}

/** The traveller whom a stay is looked for. */
export const guestOf = (one: HotelGuestWithStandard): LowestGuest => ({
  userId: one.userId,
  checkinerName: one.userCnName,
  checkinerPhone: one.mobilePhone,
  idNumber: one.idNumber,
  rankId: one.rankId,
  costCenterId: one.costCenterId,
  costCenterName: one.costCenterName,
})
