/*
 * Turns the trains of an answer into list rows and narrows them by what the person chose. toRows
 * comes first, since the filter and chips rely on its sorted seats and its count of seats left.
 * Filter groups and chips are both built from the rows at hand, and both write to the same
 * choices, a list of values under each group's name. filterRows reads those choices through one
 * test per name, so a new group or chip needs a test of the same name.
 */
import type { Train, TrainLabel, TrainSeat, TrainStation, TrainType } from '@/api/records/train'
import type { Choices, FilterGroup } from '@/components/booking/results/filter'
import { getLan, textsOf } from '@/locales'
import { minuteOfDay } from '@/utils/DateUtil'

/** The trains of a day as the list shows them. */

export interface TrainRow extends Train {
  trainSeatList: TrainSeat[]
  /** Of the cheapest seat; undefined where the train doesn't run. */
  price?: number
  /** Seats that are left, of all kinds. */
  left: number
  /** Whether these are unfolded. */
  isOpen?: boolean
}

/**
 * Counts come as numbers or text: '3' gives 3, while a missing count or a text that is no number
 * gives 0 and so reads as sold out.
 */
const leftOf = ({ count }: TrainSeat): number => Number(count) || 0
export const isSoldOut = (seat: TrainSeat): boolean => leftOf(seat) === 0

/** The cheapest comes first; some that can't be had have no price. */
const priceOf = ({ price }: TrainSeat): number => Number(price) || Number.MAX_VALUE

/** The trains of an answer become the rows: to copy hundreds takes long. */
export const toRows = (trains: readonly Train[]): TrainRow[] =>
  trains.map((train) => {
    // Sorts the answer's own array in place. Seats without a price, or with 0, count as the
    // dearest and go to the end, so the first seat is the cheapest that has a price.
    const trainSeatList = (train.trainSeatList ?? []).sort((a, b) => priceOf(a) - priceOf(b))
    const [cheapest] = trainSeatList
    // The train itself is extended and returned, so whoever still holds the answer sees these
    // changes too.
    return Object.assign(train, {
      trainSeatList,
      price: Number(cheapest?.price) || undefined,
      left: trainSeatList.reduce((sum, seat) => sum + leftOf(seat), 0),
    })
  })

export const sorts = {
  // Date and time are joined as text: '2027010505:59' sorts before '2027010506:00', and a later
  // day comes after both.
  startTime: (row: TrainRow) => row.startDate + row.startTime,
  lastTime: (row: TrainRow) => minuteOfDay(row.lastTime),
}

export const isBookedLast = (train: Train, label: TrainLabel | null | undefined): boolean =>
  !!label?.trainNum &&
  train.trainNo === label.trainNum &&
  train.fromStation.name === label.departureStationName &&
  train.toStation.name === label.arrivalStationName

// ---- the filter ----

/** Chips set some of its choices with one tap. */
export const fastTrains = ['G', 'C', 'D']
/** Slow trains have a number only. */
const noLetter = '其他'
/**
 * The first letter of the number, or the shared name where it starts with a digit: G1 gives G,
 * 1461 gives 其他.
 */
const letterOf = ({ trainNo }: Train): string => /^[A-Z]/i.exec(trainNo)?.[0] ?? noLetter
export const isFast = (train: Train): boolean => fastTrains.includes(letterOf(train))

/** By their number. */
const quarters = ['00:00 - 06:00', '06:00 - 12:00', '12:00 - 18:00', '18:00 - 24:00']
/**
 * parseInt stops at the colon, so '05:59' is 5 and falls into quarter 0, while '18:00' is 18 and
 * falls into quarter 3. The result is text because it is compared with the option values, which
 * are the positions in the list above.
 */
const quarterOf = ({ startTime }: Train): string => String(Math.floor(Number.parseInt(startTime) / 6))

/**
 * A Map keeps one entry per value: the place of the first, the text of the last.
 */
const distinct = (pairs: (readonly [value: string, text: string])[]) =>
  Array.from(new Map(pairs), ([value, text]) => ({ value, text }))
const stationsIn = (stations: TrainStation[]) => distinct(stations.map(({ code, name }) => [code, name]))

const startsIn = (rows: readonly TrainRow[]) => stationsIn(rows.map(({ fromStation }) => fromStation))
const endsIn = (rows: readonly TrainRow[]) => stationsIn(rows.map(({ toStation }) => toStation))

export function filterGroups(rows: readonly TrainRow[], types: readonly TrainType[]): FilterGroup[] {
  const text = textsOf('train_list')
  const seats = rows.flatMap(({ trainSeatList }) => trainSeatList)
  // A letter the platform has no name for is shown as itself.
  const typeNames = new Map(types.map(({ typeCode, typeName }) => [typeCode, typeName]))
  return [
    {
      name: 'time',
      title: text('startTime'),
      options: quarters.map((quarter, at) => ({ value: String(at), text: quarter })),
    },
    {
      name: 'type',
      title: text('trainType'),
      isMultiple: true,
      options: distinct(rows.map(letterOf).map((letter) => [letter, typeNames.get(letter) ?? letter])),
    },
    { name: 'start', title: text('startStation'), isMultiple: true, options: startsIn(rows) },
    { name: 'end', title: text('endStation'), isMultiple: true, options: endsIn(rows) },
    {
      name: 'seat',
      title: text('seatType'),
      isMultiple: true,
      options: distinct(seats.map(({ code, name }) => [code, name])),
    },
  ]
}

/** What one side of the filter asks of a train. `left` is only a chip. */
const tests: Record<string, (row: TrainRow, values: string[]) => boolean> = {
  time: (row, values) => values.includes(quarterOf(row)),
  type: (row, values) => values.includes(letterOf(row)),
  start: (row, values) => values.includes(row.dptcode ?? row.fromStation.code),
  end: (row, values) => values.includes(row.eptcode ?? row.toStation.code),
  // One matching kind of seat is enough, whether or not it is sold out.
  seat: (row, values) => row.trainSeatList.some(({ code }) => values.includes(code)),
  left: (row) => row.left > 0,
}

export function filterRows(rows: readonly TrainRow[], choices: Choices): readonly TrainRow[] {
  // A group with nothing chosen is left out, so clearing a group lets all its trains through
  // again.
  const asked = Object.entries(choices).filter(([, values]) => values.length)
  // A train must pass each group that asks something. A name without a test would throw here.
  return rows.filter((row) => asked.every(([name, values]) => tests[name]!(row, values)))
}

/**
 * One tap's worth of choices: the name is the key in the choices, the values are what the tap adds
 * or removes.
 */
export interface Chip {
  text: string
  name: string
  values: string[]
}

/** Stations are offered where a city has several. */
export function chipsFor(rows: readonly TrainRow[]): Chip[] {
  // A single station gives no chips, as choosing it would change nothing.
  const stations = (name: string, all: { value: string; text: string }[]): Chip[] =>
    all.length > 1 ? all.map(({ value, text }) => ({ text, name, values: [value] })) : []
  return [
    { text: getLan('train_list.highSpeed'), name: 'type', values: fastTrains },
    { text: getLan('train_list.onlyTicket'), name: 'left', values: ['1'] },
    ...stations('start', startsIn(rows)),
    ...stations('end', endsIn(rows)),
  ]
}

/**
 * D is enough by itself, otherwise G and C are needed together. Requiring all three would leave
 * the chip dark for a choice that the filter can make by hand.
 */
const areFastWanted = (types: string[]): boolean =>
  types.includes('D') || (types.includes('G') && types.includes('C'))

export const isChipOn = (choices: Choices = {}, { name, values }: Chip): boolean => {
  const chosen = choices[name] ?? []
  return name === 'type' ? areFastWanted(chosen) : values.every((value) => chosen.includes(value))
}

export function tapChip(choices: Choices = {}, chip: Chip): Choices {
  const { name, values } = chip
  // For types the chip replaces what was chosen: K gives way to G, C and D. For other names the
  // remaining values stay, so tapping a second station gives both, and tapping it again leaves the
  // first.
  const others = name === 'type' ? [] : (choices[name] ?? []).filter((value) => !values.includes(value))
  return { ...choices, [name]: isChipOn(choices, chip) ? others : [...others, ...values] }
}
