import { body, calls, either, segment } from '../calls'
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
  getUserTripPage: body<TripQuery, TripPage>(
    {},
    { path: 'orderCreate/getUserTripPage', nothing: { success: true } },
  ),
  getLeaderTripSummary: either<{ userId: Id; cid: Id }, FollowedUser[]>({
    path: 'orderCreate/getLeaderTripSummary',
    nothing: [],
  }),
  getWeather: body<{ city: string; station: boolean }, Weather>(
    {},
    { path: 'weather/getWeather', nothing: null },
  ),
  getWeatherList: body<string, ForecastDay[]>(
    {},
    { path: 'weather/weatherRestSvr', method: 'GET', asks: segment, nothing: [] },
  ),
  getTripArticleList: either<TripPlace[], TripNotice[]>({
    path: 'information/getTripArticleList',
    nothing: [],
  }),
})
