import { fields, inOrder, sometimes, type Answer, type Answers } from './notation.ts'

const byInitial = (city: Answer) =>
  Object.fromEntries([...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'].map((letter) => [letter, inOrder(city)]))

/** A city, or one of its airports, which has an id of its own. */
const flightCity = {
  ...fields('cityCode|citycode cityName|cityname cityId|cityid isHot provinceName'),
  ...sometimes('reCityCode flightPortCode country isFlightCity gid'),
}
const cityAbroad = {
  ...fields('cityCode|citycode cityName|cityname cityId|cityid isHot'),
  ...sometimes('country'),
}
const hotelCity = {
  ...fields('name code parentName type desc'),
  ...sometimes('parentCode isNationalCity districtZoneId'),
}
// In which city a station lies is asked for by its name.
const station = fields('stationName code is_hot')

/** Places to choose from: for flights, stays and trains. */
export const cities: Answers = {
  '/travel/hotel/queryHotelCityList': { citys: byInitial(hotelCity), hotCitys: inOrder(hotelCity) },
  '/travel/flight/queryFlightCity': { citys: byInitial(flightCity), hotCitys: inOrder(flightCity) },
  '/travel/flight/getNationalCity': {
    ...fields('code message'),
    data: {
      citys: byInitial({ ...cityAbroad, province: 'value' }),
      hotCitys: inOrder({ ...cityAbroad, provinceName: 'value' }),
    },
  },
  '/travel/train/queryTrainStationCity': { stations: byInitial(station), hotStations: inOrder(station) },
}
