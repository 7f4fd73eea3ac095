import { body, calls, envelope, resultEnvelope, segment } from '../calls'
import type { Weather } from '../records/trip'

/** The schedule: trips, the weather there, and tips for it. */
export const tripService = calls('/travel/', {
  getUserTripPage: body({}, 'orderCreate/getUserTripPage'),
  getLeaderTripSummary: resultEnvelope('orderCreate/getLeaderTripSummary'),
  getWeather: body<{ city: string; station: boolean }, Weather>({}, 'weather/getWeather'),
  getWeatherList: body({}, { path: 'weather/weatherRestSvr', method: 'GET', asks: segment }),
  getTripArticleList: envelope('information/getTripArticleList'),
})
