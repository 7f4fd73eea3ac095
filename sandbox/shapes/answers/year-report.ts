import { fields, type Answers } from './notation.ts'

/** One traveller's year in figures. */
export const yearReport: Answers = {
  '/travel/home/getTravelUserReportData': {
    ...fields(`
      orderTotalCount flightTotalCount trainTotalCount hotelTotalCount
      applyTravelCount applyTravelCityCount applyTravelCityCountLastYear travelDayCount travelDayCountLastYear
      firstTravelDate firstTravelCity usualTime travelEndCityMore exceedPercent
      hotelSameName hotelLiveCountMax hotelLiveMaxName flightSameAirlineName
      flightTogetherName travelDayMaxTogetherName
      travelUserCount hotCityNameList hotAirlineNameList hotHotelNameList`),
    longestTrip: fields('typeId startCity endCity duration'),
  },
}
