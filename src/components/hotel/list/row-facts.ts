import { sysConfigTravel } from '@env/index'
import type { HotelDetail, HotelRow } from '@/api/records/hotel'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { formatDate } from '@/utils/date-format'
import { hasPoint, type HotelPlace } from '../search/place'
import { levels } from './prices'

/** What a list says of a hotel. */

/** Where its card shows: in a search, around another hotel, on a map, or among those that somebody has marked. */
export type CardScreen = 'search' | 'near' | 'map' | 'marked'

/** Out of five; '' where nobody has said anything. Platforms tell per cent, favourites may hold what was shown: "4.6分". */
export function scoreOf(told?: string): string {
  const score = Number.parseFloat(told ?? '')
  const outOfFive = score > 5 ? score / 20 : score
  return score ? `${outOfFive.toFixed(1)}${getLan('hotel_room_detail.hotel_room.score')}` : ''
}

/** Hotels separate what they offer by "、", or else by ",". */
export const partsOf = (list = ''): string[] => list.split(list.includes('、') ? '、' : ',').filter(Boolean)

/** The year, in words. */
export const openedIn = ({ openTime }: HotelDetail): string =>
  openTime ? format(getLan('hotel_room_detail.hotel_room.openTime'), [formatDate(openTime, 'yyyy')]) : ''

/** By whose agreement it is sold: the map has words of its own for it. */
export function channelOf({ vipHotel }: Pick<HotelRow, 'vipHotel'>, screen: CardScreen): string {
  const marks = String(vipHotel ?? '')
  const isOwn = marks.includes('1')
  if (!isOwn && !marks.includes('2')) return ''
  const { hasGroupAgreements, customerName } = sysConfigTravel
  if (screen === 'map') {
    const text = getLan(isOwn ? 'hotel_sellChannel.agreementHotel' : 'hotel_sellChannel.directLinkHotel')
    return hasGroupAgreements ? customerName + text : text
  }
  if (hasGroupAgreements)
    return getLan(isOwn ? 'hotel_sellChannel.singleAgreementHotel' : 'hotel_sellChannel.groupAgreementHotel')
  if (isOwn) return getLan('hotel_sellChannel.agreementHotel')
  return screen === 'near' ? '' : getLan('hotel_list.hotel_type.platformRecommend')
}

export const starsOf = ({ stars }: Pick<HotelRow, 'stars'>): string =>
  levels().find(({ value }) => value && value.split(',').includes(String(stars)))?.text ?? ''

const facilityKeys = [
  'freeWIFI',
  'wideBand',
  'stopSite',
  'gym',
  'swimmingPool',
  'conferenceServices',
  'restaurant',
  'businessCentre',
] as const

/** The platform counts them from "100". */
export const facilities = () =>
  facilityKeys.map((key, at) => ({
    value: String(100 + at),
    text: getLan(`hotel_list.facilityServicesList.${key}`),
  }))

const MOST_TAGS = 3

export function tagsOf(
  { instantConfirmation, commonFacilities, isPeaceRoom }: HotelRow,
  isWithinStandard: boolean,
  screen: CardScreen,
): string[] {
  const tags = [
    screen === 'near' && codeIs(isPeaceRoom, 1) && getLan('hotel_room_detail.hotel_room.peaceRoom'),
    codeIs(instantConfirmation, 1) && getLan('hotel_list.confirmNow'),
    isWithinStandard && getLan('hotel_list.myStanrd.fitStanrdTitle'),
  ].filter((tag) => tag !== false)
  const codes = (commonFacilities ?? '').split(',')
  const known = facilities().flatMap(({ value, text }) => (codes.includes(value) ? text : []))
  return [...tags, ...known.slice(0, MOST_TAGS + 1 - tags.length)]
}

export const areaOf = ({ districtZoneName, businessZoneName }: Partial<HotelRow>): string =>
  [districtZoneName, businessZoneName?.trim()].filter(Boolean).join(' | ')

/** Some platforms measure for a brand, too, or for the whole city: from wherever they like. */
const isSpot = (place?: HotelPlace): place is HotelPlace => hasPoint(place) || !!place?.query.hotelName

/** Where it lies: how far from what was looked for, or in which part of the city. */
export function whereabouts({ distance, businessZoneName = '' }: HotelRow, place?: HotelPlace): string {
  const metres = Math.trunc(Number(distance) || 0)
  if (!metres || !isSpot(place)) return businessZoneName.replace('、', ' ')
  const isFar = metres >= 1000
  const length = isFar ? (metres / 1000).toFixed(1) : String(metres)
  if (place.isHere)
    return format(getLan(isFar ? 'hotel_list.farFromYouKM' : 'hotel_list.farFromYouM'), [length])
  const text = getLan(isFar ? 'hotel_list.farFromPosKM' : 'hotel_list.farFromPosM')
  return format(text, [place.name, length])
}
