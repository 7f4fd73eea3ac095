import { fields, sometimes, type Answers } from './notation.ts'

/** One traveller's year in figures. */
export const yearReport: Answers = {
  '/travel/home/getTravelUserReportData': {
    ...fields(`
      orderTotalCount flightTotalCount trainTotalCount applyTravelCityCountLastYear travelDayCountLastYear
      hotelSameName hotelLiveCountMax flightSameAirlineName flightTogetherName travelDayMaxTogetherName
      travelUserCount hotCityNameList hotAirlineNameList hotHotelNameList exceedPercent`),
    ...sometimes(`
      hotelTotalCount applyTravelCount applyTravelCityCount travelDayCount firstTravelDate firstTravelCity usualTime
      travelEndCityMore hotelLiveMaxName`),
    longestTrip: sometimes(fields('typeId startCity endCity duration')),
  },
}
