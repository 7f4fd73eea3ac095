import { fields } from '../notation.ts'

/** Where a flight is by now: expected and actual times, and how punctual it is. */
export const liveFlight = fields('flightStatus etd eta atd ata arrivalEarlyMinute punctualityRate')
