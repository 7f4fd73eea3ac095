import { fields, inOrder, sometimes, type Answers } from './notation.ts'
import { liveFlight } from './records/live-flight.ts'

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
      seatInfos: inOrder(fields('cabinRank')),
      seatParams: inOrder(fields('text imageSrc className')),
      seatFunction: inOrder(fields('text className')),
    },
  },
}
