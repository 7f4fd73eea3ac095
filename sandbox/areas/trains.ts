/*
 * Answers the questions that come up while somebody chooses a train: which ones run, with which
 * seats and stops, and which stations and cities they serve. The data comes from the state
 * modules, and the handlers filter it or reshape it for the client without storing anything. A
 * search takes the trains of one day, narrows them by type and hour of departure, and sorts what
 * is left.
 */
import { asks, asksAs, envelope, type Area, type Member } from '../area.ts'
import { ownOrders } from '../rules/orders.ts'
import { orderKind } from '../state/orders.ts'
import { trainStandards } from '../state/standards.ts'
import { cityOf, findStation } from '../state/stations.ts'
import { seatTypes, stopsOf, trainsBetween, trainTypes, type Train } from '../state/trains.ts'

/** Quarters of the day, by the hour in which a train leaves; any other range is the whole day. */
const isInRange = ({ startTime }: Train, ranges: string[]): boolean =>
  ranges.includes(String(Math.floor(Number(startTime.slice(0, 2)) / 6)))

/**
 * "G,D" becomes ['G', 'D']. Undefined and '' both give an empty list, because the filter drops the
 * empty piece that split leaves, and an empty list means no restriction.
 */
const listed = (text: unknown): string[] =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)

const search = asks(['cid', 'dptCode', 'eptCode', 'dptime'], (query, { platform }: Member) => {
  const [types, ranges] = [listed(query.trainType), listed(query.timeRange)]
  // '-1' stands for the whole day even beside other ranges. Otherwise a train at 14:30 falls into
  // quarter 2, as 14 / 6 rounds down to 2.
  const isWholeDay = !ranges.length || ranges.includes('-1')
  const by = query.sortField === 'lastTime' ? 'lastTime' : 'startTime'
  // Only sortType 1 sorts downwards; a missing or different value sorts upwards.
  const direction = Number(query.sortType) === 1 ? -1 : 1
  const trainList = trainsBetween(platform, query.dptCode, query.eptCode, query.dptime.slice(0, 10))
    .filter(({ trainNo }) => !types.length || types.includes(trainNo.slice(0, 1)))
    .filter((train) => isWholeDay || isInRange(train, ranges))
    .toSorted((a, b) => direction * a[by].localeCompare(b[by]))
  return { trainList }
})

/**
 * Passes on the empty result when no station is found, so that each caller can put its own value
 * in its place, {} or null.
 */
const station = (place: unknown) => {
  const found = findStation(place)
  return (
    found && { code: found.code, cityCode: found.cityCode, stationName: found.name, cityName: found.city }
  )
}

/** From the search to a train with its seats and stops. */
export const trains: Area = {
  members: {
    '/travel/train/getTrainSearch': search,
    '/travel/train/getTrainTypes': () => envelope(trainTypes),
    '/travel/train/getTrainTypeListAll': () => trainTypes,
    '/travel/train/getSeatListAll': () => seatTypes,
    '/travel/train/getSeatListByRank': asks(['id', 'cid'], ({ id }) => trainStandards(id)),
    '/travel/train/getStopStations': asks(['trainNum', 'trainDate'], ({ trainNum }, { platform }: Member) =>
      envelope(stopsOf(platform, trainNum)),
    ),

    '/travel/train/getTrainStationInfoByName': asks(
      ['stationName'],
      ({ stationName }) => station(stationName) ?? {},
    ),
    '/travel/train/getTrainStationByName': asks(['stationName'], ({ stationName }) =>
      envelope(station(stationName) ?? null),
    ),
    '/travel/train/getCityByStationCode': asks(['stationCode'], ({ stationCode }) => {
      const city = cityOf(stationCode)
      return envelope(city ? { cityCode: city.code, cityName: city.name } : null)
    }),

    /** Which train somebody has taken last between these cities. */
    '/travel/train/getTrainLabel': asksAs('userId', ['cid', 'dCityId', 'aCityId'], (query, member) => {
      // Orders are matched by the names of their cities, so the ids have to be turned into names
      // first.
      const [from, to] = [cityOf(query.dCityId)?.name, cityOf(query.aCityId)?.name]
      // Takes the first match, so the label is the latest trip only as long as ownOrders puts the
      // newest orders first. `!!from` keeps an unknown departure city from matching orders that
      // carry no city name.
      const last = ownOrders(member).find(
        ({ typeId, orderType, dCityName, aCityName }) =>
          typeId === orderKind.train && orderType !== 'T' && !!from && dCityName === from && aCityName === to,
      )
      if (!last) return {}
      // An order without station names is labelled with the names of the cities instead.
      const { flightNum: trainNum, departureStationName = from, arrivalStationName = to } = last
      return { trainNum, departureStationName, arrivalStationName }
    }),
  },
}
