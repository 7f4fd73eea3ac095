/*
 * Describes the answers of a flight search, from the list through the cabins to the price check
 * and the rules for changes and refunds. Shapes nest: a flight holds its cabins and its legs, and
 * the same cabin shape serves the paths that load cabins separately.
 */
import {
  anything,
  envelope,
  fields,
  inOrder,
  perhapsEnvelope,
  sometimes,
  text,
  type Answers,
  type Fields,
} from './notation.ts'

const remark = fields('key value')

/**
 * One part of a flight with stops. Flight number, date and ports are under sometimes here, though
 * the flight around it lists them outright.
 */
const leg = {
  ...fields('airline airlineName takeoffTime landingTime toCityName transferTime'),
  ...sometimes(`
    flightDate flightNum planeType fromCityName takeoffPortName landingPortName fromTerminal toTerminal hasMeal shareFlightNum
    shareAirlineName
  `),
}

/**
 * Stands both inside a flight and as the whole answer of three cabin paths, so a field that one of
 * these leaves out belongs under sometimes.
 */
const cabin: Fields = {
  ...fields(`
    cabin baseCabin cabinGrade|cabinName discount finallyPrice tax seating zcid patFlag source isLuggage signPolicy luggagePolicy
    backPolicy changePolicy
  `),
  ...sometimes('originalPrice isVipCabin awardPricing serviceFee standardPrice initTicketPrice'),
  extra: anything,
  extInfo: remark,
  clazzInfo: fields('cabin seating'),
}

/**
 * Shared by both searches and, in an envelope, by the search for a change. The key with the bar
 * needs its quotes and covers both spellings of the cabin list.
 */
const flight: Fields = {
  ...fields(`
    flightNum airline airlineName airlineCode planeType takeoffTime landingTime takeoffPort landingPort takeoffPortName landingPortName
    fromCity toCity fromCityName toCityName flightDate stops stopDesc shareFlag shareFlightNum vipFlight hasMeal flightSessionId source
    adultAirportPrice adultFuelPrice needInvokeCabinList totalDurationTime
  `),
  ...sometimes('fromTerminal toTerminal shareAirlineName explain'),
  extra: anything,
  /** The first cabin's price is the one the list shows for the flight. */
  'cabinInfo|cabinInfos': inOrder(cabin),
  /** Stands in the cabins, too. */
  clazzInfo: sometimes(fields('cabin seating')),
  flightInfos: inOrder(leg),
}

/**
 * Wrapped in text, so that the pairs of time and fee are described as content of a string and not
 * as nested objects. Refunds and changes use it alike.
 */
const periodFees = text(fields('time fee'))

/** Search for flights, their cabins, and what a cabin costs and allows. */
export const flights: Answers = {
  '/travel/flight/flightlist': inOrder(flight),
  '/travel/flight/flightlistByIntair': inOrder(flight),
  '/travel/flight/flightChangeList': envelope(inOrder(flight)),
  '/travel/flight/getFlightLabel': fields('flightNum'),
  '/travel/parameter/getCityInfo': perhapsEnvelope(inOrder(fields('code city'))),
  '/travel/flight/getTrainComparePrice': envelope('value'),
  '/travel/flight/queryFlightStopOver': fields('stopDesc'),
  '/travel/flight/queryFlightCabinlist': cabin,
  '/travel/flight/queryFlightCabinlistByIntair': cabin,
  '/travel/flight/getChangeFlightCabinList': cabin,
  /** The strictest standard comes last and holds for everybody who flies together. */
  '/travel/flight/queryFlightmanagementByRankIds': inOrder(
    fields('rankId substandardType rankOverStandardControl economyDiscount businessDiscount firstDiscount'),
  ),
  '/travel/flight/checkPrice': fields('status'),
  '/travel/flight/getFlightChangeRefundPolicy': {
    ...fields('returnCode isLuggage signPolicy luggagePolicy backPolicy changePolicy'),
    refundPolicyFees: periodFees,
    changePolicyFees: periodFees,
  },
}
