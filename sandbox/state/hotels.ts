/*
 * Makes up the hotels of a city or town by arithmetic instead of storing them: a place in the
 * list, counted from 0, settles brand, zone, stars, supplier and position. Listing a city and
 * looking up one id both end in the same builder, so a hotel found by its id equals the one in the
 * list. Only the number of hotels in a city and what is sold out come from the platform's market.
 * The row and the detail are then shaped from such a hotel, with its position told the way its
 * supplier tells it.
 */
import type { LngLat } from '../maps/world.ts'
import {
  businessZonesOf,
  districtsOf,
  findHotelCity,
  onBaidu,
  pointIn,
  scattered,
  type HotelCity,
  type Zone,
} from './hotel-places.ts'
import { markets } from './market.ts'
import type { Platform } from './platform.ts'

/**
 * Codes follow the order, from 701 to 708. The length also counts in hotelAt, so another brand
 * changes which hotel stands behind an id.
 */
export const brands = [
  '江畔酒店',
  '云栖酒店',
  '远帆商务酒店',
  '明湖大酒店',
  '竹里客栈',
  '岭南宾馆',
  '晴川酒店',
  '银杏公寓酒店',
].map((brandName, at) => ({ brandCode: String(701 + at), brandName }))

const streets = ['人民路', '科苑路', '滨江大道', '学院街', '中山路', '文化巷']
/**
 * Each value is also an index into the six base prices of hotel-rooms, so it must stay between 0
 * and 5.
 */
const stars = [3, 4, 2, 3, 5, 4, 3, 0]
/**
 * The first three belong to each hotel. Each later one depends on the bit of the seed at its
 * index: a seed of 8, binary 1000, adds only '103'.
 */
const allFacilities = ['100', '101', '102', '103', '104', '105', '106', '107']

/** The company's own agreement, one with a whole group, or neither. */
const channels = [
  { vipHotel: 1, sellChannels: '1' },
  { vipHotel: 2, sellChannels: '3' },
  { vipHotel: 1, sellChannels: '1' },
  { vipHotel: 2, sellChannels: '3' },
  { vipHotel: 0, sellChannels: '0' },
]
const OWN_SUPPLIER = 'diz'
/** Some editions don't sell this one. */
const SECOND_SUPPLIER = 'elong'
/** What was booked of this one is dealt with on its own pages. */
export const PARTNER = 'ctrip'

/**
 * Each lookup builds a new object, so compare hotels by `hotelId`. `city`, however, is the shared
 * one of hotel-places.
 */
export interface Hotel {
  hotelId: string
  hotelName: string
  city: HotelCity
  district: Zone
  business: Zone
  brandCode: string
  star: number
  address: string
  phone: string
  /** As the Chinese maps have it. */
  point: LngLat
  facilities: string[]
  vipHotel: number
  sellChannels: string
  source: string
  isPeaceRoom: number
  instantConfirmation: number
  score: string
  isFull: boolean
  /** Its supplier tells no prices yet. */
  isPriceless: boolean
}

/** The same place in the list is always the same hotel. Some have one district of their own: a town. */
function hotelAt(city: HotelCity, at: number, town?: Zone): Hotel {
  // Six digits of the place and three of the number, which findHotel and findOffer rely on. A list
  // longer than 999 would make ids that findHotel doesn't match.
  const hotelId = `${town?.areaId ?? city.code}${String(at + 1).padStart(3, '0')}`
  const brand = brands[at % brands.length]!
  const round = Math.floor(at / brands.length)
  const zones = businessZonesOf(city)
  // Each round through the brands moves on by one zone, so that a brand doesn't stay in the same
  // one. Place 0 gets zone 0, and place 8, the same brand a round later, zone 1.
  const business = zones[((at % brands.length) + round) % zones.length]!
  const street = streets[scattered(hotelId) % streets.length]!
  // After six rounds brand and zone repeat: place 48 has both in common with place 0. From there
  // on the branch also names a street and the round, here 人民路6号, which keeps the names apart.
  const isOneOfMany = round >= zones.length
  const branch = town
    ? town.areaName
    : business.areaName + (isOneOfMany ? `${streets[round % streets.length]!}${round}号` : '')
  const district = town ?? districtsOf(city).find(({ areaId }) => areaId === business.districtId)!
  // The hotel lies near this point, at most 0.01 degrees of longitude and 0.008 of latitude away,
  // by remainders that its id yields.
  const center = pointIn(city, town?.areaName ?? business.areaName)
  const seed = scattered(hotelId)
  return {
    hotelId,
    hotelName: `${brand.brandName}（${branch}店）`,
    city,
    district,
    business,
    brandCode: brand.brandCode,
    star: stars[(at + round) % stars.length]!,
    address: `${city.name}市${district.areaName}${street}${(seed % 300) + 1}号`,
    phone: `400-555-${String(seed).padStart(4, '0')}`,
    point: {
      lng: center.lng + ((seed % 41) - 20) / 2000,
      lat: center.lat + ((scattered(`${hotelId}北`) % 41) - 20) / 2500,
    },
    facilities: allFacilities.filter((_, code) => code < 3 || (seed >> code) % 2),
    ...channels[at % channels.length]!,
    source: at % 17 === 9 ? SECOND_SUPPLIER : OWN_SUPPLIER,
    isPeaceRoom: Number(at % 6 === 2),
    instantConfirmation: Number(at % 3 !== 1),
    score: at % 10 === 7 ? '0%' : `${76 + (seed % 23)}%`,
    isFull: at % 13 === 6,
    isPriceless: at % 23 === 11,
  }
}

const IN_A_TOWN = 6

/**
 * districtsOf mixes towns with ordinary districts, so the id must first prove to be a town's. An
 * ordinary district gives undefined.
 */
const townIn = (city: HotelCity, id: string): Zone | undefined =>
  city.towns.some(({ code }) => code === id)
    ? districtsOf(city).find(({ areaId }) => areaId === id)
    : undefined

const countIn = (platform: Platform, town?: Zone): number =>
  town ? IN_A_TOWN : markets.hotels(platform).perCity

/** Those of the city itself, or of one of its towns. */
export function hotelsIn(platform: Platform, city: HotelCity, townId = ''): Hotel[] {
  // An id that is no town of this city leads to the city's own hotels, not to an empty list.
  const town = townIn(city, townId)
  return Array.from({ length: countIn(platform, town) }, (_, at) => hotelAt(city, at, town))
}

/** An id begins with the city's or the town's code. */
export function findHotel(platform: Platform, hotelId: unknown): Hotel | undefined {
  // Anything but exactly nine digits leaves `place` empty and ends in undefined.
  const [, place = '', number] = /^(\d{6})(\d{3})$/.exec(String(hotelId)) ?? []
  const city = place ? findHotelCity(place) : undefined
  if (!city) return undefined
  const town = townIn(city, place)
  const at = Number(number) - 1
  // Number 000 becomes -1 and is refused, as is a number past the present count: in a town 006 is
  // the last.
  return at >= 0 && at < countIn(platform, town) ? hotelAt(city, at, town) : undefined
}

/**
 * The market's list can name a whole hotel here; hotel-rooms looks up ids of rooms and rates in
 * the same list.
 */
export const isHotelFull = (platform: Platform, { isFull, hotelId }: Hotel): boolean =>
  isFull || markets.hotels(platform).soldOut.includes(hotelId)

/** One supplier knows no positions, and writes 0. */
const toldPoint = ({ source, point }: Hotel): LngLat =>
  source === SECOND_SUPPLIER ? { lng: 0, lat: 0 } : onBaidu(point)

const picture = (hotelId: string, at: number): string => `/travel/hotel/picture?id=${hotelId}&at=${at}`

/** What a list shows. Positions are those of the supplier's map. */
export function hotelRow(
  platform: Platform,
  hotel: Hotel,
  lowestPrice: number | null,
  distance: number | null,
) {
  const { lng, lat } = toldPoint(hotel)
  return {
    hotelId: hotel.hotelId,
    hotelName: hotel.hotelName,
    bigPicture: picture(hotel.hotelId, 0),
    picture: picture(hotel.hotelId, 0),
    address: hotel.address,
    phone: hotel.phone,
    stars: hotel.star,
    vipHotel: hotel.vipHotel,
    sellChannels: hotel.sellChannels,
    productType: 'PREPAY',
    source: hotel.source,
    cityCode: hotel.city.code,
    districtZoneName: hotel.district.areaName,
    businessZoneName: hotel.business.areaName,
    distance,
    lowestPrice,
    isSaleOut: Number(isHotelFull(platform, hotel)),
    commonFacilities: hotel.facilities.join(),
    instantConfirmation: hotel.instantConfirmation,
    isPeaceRoom: hotel.isPeaceRoom,
    tagName: hotel.vipHotel === 1 ? '免押金,企业协议' : '',
    score: hotel.score,
    longitude: lng,
    latitude: lat,
    iconPath: '',
  }
}

const photoKinds = ['外观', '大堂', '客房', '客房', '餐厅', '健身房']

/** What the page of one hotel tells besides its rooms. */
export function hotelDetail(hotel: Hotel) {
  // `lat` and `lon` give the Chinese maps' point, the other pair the supplier's. Where the
  // supplier tells 0, `&&` passes that 0 on, so both pairs stay without a position.
  const { lng, lat } = toldPoint(hotel)
  const images = photoKinds.map((imageTypeName, at) => ({
    imageTypeName,
    smallPicUrl: picture(hotel.hotelId, at),
  }))
  const has = (code: string): boolean => hotel.facilities.includes(code)
  // Drops the false that a missing facility leaves and wraps each remaining name.
  const named = (names: (string | false)[]) => names.flatMap((propName) => (propName ? { propName } : []))
  return {
    hotelId: hotel.hotelId,
    hotelName: hotel.hotelName,
    phone: hotel.phone,
    address: hotel.address,
    cityId: hotel.city.code,
    districtZoneId: hotel.district.areaId,
    districtZoneName: hotel.district.areaName,
    businessZoneName: hotel.business.areaName,
    openTime: `${2005 + (scattered(hotel.hotelName) % 18)}-05-01`,
    star: String(hotel.star),
    vipHotel: hotel.vipHotel,
    source: hotel.source,
    sellChannels: hotel.sellChannels,
    bigPicture: picture(hotel.hotelId, 0),
    picture: picture(hotel.hotelId, 0),
    imagesBanner: images.slice(0, 4).map(({ smallPicUrl }) => smallPicUrl),
    images,
    lat: lat && hotel.point.lat,
    lon: lng && hotel.point.lng,
    baiduLat: lat,
    baiduLon: lng,
    basisServiceSet: '24小时前台、行李寄存、叫醒服务',
    facilitiesV2: {
      amuseFacilities: named([has('103') && '健身房', has('104') && '游泳池']),
      serviceFacilities: named([has('105') && '会议室', has('106') && '中餐厅', has('107') && '商务中心']),
      generalFacilities: named(['免费WIFI', '电梯', has('102') && '停车场']),
    },
    roomCount: 60 + (scattered(hotel.hotelId) % 200),
    hotelFacilityInfo: {
      basicFacilities: '免费WIFI、停车场、电梯',
      facilityDetail: [
        { facilityGroupName: '客房设施', facilityGroupList: '空调、吹风机、电热水壶' },
        { facilityGroupName: '公共区域', facilityGroupList: '大堂休息区、自助洗衣房' },
      ],
    },
    longBrief: `<p>${hotel.hotelName}位于${hotel.business.areaName}，步行可到公交站。</p>`,
    firstCheckInDesc: '入住时间：14:00后',
    lastCheckOutDesc: '退房时间：12:00前',
    parkingInfo: has('102') ? '提供免费停车位，先到先得。' : '酒店不提供停车位。',
    importantNotifyInfo: '入住需出示本人身份证件。',
  }
}
