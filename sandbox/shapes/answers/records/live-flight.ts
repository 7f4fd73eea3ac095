import { fields, sometimes } from '../notation.ts'

/** Where a flight is by now: expected and actual times, how punctual it is, and where and how its passengers get in and out. */
export const liveFlight = {
  ...fields('flightStatus etd eta atd ata arrivalEarlyMinute punctualityRate'),
  ...sometimes('ckiCounter deptGate deptLandPos meal destLandPos carousel'),
}
