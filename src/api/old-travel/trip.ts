import { body, calls, envelope, resultEnvelope, segment } from '../calls'
import type { Id } from '../records/common'
import type {
  FollowedUser,
  ForecastDay,
  TripNotice,
  TripPage,
  TripPlace,
  TripQuery,
  Weather,
} from '../records/trip'

/** The schedule: trips, the weather there, and tips for it. */
export const tripService = calls('/travel/', {
  getUserTripPage: body<TripQuery, TripPage>({}, 'orderCreate/getUserTripPage'),
  getLeaderTripSummary: resultEnvelope<{ userId: Id; cid: Id }, FollowedUser[]>(
    'orderCreate/getLeaderTripSummary',
  ),
  getWeather: body<{ city: string; station: boolean }, Weather>({}, 'weather/getWeather'),
  getWeatherList: body<string, ForecastDay[]>(
    {},
    { path: 'weather/weatherRestSvr', method: 'GET', asks: segment },
  ),
  getTripArticleList: envelope<TripPlace[], TripNotice[]>('information/getTripArticleList'),
})
