/*
 * Describes the answer to a search for the state of a flight, with its live data, its kinds and
 * the equipment of its seats. Seat details can stand in two places, directly in the result and
 * within each entry of seatInfos, and both places are built from the same two constants.
 */
import { fields, inOrder, sometimes, type Answers } from './notation.ts'
import { liveFlight } from './records/live-flight.ts'

/**
 * Used outright in the result but wrapped in sometimes within seatInfos, so the optional part
 * belongs at the place of use and not here.
 */
const seatParams = inOrder(fields('text imageSrc className'))
/**
 * Like seatParams but without imageSrc, which is why the two aren't one constant.
 */
const seatFunction = inOrder(fields('text className'))

/** How flights of a day are getting on. */
export const flightStatus: Answers = {
  '/travel/flight/getFlightDynamicsInfoBySearch': {
    ...fields('code message'),
    result: {
      ...fields(`
        airlineCode airlineName flightNo planeType std sta deptAirportName destAirportName
        deptFlightDate destFlightDate stTimeDesc stopAirport flightStatus preFlightNo preFlightStatus preFlightStatusDesc
        preDeptCityName preDestCityName preStd preSta seatOrPowerInfos
      `),
      ...sometimes('deptCityName destCityName'),
      flightDynamicsInformation: sometimes(liveFlight),
      flightType: inOrder(fields('label text')),
      // The seats of a flight; of each cabin only some platforms tell them.
      seatInfos: inOrder({
        ...fields('cabinRank'),
        seatParams: sometimes(seatParams),
        seatFunction: sometimes(seatFunction),
      }),
      seatParams,
      seatFunction,
    },
  },
}
