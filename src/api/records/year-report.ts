type Count = number | string

/** What somebody's travels of a year came to. A figure that the platform lacks is missing, empty or 0. */
export interface YearReport {
  orderTotalCount?: Count
  flightTotalCount?: Count
  trainTotalCount?: Count
  hotelTotalCount?: Count
  /** The hotel of most stays, and that of the longest one with its nights. */
  hotelSameName?: string
  hotelLiveCountMax?: Count
  hotelLiveMaxName?: string
  flightSameAirlineName?: string
  firstTravelDate?: string
  firstTravelCity?: string
  /** "06:00-12:00": when most journeys began. */
  usualTime?: string
  longestTrip?: { typeId: number | string; startCity: string; endCity: string; duration: string }
  applyTravelCount?: Count
  applyTravelCityCount?: Count
  applyTravelCityCountLastYear?: Count
  travelDayCount?: Count
  travelDayCountLastYear?: Count
  travelEndCityMore?: string
  exceedPercent?: Count
  /** With whom the person flew, and spent travel days, most. */
  flightTogetherName?: string
  travelDayMaxTogetherName?: string
  /** Of the whole company. */
  travelUserCount?: Count
  /** Or their names as one text. */
  hotCityNameList?: string[] | string
  hotAirlineNameList?: string[]
  hotHotelNameList?: string[]
}
