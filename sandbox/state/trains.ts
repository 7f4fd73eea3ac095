import { HOUR, dayAfter, stamp } from './clock.ts'
import { dice } from './flights.ts'
import { ordersOf, orderKind, type Order } from './orders.ts'
import { markets } from './market.ts'
import type { Platform } from './platform.ts'
import { cityOf, kilometres, railwayCities, type RailwayCity, type Station } from './stations.ts'

/** Kinds of train by the letter of their numbers; the cost is that of a kilometre in the cheapest seat. */
const kinds = {
  G: { typeName: '高铁', speed: 250, cost: 0.42, isFast: true },
  D: { typeName: '动车', speed: 180, cost: 0.31, isFast: true },
  C: { typeName: '城际', speed: 200, cost: 0.36, isFast: true },
  Z: { typeName: '直达', speed: 115, cost: 0.13, isFast: false },
  T: { typeName: '特快', speed: 100, cost: 0.13, isFast: false },
  K: { typeName: '快速', speed: 85, cost: 0.12, isFast: false },
}
type Kind = keyof typeof kinds

export const trainTypes = Object.entries(kinds).map(([typeCode, { typeName }]) => ({ typeCode, typeName }))

/** `share` is the price compared with the cheapest seat's, `few` how many seats there are of a rare kind. */
const fastSeats = [
  { code: 'O', name: '二等座', share: 1, most: 160 },
  { code: 'M', name: '一等座', share: 1.6, most: 40 },
  { code: '9', name: '商务座', share: 3.15, most: 9 },
]
const slowSeats = [
  { code: '1', name: '硬座', share: 1, most: 160 },
  { code: '3', name: '硬卧', share: 1.8, most: 60 },
  { code: '4', name: '软卧', share: 2.8, most: 16 },
]
export const seatTypes = [...fastSeats, ...slowSeats].map(({ code, name }) => ({
  seatCode: code,
  seatName: name,
}))

export interface Seat {
  code: string
  name: string
  price: number
  count: number
  /** Whether one can wait for it: 0 no, 1 yes, 2 too many do already. */
  isCanHb: 0 | 1 | 2
  source: string
  seatClass: string
  serviceFee: number
  /** The same under the names by which orders know it. */
  Code: string
  Name: string
  Price: number
}

export interface Train {
  trainNo: string
  /** "yyyyMMdd", and "HH:mm". */
  startDate: string
  arriveDate: string
  startTime: string
  arriveTime: string
  lastTime: string
  lastTimeText: string
  fromStation: Pick<Station, 'name' | 'code'>
  toStation: Pick<Station, 'name' | 'code'>
  dptcode: string
  eptcode: string
  trainSeatList: Seat[]
  isCanHb: 0 | 1
  /** "1": sold only to whoever has proved the railway account. */
  verifyMode: string
  secretStr: string
}

/** `soldOut` holds whole trains ("G101"), or only one of their kinds of seat ("G101/O"). */
export const railwayOf = markets.trains

const DAY = 24 * 60
const FIRST = 6 * 60 + 5
const LAST = 22 * 60 + 40

const routes = railwayCities.flatMap((from) =>
  railwayCities.flatMap((to) => (from === to ? [] : [{ from, to }])),
)
type Route = (typeof routes)[number]

/** Each route has a block of numbers, which it uses once for each letter. */
const BLOCK = 41
const mostly: Kind[] = ['G', 'G', 'D', 'G', 'K', 'G', 'G', 'Z', 'D', 'G']
const kindAt = (at: number): Kind => {
  const slot = at % BLOCK
  const first = mostly[slot % mostly.length]!
  const others = (Object.keys(kinds) as Kind[]).filter((kind) => kind !== first)
  return [first, ...others][Math.floor(at / BLOCK)]!
}

const pad = (value: number): string => String(value).padStart(2, '0')
const clock = (minutes: number): string => `${pad(Math.floor((minutes % DAY) / 60))}:${pad(minutes % 60)}`
const compact = (date: string): string => date.replaceAll('-', '')

const minutesFor = (km: number, kind: Kind): number => Math.round((km / kinds[kind].speed) * 60) + 6

/** Slow trains stop where the city's own name stands. */
function stationFor({ stations }: RailwayCity, kind: Kind, at: number): Station {
  const [main, ...others] = stations
  return kinds[kind].isFast && others.length ? others[at % others.length]! : main!
}

/** A train's run on one route, without a day; minutes are counted from midnight. */
function runOf({ from, to }: Route, at: number, perDay: number) {
  const kind = kindAt(at)
  const start = FIRST + Math.floor(((LAST - FIRST) * at) / perDay)
  const number =
    routes.findIndex((route) => route.from === from && route.to === to) * BLOCK + (at % BLOCK) + 1
  return {
    trainNo: `${kind}${number}`,
    kind,
    at,
    start,
    length: minutesFor(kilometres(from, to), kind),
    from: stationFor(from, kind, at),
    to: stationFor(to, kind, at),
  }
}
type Run = ReturnType<typeof runOf>

/** From the moment in which somebody asks for a seat until it is given back. */
const holding = ['0', '1', '2', '4', '6', '13', '20']

export const holdsSeat = ({ typeId, orderType, orderStatus }: Order): boolean =>
  typeId === orderKind.train && orderType !== 'T' && holding.includes(orderStatus)

/** Seats that the platform's own people have taken on a day, by train and kind of seat. */
function takenOn(platform: Platform, date: string): Map<string, number> {
  const taken = new Map<string, number>()
  for (const order of ordersOf(platform)) {
    if (!holdsSeat(order) || order.startDate.slice(0, 10) !== date) continue
    const key = `${String(order.flightNum)}/${String(order.seatCode)}`
    taken.set(key, (taken.get(key) ?? 0) + 1)
  }
  return taken
}

/** One train in so many is cancelled. */
const runsOn = ({ at }: Run): boolean => at % 37 !== 36

const HOURS_TO_WAIT = 6

function seatsOf(platform: Platform, run: Run, date: string, taken: Map<string, number>): Seat[] {
  const { raise, soldOut } = railwayOf(platform)
  const { trainNo, kind } = run
  if (!runsOn(run)) return []
  const { speed, cost, isFast } = kinds[kind]
  const cheapest = ((run.length - 6) / 60) * speed * cost
  const canWait = Date.parse(`${date}T${clock(run.start)}:00+08:00`) - Date.now() > HOURS_TO_WAIT * HOUR
  return (isFast ? fastSeats : slowSeats).map(({ code, name, share, most }) => {
    const seed = dice(`${code}${trainNo}`)
    const isFull = soldOut.includes(trainNo) || soldOut.includes(`${trainNo}/${code}`)
    const left = seed % 6 ? 1 + (seed % most) : 0
    const count = isFull ? 0 : Math.max(0, left - (taken.get(`${trainNo}/${code}`) ?? 0))
    const waiting = ([1, 1, 1, 2, 0] as const)[isFull ? 0 : dice(`${trainNo}${code}`) % 5]!
    const price = Math.max(5, Math.round(cheapest * share * (1 + raise / 100) * 2) / 2)
    const known = { price, serviceFee: 0, seatClass: code, source: '12306' }
    const isCanHb = count || !canWait ? 0 : waiting
    return { ...known, code, name, count, isCanHb, Code: code, Name: name, Price: price }
  })
}

function trainOn(platform: Platform, run: Run, date: string, taken: Map<string, number>): Train {
  const { from, to, start, length, trainNo } = run
  const trainSeatList = seatsOf(platform, run, date, taken)
  return {
    trainNo,
    startDate: compact(date),
    arriveDate: compact(dayAfter(date, Math.floor((start + length) / DAY))),
    startTime: clock(start),
    arriveTime: clock(start + length),
    lastTime: `${pad(Math.floor(length / 60))}:${pad(length % 60)}`,
    lastTimeText: `${Math.floor(length / 60)}小时${length % 60}分`,
    fromStation: { name: from.name, code: from.code },
    toStation: { name: to.name, code: to.code },
    dptcode: from.code,
    eptcode: to.code,
    trainSeatList,
    isCanHb: trainSeatList.some((seat) => seat.isCanHb === 1) ? 1 : 0,
    verifyMode: railwayOf(platform).verifyMode,
    secretStr: `${trainNo}/${date}`,
  }
}

/** What has left is no longer sold. */
const isAhead = (date: string, time: string): boolean => `${date} ${time}` > stamp().slice(0, 16)

/** All trains of a day from one city to another, by the name or code of any of their stations. */
export function trainsBetween(platform: Platform, from: unknown, to: unknown, date: string): Train[] {
  const [start, end] = [cityOf(from), cityOf(to)]
  if (!start || !end || start === end) return []
  const { perDay } = railwayOf(platform)
  const taken = takenOn(platform, date)
  return Array.from({ length: Math.min(perDay, BLOCK * 6) }, (_, at) =>
    runOf({ from: start, to: end }, at, perDay),
  )
    .filter((run) => isAhead(date, clock(run.start)))
    .map((run) => trainOn(platform, run, date, taken))
}

/** What leaves closest to a time of day, "HH:mm", whether it has left or not; nothing between places without stations. */
export function trainAround(
  platform: Platform,
  [from, to, date, time]: [from: unknown, to: unknown, date: string, time: string],
): Train | undefined {
  const [start, end] = [cityOf(from), cityOf(to)]
  if (!start || !end || start === end) return undefined
  const minutes = Number(time.slice(0, 2)) * 60 + Number(time.slice(3, 5))
  const { perDay } = railwayOf(platform)
  const runs = Array.from({ length: perDay }, (_, at) => runOf({ from: start, to: end }, at, perDay))
  const [closest] = runs
    .filter((run) => kinds[run.kind].isFast && runsOn(run))
    .toSorted((a, b) => Math.abs(a.start - minutes) - Math.abs(b.start - minutes))
  return closest && trainOn(platform, closest, date, new Map())
}

function runByNumber(platform: Platform, trainNo: string): { route: Route; run: Run } | undefined {
  const { perDay } = railwayOf(platform)
  const number = Number(trainNo.slice(1)) - 1
  const route = routes[Math.floor(number / BLOCK)]
  if (!route) return undefined
  for (let at = number % BLOCK; at < perDay; at += BLOCK) {
    const run = runOf(route, at, perDay)
    if (run.trainNo === trainNo) return { route, run }
  }
  return undefined
}

/** A train as it sells now; undefined once it has left. */
export function findTrain(platform: Platform, trainNo: unknown, date: string): Train | undefined {
  const run = runByNumber(platform, String(trainNo))?.run
  if (!run || !isAhead(date, clock(run.start))) return undefined
  return trainOn(platform, run, date, takenOn(platform, date))
}

// ---- stops ----

const isBetween = ({ from, to }: Route, city: RailwayCity): boolean =>
  city !== from && city !== to && kilometres(from, city) + kilometres(city, to) < kilometres(from, to) * 1.12

/** The next city behind the one where people board, for trains that come from further away. */
const cityBehind = ({ from, to }: Route): RailwayCity | undefined =>
  railwayCities
    .filter((city) => city !== to && kilometres(city, from) < 400 && isBetween({ from: city, to }, from))
    .toSorted((a, b) => kilometres(a, from) - kilometres(b, from))[0]

/** Times are written "0830", and "----" where a train begins or ends. */
export function stopsOf(platform: Platform, trainNo: unknown) {
  const found = runByNumber(platform, String(trainNo))
  if (!found) return []
  const { route, run } = found
  const { from, to } = route
  const between = railwayCities
    .filter((city) => isBetween(route, city))
    .toSorted((a, b) => kilometres(from, a) - kilometres(from, b))
  const isThrough = run.at % 3 === 1
  const [before, after] = isThrough ? [cityBehind(route), cityBehind({ from: to, to: from })] : []
  const whole = kilometres(from, to)
  const share = (city: RailwayCity): number =>
    kilometres(from, city) / (kilometres(from, city) + kilometres(city, to))
  const stops = [
    ...(before
      ? [{ city: before, arrival: run.start - minutesFor(kilometres(before, from), run.kind) }]
      : []),
    { city: from, arrival: run.start - 4, station: run.from },
    ...between.map((city) => ({ city, arrival: run.start + Math.round(run.length * share(city)) })),
    { city: to, arrival: run.start + run.length, station: run.to },
    ...(after
      ? [{ city: after, arrival: run.start + Math.round(run.length * (1 + kilometres(to, after) / whole)) }]
      : []),
  ] as { city: RailwayCity; arrival: number; station?: Station }[]
  const time = (minutes: number): string => clock((minutes + DAY) % DAY).replace(':', '')
  return stops.map(({ city, arrival, station }, at) => {
    const [isFirst, isLast] = [at === 0, at === stops.length - 1]
    const stopoverTime = isFirst || isLast ? 0 : city === from ? 4 : 2
    return {
      stationNo: at + 1,
      stationName: (station ?? stationFor(city, run.kind, run.at)).name,
      arriveTime: isFirst ? '----' : time(arrival),
      startTime: isLast ? '----' : time(arrival + (city === from ? 4 : stopoverTime)),
      stopoverTime,
    }
  })
}
