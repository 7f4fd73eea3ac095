/*
 * Searches trains through a logged-in phone and checks the lists that come back. Each test calls
 * start, which opens a sandbox and logs in before anything is asked. What railway demands changes
 * the answers of later searches, so the order of demand and search matters in both tests.
 */
import { expect, test } from 'vitest'
import { dayFromNow } from './state/clock.ts'
import type { Train } from './state/trains.ts'
import { startSandbox } from './test-client.ts'

const trainDate = dayFromNow(5)

/** 李岚 looks for a train to 上海. */
async function start() {
  const phone = (await startSandbox()).phone()
  await phone.logIn('lilan')
  const ask = async (path: string, query: object) => (await phone.post(`/travel/train/${path}`, query)).data
  const search = async (query: object = {}): Promise<Train[]> =>
    (
      await ask('getTrainSearch', {
        cid: '1001',
        dptCode: 'BJP',
        eptCode: 'SHH',
        dptime: trainDate,
        ...query,
      })
    ).trainList
  const railway = (demand: object) => phone.demand('trains', demand)
  return { phone, ask, search, railway }
}

test('a search finds, sorts and filters the trains of a day between all stations of two cities', async () => {
  const { ask, search, railway } = await start()
  const all = await search()
  expect(all.map(({ startTime }) => startTime)).toEqual(all.map(({ startTime }) => startTime).toSorted())
  expect(new Set(all.map(({ fromStation }) => fromStation.name))).toEqual(
    new Set(['北京南', '北京西', '北京']),
  )
  // The other code belongs to the same city as BJP, so the lists must be equal. For the same
  // reason the next search, from BJP to VNP, finds nothing.
  expect(await search({ dptCode: 'VNP' })).toEqual(all)
  expect(await search({ eptCode: 'VNP' })).toEqual([])

  // As the checks below show, range 1 means departures from 06 to 11 o'clock, and sort type 1 puts
  // the latest arrival first.
  const fast = await search({ trainType: 'G,D', timeRange: '1', sortField: 'lastTime', sortType: 1 })
  expect(fast.length).toBeGreaterThan(1)
  for (const { trainNo, startTime } of fast)
    expect(`${trainNo} ${startTime}`).toMatch(/^[GD]\d+ (0[6-9]|1[01]):/)
  expect(fast[0]!.lastTime > fast.at(-1)!.lastTime).toBe(true)

  await railway({ perDay: 200 })
  const many = await search()
  expect(new Set(many.map(({ trainNo }) => trainNo)).size).toBe(200)
  const stops = (await ask('getStopStations', { trainNum: many[150]!.trainNo, trainDate })).data
  const names = stops.map(({ stationName }: { stationName: string }) => stationName)
  // A missing station has index -1, which is less than the position of the destination, so the
  // next check alone would pass without this one.
  expect(names.indexOf(many[150]!.fromStation.name)).toBeGreaterThan(-1)
  expect(names.indexOf(many[150]!.toStation.name)).toBeGreaterThan(names.indexOf(many[150]!.fromStation.name))
})

test('trains sell out, get dearer, and are gone once they have left', async () => {
  const { search, railway } = await start()
  // Read before the demand, so that the old price is there to compare with.
  const { trainNo, trainSeatList } = (await search())[0]!
  const seatsNow = async () => (await search()).find((train) => train.trainNo === trainNo)!.trainSeatList
  await railway({ soldOut: [`${trainNo}/O`], raise: 10 })
  // The names are crossed on purpose: the first entry is seat O, the second is the one compared
  // with index 1 below.
  const [second, first] = await seatsNow()
  expect(second).toMatchObject({ code: 'O', count: 0, isCanHb: 1 })
  // Precision 0 accepts a difference below 0.5, which leaves room for rounding.
  expect(first!.price).toBeCloseTo(trainSeatList[1]!.price * 1.1, 0)
  expect(await search({ dptime: dayFromNow(-1) })).toEqual([])
})
