/*
 * Gives travellers what they look up around a trip: the days of their own or a followed person's
 * journeys, articles that suit a booking, the weather and the ticket gate. tripDays supplies the
 * days both for the paged list and for the summary of followed people, which adds up the orders of
 * unfinished trips and counts a recuperation order as one more. The gate is worked out from train
 * number and date, and stays empty for dates later than tomorrow. The handlers store nothing
 * themselves.
 */
import { asks, asksAs, envelope, resultEnvelope, type Area } from '../area.ts'
import { tripDays } from '../rules/trips.ts'
import { tips } from '../state/articles.ts'
import { dice } from '../state/flights.ts'
import { dayFromNow } from '../state/clock.ts'
import { followedOf } from '../state/followers.ts'
import { orderKind } from '../state/orders.ts'
import { findPerson } from '../state/people.ts'
import { forecast, weatherNow } from '../state/weather.ts'

/**
 * Keeps a missing filter undefined. Number(undefined) would be NaN, which tripDays would receive
 * as if a value had been asked for.
 */
const numberOf = (value: unknown): number | undefined => (value === undefined ? undefined : Number(value))

/** Which article suits whom, by the kind of booking. */
const articles: Record<string, string> = {
  [orderKind.flight]: '5003',
  [orderKind.hotel]: '5002',
  [orderKind.train]: '5001',
}

/**
 * sourceType may be a number or a string, since either finds the same key in `articles`. A kind
 * without an article gets an empty travelInfoList.
 */
interface Place {
  sourceType: number | string
  startCity?: string
  endCity?: string
}

/** What travellers see of their trips, and of the places to which they go. */
export const trips: Area = {
  members: {
    '/travel/orderCreate/getUserTripPage': asksAs(
      'userId',
      ['cid', 'travelerId', 'pageIndex', 'pageSize'],
      (query, { platform, user }) => {
        // The last three are optional and so aren't among the required names above.
        const { cid, travelerId, pageIndex, pageSize, finish, typeId, tripYear } = query
        // Others' trips are for those who follow them.
        if (travelerId !== user.userId && !followedOf(platform, user.userId).includes(travelerId))
          return { success: false, message: '您未关注该用户，无法查看其行程' }
        // Only a real `true` asks for finished trips; a missing value or the text 'true' gives the
        // unfinished ones.
        const days = tripDays(platform, {
          cid,
          travelerId,
          isFinished: finish === true,
          typeId: numberOf(typeId),
          year: numberOf(tripYear),
        })
        // Pages count from 0: index 2 with size 10 starts at day 20. `total` counts the days of
        // all pages, and a page past the end is empty.
        const first = Number(pageIndex) * Number(pageSize)
        return {
          success: true,
          result: { rows: days.slice(first, first + Number(pageSize)), total: days.length },
        }
      },
    ),
    '/travel/orderCreate/getLeaderTripSummary': asksAs('userId', ['cid'], ({ cid }, { platform, user }) =>
      resultEnvelope(
        followedOf(platform, user.userId).map((userId) => ({
          userId,
          userName: findPerson(platform, userId)!.userCnName,
          tripCount: tripDays(platform, { cid, travelerId: userId, isFinished: false }).reduce(
            (sum, day) => sum + day.tripOrderList.length + Number(!!day.recuperationOrder),
            0,
          ),
        })),
      ),
    ),
    '/travel/information/getTripArticleList': (places: Place[]) =>
      envelope(
        places.map(({ sourceType, startCity, endCity }) => ({
          sourceType,
          startCity,
          endCity,
          travelInfoList: tips
            .filter(({ id }) => id === articles[sourceType])
            .map(({ id, articleTitle, commentary = 0 }) => ({ id, articleTitle, commentary })),
        })),
      ),

    '/travel/weather/getWeather': asks(['city'], ({ city, station }) => weatherNow(city, station === true)),
    'GET /travel/weather/weatherRestSvr/{id}': (city: string) => forecast(city),

    /** Stations settle it for the next day. */
    '/travel/train/getTrainPlatform': asks(
      ['trainNum', 'takeoffPort', 'trainDate'],
      ({ trainNum, trainDate }) =>
        envelope({
          ticketEntrance:
            trainDate.slice(0, 10) <= dayFromNow(1)
              ? `检票口${1 + (dice(trainNum + trainDate) % 24)}${'AB'[dice(trainNum) % 2]}`
              : '',
        }),
    ),
  },
}
