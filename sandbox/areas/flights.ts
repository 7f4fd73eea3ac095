/*
 * Leads from a search to the price and the rules of one seat. The search returns flights; the
 * session id and flight number that clients send back lead through findFlight to its cabins, and a
 * cabin's zcid leads through findQuote to its price and conditions. Both lookups can come up
 * empty, and the handlers then answer with a message or a false status instead of throwing.
 * Nothing is booked here.
 */
import { asks, envelope, needs, type Area, type Member } from '../area.ts'
import { feeTable } from '../rules/flight-fees.ts'
import { standardsOf } from '../rules/flight-standards.ts'
import { ownOrders } from '../rules/orders.ts'
import * as shapes from '../shapes/flights.ts'
import { airports, findFlight, findQuote, searchFlights } from '../state/flights.ts'
import { orderKind } from '../state/orders.ts'

/**
 * Serves two addresses as it is, while flightChangeList calls it and wraps the result in an
 * envelope with code 0.
 */
const search = asks(['fromCity', 'toCity', 'flightDate'], (query, { platform }: Member) =>
  searchFlights(platform, query.fromCity, query.toCity, query.flightDate),
)
/**
 * Three addresses share this and differ in the shape checked before it. A flight that isn't found
 * gives an object with a message where a list of cabins would stand, so clients have to tell the
 * two apart.
 */
const cabins = (query: { flightSessionId: unknown; flightNum: unknown }, { platform }: Member) =>
  findFlight(platform, query.flightSessionId, query.flightNum)?.cabinInfos ?? {
    message: '航班信息已过期，请重新查询',
  }

/** From the search to a price. What was asked for belongs to its session, and so do the prices. */
export const flights: Area = {
  members: {
    '/travel/flight/flightlist': search,
    '/travel/flight/flightlistByIntair': search,
    '/travel/flight/flightChangeList': (query: Record<string, unknown>, member: Member) =>
      envelope(search(query, member), 0),
    /** Which flight somebody has taken last. */
    '/travel/flight/getFlightLabel': (_: unknown, member: Member) => ({
      flightNum: ownOrders(member).find(({ typeId }) => typeId === orderKind.flight)?.flightNum ?? '',
    }),
    /** Cities that have an airport; others aren't known here. */
    '/travel/parameter/getCityInfo': asks(['name'], ({ name }) =>
      airports.flatMap(({ city, cityCode }) => (name.startsWith(city) ? { city, code: cityCode } : [])),
    ),
    /** What a train would cost, where a company compares. */
    '/travel/flight/getTrainComparePrice': asks(['startCity', 'endCity'], () => envelope(553, '200')),
    '/travel/flight/queryFlightStopOver': asks(
      ['flightSessionId', 'flightNum'],
      (query, { platform }: Member) => ({
        stopDesc: findFlight(platform, query.flightSessionId, query.flightNum)?.stops ? '郑州' : '',
      }),
    ),
    '/travel/flight/queryFlightCabinlist': needs(shapes.cabinQuery, cabins),
    '/travel/flight/queryFlightCabinlistByIntair': needs(shapes.cabinQuery, cabins),
    '/travel/flight/getChangeFlightCabinList': needs(shapes.changeCabinQuery, cabins),
    '/travel/flight/queryFlightmanagementByRankIds': asks(['rankId', 'cid'], ({ rankId }) =>
      standardsOf(rankId.split(',')),
    ),
    /** False: it is sold out, or costs something else by now. */
    '/travel/flight/checkPrice': needs(
      shapes.priceCheck,
      asks(['zcid', 'finallyPrice'], (query, { platform }: Member) => ({
        status: findQuote(platform, query.zcid)?.cabin.finallyPrice === Number(query.finallyPrice),
      })),
    ),
    '/travel/flight/getFlightChangeRefundPolicy': needs(
      shapes.policyQuery,
      asks(['zcid'], ({ zcid }, { platform }: Member) => {
        // The seat may have gone since the search, and both fee tables need its price.
        const quote = findQuote(platform, zcid)
        if (!quote) return { returnCode: '9999', message: '航班信息已过期，请重新查询' }
        const { takeoffTime: time } = quote.flight
        // Cuts the digits of the time into a readable form: '209901020830' becomes '2099-01-02
        // 08:30'. It relies on at least twelve digits without separators.
        const takeoff = `${time.slice(0, 4)}-${time.slice(4, 6)}-${time.slice(6, 8)} ${time.slice(8, 10)}:${time.slice(10, 12)}`
        // Gives JSON text, not a table, so the two fee fields have to be parsed by the client.
        // Both kinds start from the same price and take-off.
        const fees = (kind: 'refund' | 'change') =>
          JSON.stringify(feeTable(kind, quote.cabin.finallyPrice, takeoff))
        // Cabin 'R' has no free luggage. The flag and the text below test it separately and have
        // to change together.
        return {
          returnCode: '0000',
          isLuggage: quote.cabin.cabin === 'R' ? 0 : 1,
          signPolicy: '不得签转',
          luggagePolicy: quote.cabin.cabin === 'R' ? '无免费托运行李' : '免费托运行李20公斤',
          refundPolicyFees: fees('refund'),
          changePolicyFees: fees('change'),
          backPolicy: '',
          changePolicy: '',
        }
      }),
    ),
  },
}
