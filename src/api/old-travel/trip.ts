import { body, calls, envelope, resultEnvelope, segment } from '../calls'

/** The schedule: trips, the weather there, and tips for it. */
export const tripService = calls('/travel/', {
  getUserTripPage: body({}, 'orderCreate/getUserTripPage'),
  getLeaderTripSummary: resultEnvelope('orderCreate/getLeaderTripSummary'),
  getWeather: body({}, 'weather/getWeather'),
  getWeatherList: body({}, { path: 'weather/weatherRestSvr', method: 'GET', asks: segment }),
  getTripArticleList: envelope('information/getTripArticleList'),
})
