import type { TrainStop } from '@/api/records/train'

export interface ShownStop extends TrainStop {
  arrives: string
  leaves: string
  /** Where the journey begins or ends. */
  isEnd: boolean
  isOutside: boolean
}

/** "0830" is a time; where a train begins or ends, dashes stand. */
const timeOf = (time = ''): string => time.replace(/^(\d\d)(\d\d)$/, '$1:$2')

/** In the order of the journey. A station that isn't among the stops counts as the train's first, or its last. */
export function toStops(given: readonly TrainStop[], from: string, to: string): ShownStop[] {
  const stops = given.toSorted((a, b) => Number(a.stationNo) - Number(b.stationNo))
  const numberOf = (name: string, otherwise: number): number =>
    Number(stops.find(({ stationName }) => stationName === name)?.stationNo ?? otherwise)
  const ends = [numberOf(from, 1), numberOf(to, stops.length)]
  const [first, last] = [Math.min(...ends), Math.max(...ends)]
  return stops.map((stop) => {
    const at = Number(stop.stationNo)
    return {
      ...stop,
      arrives: timeOf(stop.arriveTime),
      leaves: timeOf(stop.startTime),
      isEnd: at === first || at === last,
      isOutside: at < first || at > last,
    }
  })
}
