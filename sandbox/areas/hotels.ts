/*
 * Answers hotel requests by reading the hotel state and reshaping its rows for the client, from
 * the places of a city to the rooms of one hotel. City handlers resolve the sent id or name
 * through findHotelCity, and a miss leads to an error, an empty list or a fallback value. Ranks,
 * past orders and favourites are looked up through the Member, so two people can get different
 * answers to the same request. The handlers here write only to the favourites, which are kept by
 * platform and by the cid and userId of the member.
 */
import { asks, asksAs, envelope, File, refused, type Area, type Member } from '../area.ts'
import { searchHotels, stayOf, type HotelSearch } from '../rules/hotel-search.ts'
import { ownOrders } from '../rules/orders.ts'
import { dayFromNow } from '../state/clock.ts'
import { addFavourite, dropFavourite, favouritesFor } from '../state/favourites.ts'
import {
  areaType,
  businessZonesOf,
  citiesNamed,
  districtsOf,
  findHotelCity,
  placesOf,
  type HotelCity,
  type Place,
} from '../state/hotel-places.ts'
import { drawHotel } from '../state/hotel-pictures.ts'
import { canArrive, roomsOf } from '../state/hotel-rooms.ts'
import { brands, findHotel, hotelDetail, hotelsIn } from '../state/hotels.ts'
import { orderKind } from '../state/orders.ts'
import { hotSeasons } from '../state/seasons.ts'
import { hotelTerm, overStandardOf } from '../state/standards.ts'

const isHotelOrder = ({ typeId }: { typeId: number }): boolean => typeId === orderKind.hotel

// ---- places to look near to ----

const brandItems = brands.map(({ brandCode, brandName }) => ({
  areaId: brandCode,
  areaName: brandName,
  areaType: areaType.brand,
}))

/** Nobody has drawn this city's zones yet. */
const WITHOUT_ZONES = '海口'

function zonesOf(city: HotelCity) {
  const all = placesOf(city)
  // Picks the places of the given kinds in the order of placesOf. The returned empty array drops
  // the others, and naming the fields keeps point and type out of the answer.
  const of = (...kinds: Place['kind'][]) =>
    all.flatMap(({ kind, areaId, areaName, areaType, districtId }) =>
      kinds.includes(kind) ? { areaId, areaName, areaType, districtId } : [],
    )
  // Stations and sights are split into titled groups, and a group stays in the answer even when
  // its items are empty. The brands are the same for every city.
  return {
    brand: [{ areaName: '热门品牌', items: brandItems }],
    district: districtsOf(city),
    business: businessZonesOf(city),
    station: [
      { areaName: '机场', items: of('airport') },
      { areaName: '车站', items: of('station') },
    ],
    hospital: of('hospital'),
    scenicSpot: [
      { areaName: '景区', items: of('scenicSpot') },
      { areaName: '场馆', items: of('museum') },
    ],
    subway: of('subway'),
    university: of('university'),
  }
}

/** The kinds of suggestion besides places, which know their own. */
const kindOf = { hotel: '0', brand: '3', district: '4', business: '5' }

/** What somebody may mean who types these letters. */
function suggestions(member: Member, city: HotelCity, words: string) {
  // Each kind carries its id under a different field. A district sends its own id twice, while a
  // business zone sends its id together with that of its district.
  const zones = [
    ...brandItems.map(({ areaId, areaName }) => ({
      name: areaName,
      type: kindOf.brand,
      hotelBrandIds: areaId,
    })),
    ...districtsOf(city).map(({ areaId, areaName }) => ({
      name: areaName,
      type: kindOf.district,
      districtZoneId: areaId,
      districtId: areaId,
    })),
    ...businessZonesOf(city).map(({ areaId, areaName, districtId }) => ({
      name: areaName,
      type: kindOf.business,
      bussinessZoneId: areaId,
      districtId,
    })),
  ]
  const places = placesOf(city).map(({ areaName, type, point }) => ({
    name: areaName,
    type,
    latitude: String(point.lat),
    longitude: String(point.lng),
  }))
  // A percentage becomes a mark out of five with one decimal: '92%' is parsed as 92, and 92 / 20
  // gives '4.6'. A score of '0%' becomes an empty text instead of '0.0'.
  const hotels = hotelsIn(member.platform, city).map(({ hotelId, hotelName, score, address }) => ({
    name: hotelName,
    type: kindOf.hotel,
    hotelId,
    score: score === '0%' ? '' : (parseInt(score) / 20).toFixed(1),
    desc: address,
  }))
  // The order matters because the caller cuts the list at the page size, so hotels are the first
  // to fall off. The defaults stand before the spread so that a hotel keeps its own score and
  // address, while a zone or place gets an empty score and the city name.
  return [...zones, ...places, ...hotels]
    .filter(({ name }) => name.includes(words))
    .map((one) => ({ score: '', desc: `${city.name}市`, ...one }))
}

// ---- standards ----

interface TermQuery extends Record<string, unknown> {
  cityId: string
  /**
   * May be absent, a single text, a comma-separated text or a list of these; terms flattens them
   * all.
   */
  rankIds?: unknown
  /**
   * The amount that the client has held so far; without it no change is reported.
   */
  cityTerm?: unknown
}

/** What each rank may spend on a night there. Whether that is news is told only to who says what it has believed. */
function terms(query: TermQuery, { company }: Member) {
  // ['1,2', '3'] becomes ['1', '2', '3']. A missing value becomes [''], which leaves no rows
  // unless a rank has an empty id.
  const asked = [query.rankIds].flat().flatMap((ids) => String(ids ?? '').split(','))
  // An id that belongs to no known city is passed on as it was sent, so hotelTerm is still asked.
  const cityId = findHotelCity(query.cityId)?.code ?? query.cityId
  // With || an empty check-in date also falls back to today, and the slice cuts a time of day off.
  const place = {
    cityId,
    districtId: query.districtId,
    day: String(query.checkinDate || dayFromNow(0)).slice(0, 10),
    isHourRoom: Number(query.hotelRoomType) === 1,
  }
  // Filtering the company's own ranks drops foreign ids and repeated ones, and the rows follow the
  // company's order, not that of the request.
  const ranks = company.ranks.filter(({ id }) => asked.includes(id))
  const rows = ranks.map(({ id: rankId }) => ({ rankId, term: hotelTerm(rankId, place) }))
  // toSorted leaves rows in order but shares its objects, so the identity test below finds the row
  // again. On a tie the earlier row wins: terms of 400, 300 and 300 give isLowestTerm 0, 1 and 0.
  // Without rows this is undefined.
  const lowest = rows.toSorted((a, b) => a.term - b.term)[0]
  // One flag for all rows, measured against the lowest term: a sent '350' against a lowest of 300
  // gives 1, a sent '300' gives 0.
  const isChange = Number(!!query.cityTerm && !!lowest && Number(query.cityTerm) !== lowest.term)
  return rows.map((row) => ({
    ...row,
    isLowestTerm: Number(row === lowest),
    isChange,
    rankOverStandardControl: overStandardOf(row.rankId),
  }))
}

// ---- the people who look ----

const ownerOf = ({ company, user }: Member) => ({ cid: company.cid, userId: user.userId })

/** The one booked last, those slept in, those marked. */
function labels(member: Member) {
  // Nothing is sorted here, so the order of ownOrders decides which hotel counts as booked last.
  // Dates are compared as text by their first ten characters, and a stay that ends today is
  // already over.
  const ids = ownOrders(member)
    .filter(isHotelOrder)
    .map(({ hotelId, endDate }) => ({ id: String(hotelId), isOver: endDate.slice(0, 10) <= dayFromNow(0) }))
  // The booked hotel is taken whether or not its stay is over. The Set names a hotel once, however
  // often somebody stayed there.
  return {
    bookedHotel: ids.slice(0, 1).map(({ id }) => id),
    collectHotel: favouritesFor(member.platform, ownerOf(member)).map(({ objectId }) => objectId),
    stayedHotel: [...new Set(ids.filter(({ isOver }) => isOver).map(({ id }) => id))],
  }
}

/** Hotels, from the city to the price of a night. */
export const hotels: Area = {
  everyone: {
    'GET /travel/hotel/picture': (_, { query }) =>
      new File('image/png', drawHotel(query.get('id') ?? '', Number(query.get('at')))),
  },
  members: {
    '/travel/hotel/getCityInfoByName': asks(['name'], ({ name }) =>
      citiesNamed(name).map(({ name: city, code }) => ({ city, code })),
    ),
    '/travel/hotel/queryShangQuanList': asks(['cityId', 'cid'], ({ cityId }) => {
      const city = findHotelCity(cityId)
      if (!city) return { code: 500, message: '该城市暂无酒店' }
      return city.name === WITHOUT_ZONES ? refused('该城市暂无商圈信息') : { code: 200, data: zonesOf(city) }
    }),
    '/travel/hotel/queryHotelBandList': asks(['supplierCode'], () => ({
      code: 0,
      data: brands,
      message: '',
    })),
    /** Where the company works: only its larger cities have such places. */
    '/travel/hotel/queryWorkcircle': asks(['cityName', 'cid'], ({ cityName }) => {
      const city = findHotelCity('', cityName)
      // A city that has towns gets an empty list, just like an unknown one. That is also why city!
      // below holds: with no city there is nothing to map.
      const places =
        city && !city.towns.length ? placesOf(city).filter(({ kind }) => kind === 'university') : []
      // The name endings are chosen by position, so such a city must have no more than two
      // universities.
      return places.map(({ point }, at) => ({
        name: `${city!.name}${['研发中心', '客户中心'][at]!}`,
        latitude: String(point.lat),
        longitude: String(point.lng),
      }))
    }),
    '/travel/hotel/searchHotelKeyword': asks(['cityId', 'keyword'], (query, member: Member) => {
      const city = findHotelCity(query.cityId, query.cityName)
      // An empty keyword has to be stopped here, because includes('') is true for every name and
      // would return the whole city.
      const found = city && query.keyword ? suggestions(member, city, query.keyword) : []
      // A missing, zero or non-numeric page size falls back to 20.
      return { data: found.slice(0, Number(query.pageSize) || 20) }
    }),
    '/travel/hotel/getCityHotSeasonDate': asks(['cid', 'cityId'], ({ cityId }) => ({
      code: 0,
      result: hotSeasons(findHotelCity(cityId)?.code ?? ''),
      message: '',
    })),
    '/travel/hotel/getNewHotelTerm': asks(['cityId', 'cid'], (query, member: Member) =>
      envelope(terms(query, member)),
    ),
    '/travel/hotel/getHotelLabel': asksAs('userId', ['cid'], (_, member) => labels(member)),
    '/travel/hotel/searchHotel': (search: HotelSearch, { platform }) => ({
      data: searchHotels(platform, search),
    }),

    '/travel/hotelDetail/getHotelDetail': asks(['hotelId', 'checkinDate'], (query, { platform }: Member) => {
      const hotel = findHotel(platform, query.hotelId)
      if (!hotel) return { message: '酒店信息不存在' }
      const stay = stayOf(query)
      // When canArrive turns the check-in date down, the hotel is still described, only without
      // rooms.
      return {
        ...hotelDetail(hotel),
        rooms: canArrive(stay.checkinDate) ? roomsOf(platform, hotel, stay) : [],
      }
    }),
    /** All of a person's, or the one that was asked for. */
    '/travel/hotelDetail/getHotelCollectList': asksAs('userId', ['cid'], (query, member) =>
      favouritesFor(member.platform, ownerOf(member)).filter(
        ({ objectId, dataSrc }) =>
          (!query.objectId || objectId === String(query.objectId)) &&
          (!query.dataSrc || !dataSrc || dataSrc === query.dataSrc),
      ),
    ),
    '/travel/hotelDetail/collectHotel': asksAs('userId', ['objectId'], (said, member) => {
      addFavourite(member.platform, ownerOf(member), said)
      return true
    }),
    '/travel/hotelDetail/cancelCollectHotel': asks(['id'], ({ id }, member: Member) =>
      dropFavourite(member.platform, ownerOf(member), id),
    ),
  },
}
