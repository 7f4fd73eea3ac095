import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { HotelGuest } from '@/api/records/standards'
import { existing } from '@/api/refusal'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { lacksCredit } from '@/utils/gates/booking-rules'
import { sumOf } from '@/utils/money'
import { creditControl } from '@/utils/company-settings/who-may-book'
import { readSettings } from '@/utils/settings'

/** Who sleeps in one room, and what it may cost a night: somebody alone, or two who share it. */
export interface Room<Guest> {
  guests: Guest[]
  /** Missing where somebody has none, or none that is known. */
  standard?: number
  isDisabled: boolean
}

/** What a hotel search asks for. */
export interface HotelQuestion {
  applyOrder?: TravelApply
  cityCode?: Id
  districtId?: Id
  keywordDistrictId?: Id
  /** yyyy-MM-dd */
  checkinDate?: string
  /** Whom it is for so far. */
  personList?: { userId: Id }[]
}

export interface RoomPair {
  p1: { userId: Id; name?: string }
  p2: { userId: Id; name?: string }
}

/** The travellers of the application, or of the search, each alone or as they were paired. */
export async function readRooms(question: HotelQuestion, pairs?: RoomPair[]): Promise<Room<HotelGuest>[]> {
  const { applyOrder, cityCode, districtId, keywordDistrictId, checkinDate, personList = [] } = question
  const cid = loginContext().loginOrgId
  const [people, { hasCreditControl }] = await Promise.all([
    read.getTravelApplyUserList({
      cid,
      cityId: cityCode,
      districtId: districtId || keywordDistrictId,
      month: checkinDate,
      ...(applyOrder?.id ? { applyId: applyOrder.id } : { userIds: personList.map(({ userId }) => userId) }),
    }),
    readSettings({ hasCreditControl: creditControl }),
  ])
  return roomsOf(existing(people), pairs, hasCreditControl)
}

/** Pairs can always be chosen; whoever sleeps alone needs credit until the application is in effect. */
export function roomsOf(
  guests: HotelGuest[],
  pairs: RoomPair[] | undefined,
  hasCreditControl: boolean,
): Room<HotelGuest>[] {
  if (!pairs) {
    return guests.map((guest) => ({
      guests: [guest],
      standard: standardOf([guest]),
      isDisabled: lacksCredit(guest, { state: guest.applyState }, { creditControl: hasCreditControl }),
    }))
  }
  const known = ({ userId, name }: RoomPair['p1']): HotelGuest => ({
    userId,
    ...guests.find((guest) => looseEqual(guest.userId, userId)),
    ...(name && { userCnName: name }),
  })
  return pairs.map(({ p1, p2 }) => {
    const both = [known(p1), known(p2)]
    return { guests: both, standard: standardOf(both), isDisabled: false }
  })
}

/** 0 sets no limit. */
function standardOf(guests: HotelGuest[]): number | undefined {
  const standards = guests.map(({ hotelsStandard }) => Number.parseFloat(String(hotelsStandard)))
  return standards.every((standard) => standard > 0) ? sumOf(standards) : undefined
}

/** What every one of these rooms may cost. A room whose standard isn't known must not hide all hotels. */
export function lowestStandard(rooms: Pick<Room<unknown>, 'standard'>[]): number | undefined {
  const known = rooms.flatMap(({ standard }) => standard ?? [])
  return known.length ? Math.min(...known) : undefined
}
