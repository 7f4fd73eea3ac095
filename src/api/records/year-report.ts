type Count = number | string | null

/** What somebody's travels of a year came to. A figure that the platform lacks is missing, empty or 0. */
export interface YearReport {
  orderTotalCount?: Count
  flightTotalCount?: Count
  trainTotalCount?: Count
  hotelTotalCount?: Count
  /** The hotel of most stays, and that of the longest one with its nights. */
  hotelSameName?: string | null
  hotelLiveCountMax?: Count
  hotelLiveMaxName?: string | null
  flightSameAirlineName?: string | null
  firstTravelDate?: string | null
  firstTravelCity?: string | null
  /** "06:00-12:00": when most journeys began. */
  usualTime?: string | null
  longestTrip?: { typeId: number | string; startCity: string; endCity: string; duration: string } | null
  applyTravelCount?: Count
  applyTravelCityCount?: Count
  applyTravelCityCountLastYear?: Count
  travelDayCount?: Count
  travelDayCountLastYear?: Count
  travelEndCityMore?: string | null
  exceedPercent?: Count
  /** With whom the person flew, and spent travel days, most. */
  flightTogetherName?: string | null
  travelDayMaxTogetherName?: string | null
  /** Of the whole company. */
  travelUserCount?: Count
  /** Or their names as one text. */
  hotCityNameList?: string[] | string | null
  hotAirlineNameList?: string[] | null
  hotHotelNameList?: string[] | null
}
