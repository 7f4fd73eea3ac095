/*
 * Drives `useResults` with a `fetch` whose answers the test gives by hand, so that it decides when
 * and in which order they arrive. Each call of `results.ask` adds an entry to `asked`, and
 * `names()` shows the rows as they stand after filter and order. Time comes from `setClock`,
 * except for the wait for what stands beside the rows, which runs in real time.
 */
import { afterEach, expect, test } from 'vitest'
import { nextTick } from 'vue'
import { setClock } from '@/platform/clock'
import { dialogState } from '@/platform/dialogs'
import { useResults } from './use-results'

interface Row {
  name: string
  time: string
  price?: number
}

function setUp() {
  const asked: { day: string; answer: (rows: Row[]) => Promise<void> }[] = []
  const results = useResults(
    {
      fetch: (day) =>
        new Promise<Row[]>((resolve) => {
          const answer = async (rows: Row[]) => {
            resolve(rows)
            // A turn of the event loop lets the loading and its watchers finish before the test
            // looks at the rows.
            await new Promise((done) => setTimeout(done))
          }
          asked.push({ day, answer })
        }),
      sorts: { time: ({ time }: Row) => time, price: ({ price }: Row) => price },
      first: 'time',
      // A row without a price counts as 0 and so passes every limit used here.
      filter: (rows, most: number) => rows.filter(({ price = 0 }) => price <= most),
      timer: 'test',
    },
    '2026-05-10',
  )
  const names = () => results.rows.map(({ name }) => name).join(' ')
  return { results, asked, names }
}
const rows: Row[] = [
  { name: 'late', time: '18:00', price: 400 },
  { name: 'full', time: '07:00' },
  { name: 'dear', time: '09:00', price: 900 },
  { name: 'same', time: '12:00', price: 400 },
]
afterEach(() => setClock())

test('order and filter outlive the day, and what costs nothing known stands last', async () => {
  const { results, asked, names } = setUp()
  void results.ask()
  await asked[0]!.answer(rows)
  expect(names()).toBe('full dear same late')
  results.sortBy('price')
  // Both cost 400, so they keep the order in which they were fetched: late before same. Turning
  // the order round below doesn't swap them either.
  expect(names()).toBe('late same dear full')
  results.sortBy('price')
  expect(names()).toBe('dear late same full')
  results.filter = 500
  void results.ask('2026-05-11')
  // The answer comes reversed, which puts same before late this time; dear, at 900, is above the
  // limit of 500.
  await asked[1]!.answer(rows.toReversed())
  expect([results.day, names()]).toEqual(['2026-05-11', 'same late full'])
  results.sortBy('time')
  expect(names()).toBe('full same late')
})

test('the answer for a day that was left stays out', async () => {
  const { results, asked, names } = setUp()
  void results.ask('2026-05-11')
  void results.ask('2026-05-12')
  await asked[1]!.answer([rows[0]!])
  // The older question is answered last, and its four rows must not replace the single one.
  await asked[0]!.answer(rows)
  expect([asked[1]!.day, names()]).toEqual(['2026-05-12', 'late'])
})

test('a list that was left open over night goes on with today', async () => {
  setClock(new Date(2026, 4, 10, 23, 59))
  const { results, asked } = setUp()
  void results.ask()
  setClock(new Date(2026, 4, 11))
  await nextTick()
  expect([results.day, asked.map(({ day }) => day)]).toEqual(['2026-05-11', ['2026-05-10', '2026-05-11']])
})

test('prices count from their question, and are asked for again when they are old', async () => {
  const { results, asked } = setUp()
  setClock(new Date(2026, 4, 1, 9, 0))
  void results.ask()
  await asked[0]!.answer(rows)
  setClock(new Date(2026, 4, 1, 9, 15))
  // Fifteen minutes exactly are not old yet; the sixteenth makes them so.
  expect(await results.refreshIfOld()).toBe(false)
  setClock(new Date(2026, 4, 1, 9, 16))
  const old = results.refreshIfOld()
  dialogState.modals[0]!.settle({ confirm: true, cancel: false })
  // Once the modal is settled, the new question is asked only a little later; without this wait
  // `asked[1]` wouldn't exist.
  await new Promise((done) => setTimeout(done))
  await asked[1]!.answer([])
  expect(await old).toBe(true)
})

test('rows wait for what stands beside them; what is late shows with those of the next day, and once', async () => {
  const { results, asked, names } = setUp()
  const shown: string[] = []
  const [quick, late] = ['quick', 'late'].map((name) => {
    let answer = () => {}
    const answered = new Promise<void>((resolve) => (answer = resolve))
    results.beside(
      () => answered,
      (_, isFirst) => shown.push(`${name} ${isFirst}`),
    )
    return answer
  })
  void results.ask()
  await asked[0]!.answer(rows)
  expect(results.load.state).toBe('loading')
  quick!()
  await expect.poll(names, { timeout: 3000 }).toBe('full dear same late')
  late!()
  await new Promise((done) => setTimeout(done))
  // Late was answered after the rows had come, and nothing but new rows makes it show.
  expect(shown).toEqual(['quick true'])
  for (const next of [1, 2]) {
    void results.ask('2026-05-11')
    // A copy is a new array, so the watcher on `load.data` runs for the second round as well and
    // would reveal anything shown twice.
    await asked[next]!.answer([...rows])
    expect([results.load.state, shown]).toEqual(['done', ['quick true', 'late false']])
  }
})
