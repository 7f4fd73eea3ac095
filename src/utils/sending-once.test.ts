/*
 * Checks how a sending that was lost or refused is told from one that arrived, with an array in
 * place of the platform. `openForm` joins that array to a real `formSender`; its `tap` lets the
 * work change the array and then fails, so a success can come only from what the arrival finds
 * there. Other tests hand `added` or `gone` to `sendOnce` directly. Fake timers carry a sending
 * over the pause between two looks, so they must be run before its outcome is awaited.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { read } from '@/api/read'
import { Refused } from '@/api/refusal'
import type { Address } from '@/platform/routes'
import { removeStorage, storageKeys } from '@/platform/storage'
import { modal } from './ModalsManager'
import { added, changed, formSender, gone, sendOnce, type Arrival } from './sending-once'
import { unsure } from './tell-failure'
import { Incomplete } from './whole-list'

let answer: unknown
vi.mock('@/request', async (original) => ({ ...(await original<object>()), doPost: async () => answer }))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ userId: '7' }),
}))
const told = vi.spyOn(modal, 'showAlert').mockResolvedValue({ confirm: true, cancel: false })
beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  told.mockClear()
  storageKeys().forEach(removeStorage)
})

interface Trip {
  id: number
  userId?: number
  reason: string
  endCity?: string
  people?: { userId: number | string; name?: string }[]
  day?: string
  isPrivate?: unknown
  price?: unknown
}
const trip = (id: number, more: Partial<Trip> = {}): Trip => ({
  id,
  userId: 7,
  reason: '巡检',
  endCity: '上海',
  ...more,
})
type Written = Omit<Trip, 'id' | 'userId'>
const written: Written = { reason: '巡检', endCity: '上海' }

/** A platform that keeps trips, and a form from which they are sent. */
function openForm(there: Trip[], { mayFollow = false, list }: { mayFollow?: boolean; list?: Address } = {}) {
  // Copies, because `changed` holds on to the record from before the sending: a correction made in
  // place would alter that one as well, and nothing would seem to have changed.
  const among = vi.fn(async () => there.map((one) => ({ ...one })))
  const send = formSender<Written, number>({ name: '申请', busy: '', list, mayFollow: () => mayFollow })
  const doubts: boolean[] = []
  /** What comes of a tap: the record that counts, the reason of a refusal, or nothing known. `id`: of a draft. */
  async function tap(form: Written, work: () => unknown, id?: number) {
    // With `earlier`, the id found for a lost attempt, or else a draft's `id`, the record is
    // looked for as changed; with neither, as a new one.
    const tapped = send({ ...form }, async (earlier = id, mayBeOwn) => ({
      work: async () => {
        doubts.push(mayBeOwn)
        // Whatever the callback returns is thrown: a `Refused` is a refusal, `undefined` an answer
        // that never came.
        throw work()
      },
      arrival: (earlier
        ? changed({
            now: async () => (await among()).find((one) => one.id === earlier),
            facts: form,
            result: (stored) => stored.id,
          })
        : added({ among, maker: 'userId', facts: form, result: (stored) => stored.id })) as Arrival<number>,
    }))
    const outcome = tapped.then(
      (sent) => [sent!.result, sent!.typed.reason],
      (failure: unknown) =>
        failure instanceof Refused ? failure.reason : failure === unsure ? 'unsure' : 'lost',
    )
    await vi.runAllTimersAsync()
    return outcome
  }
  return { there, among, tap, doubts }
}
const refused = new Refused('已有申请')

// In the first case 1 was there before, so 2 alone is new and counts; in the second nothing is
// new, and the failure stays.
test.each<
  [what: string, there: Trip[], made: Trip | undefined, failure: unknown, id: number | undefined, unknown]
>([
  ['a new one that has arrived', [trip(1)], trip(2), undefined, undefined, [2, '巡检']],
  ['a similar one that was there before', [trip(1)], undefined, undefined, undefined, 'lost'],
  ['another new one, from a second phone', [], trip(2, { endCity: '苏州' }), undefined, undefined, 'lost'],
  ['a colleague’s, alike in all else', [], trip(2, { userId: 8 }), undefined, undefined, 'lost'],
  ['a refused copy of what has arrived', [], trip(2), refused, undefined, [2, '巡检']],
  ['a refusal beside a similar one', [trip(1)], undefined, refused, undefined, '已有申请'],
  ['a draft as it was sent', [trip(1, { reason: '' })], trip(1), undefined, 1, [1, '巡检']],
  ['a draft as another phone has sent it', [], trip(1, { reason: '培训' }), refused, 1, '已有申请'],
])('after a failure, %s', async (_, before, made, failure, id, expected) => {
  const { there, tap } = openForm(before)
  const work = () => {
    // Changes the array itself, since `among` reads that one.
    if (made) there.splice(0, there.length, ...there.filter((one) => one.id !== made.id), made)
    return failure
  }
  expect(await tap(written, work, id)).toEqual(expected)
})

test.each<[what: string, stored: Partial<Trip>, isKnown: boolean]>([
  ['more than was sent', { people: [{ userId: '8' }, { userId: '7', name: '李岚' }] }, true],
  ['nothing of who travels, nor of who has made it', { userId: undefined }, true],
  ['neither', { people: [], endCity: '' }, true],
  ['that others travel', { people: [{ userId: 7 }, { userId: 9 }] }, false],
  ['that somebody travels alone', { people: [{ userId: 7 }] }, false],
])('what is new and contradicts nothing is what was sent; its row says %s', async (_, stored, isKnown) => {
  const { there, tap } = openForm([])
  const form = { ...written, day: '', people: [{ userId: 7 }, { userId: 8 }] }
  // `void` matters: `push` returns the new length, and `tap` would throw that instead of
  // `undefined`.
  const outcome = await tap(form, () => void there.push(trip(2, { day: '2026-12-30', ...stored })))
  expect(outcome).toEqual(isKnown ? [2, '巡检'] : 'lost')
})

test('rows without ids are told apart by their number', async () => {
  const comments = [{ text: '赞' }, { text: '好' }] as { id?: number; text: string }[]
  const say = (text: string, work: () => unknown) => {
    // `among` must give a new array: `before` keeps what it got, and a row added to that same
    // array would count as old.
    const arrival = added({
      among: async () => [...comments],
      maker: null,
      facts: { text },
      result: () => 'sent',
    })
    const said = sendOnce(async () => Promise.reject(work()), arrival).catch(() => 'lost')
    return vi.runAllTimersAsync().then(() => said)
  }
  // One 赞 before and one after: the old one is taken off and none is left. At the second call
  // there are two, and one remains.
  expect(await say('赞', () => {})).toBe('lost')
  expect(await say('赞', () => void comments.unshift({ text: '赞' }))).toBe('sent')
})

const incomplete = new Incomplete([trip(1)])
// After a lost answer both looks fail, which ends in `unsure`; after a refusal a failed look is
// dropped and the refusal itself comes back. The plain refusal is tried for new records only:
// `rowsBefore` turns it into `undefined`, while `changed` has no such catch.
test.each<[list: Refused, failure: unknown, id: number | undefined, expected: unknown]>([
  [incomplete, undefined, undefined, 'unsure'],
  [incomplete, refused, undefined, '已有申请'],
  [incomplete, undefined, 1, 'unsure'],
  [incomplete, refused, 1, '已有申请'],
  [new Refused('服务繁忙'), undefined, undefined, 'unsure'],
  [new Refused('服务繁忙'), refused, undefined, '已有申请'],
])(
  'a list that is refused, or never comes as a whole, keeps nobody from sending, and proves nothing: %j, %j, draft %s',
  async (list, failure, id, expected) => {
    const { among, tap } = openForm([])
    among.mockImplementation(async () => Promise.reject(list))
    const work = vi.fn(() => failure)
    expect([await tap(written, work, id), work.mock.calls.length]).toEqual([expected, 1])
  },
)

test.each<[what: string, arrives: boolean, asked: number, there: number]>([
  ['is sent again where nothing like it is there', false, 0, 1],
  ['is sent twice only by whoever would rather have two', true, 1, 2],
])('what was lost while the list was refused %s', async (_, arrives, asked, count) => {
  // Cancelling is the answer that lets the sending go on, as the second record in the last case
  // shows.
  const question = vi.spyOn(modal, 'showConfirm').mockResolvedValue({ confirm: false, cancel: true })
  const { there, among, tap } = openForm([], {
    list: '/src/pages/package-travel/apply-order-list/apply-order-list',
  })
  const arrive = () => void there.push(trip(there.length + 1))
  // Refused before the sending, too, so `before` stays `undefined`, and a record found later can't
  // be told from an older one.
  among.mockRejectedValue(new Refused('服务繁忙'))
  expect(await tap(written, () => arrives && arrive())).toBe('unsure')
  among.mockImplementation(async () => [...there])
  // The list answers again. Empty, it clears the way without a question; with record 1 on it, the
  // lookup ends in `unsure` and the person is asked.
  await tap(written, arrive)
  expect([question.mock.calls.length, there.length]).toEqual([asked, count])
  question.mockRestore()
})

// The refusal leaves nothing in `lost`, so the second attempt still gets `false`. That one loses
// its answer and is kept, and the third gets `true`.
test('only an attempt in doubt may have changed what is there, and none that was refused', async () => {
  const { tap, doubts } = openForm([trip(1)])
  const outcomes = []
  for (const failure of [refused, undefined, undefined]) outcomes.push(await tap(written, () => failure, 1))
  expect([outcomes, doubts]).toEqual([
    ['已有申请', 'lost', 'lost'],
    [false, false, true],
  ])
})

test('a state that was there before proves nothing', async () => {
  const draft = trip(1)
  const { tap } = openForm([draft])
  expect(await tap(written, () => {}, 1)).toBe('lost')
})

// A day sent without a time agrees with 00:00 and 14:20 alike; once 09:00 is sent with it, 14:20
// contradicts.
test.each<[what: string, stored: Partial<Trip>, sent: Partial<Written>, isKnown: boolean]>([
  ['a day with its time', { day: '2026-12-30 00:00:00' }, { day: '2026-12-30' }, true],
  ['another time of that day', { day: '2026-12-30 14:20:00' }, { day: '2026-12-30' }, true],
  ['another day', { day: '2026-12-31 00:00:00' }, { day: '2026-12-30' }, false],
  ['another time than was sent', { day: '2026-12-30 14:20:00' }, { day: '2026-12-30 09:00' }, false],
  ['a switch as a number', { isPrivate: 1 }, { isPrivate: true }, true],
  ['a switch that is off', { isPrivate: '0' }, { isPrivate: true }, false],
  ['an amount as a text', { price: '860.00' }, { price: 860 }, true],
])('the platform words what was sent in its own way: %s', async (_, stored, sent, isKnown) => {
  const { there, tap } = openForm([])
  const outcome = await tap({ ...written, ...sent }, () => void there.push(trip(2, stored)))
  expect(outcome).toEqual(isKnown ? [2, '巡检'] : 'lost')
})

test.each([
  ['the same again', '巡检', false, [2, '巡检'], 0],
  [
    'other words, where a form is for one record: the first count, and are what comes back',
    '培训',
    false,
    [2, '巡检'],
    1,
  ],
  ['other words, where it can be corrected', '培训', true, [2, '培训'], 0],
])(
  'a lost answer turns out to have arrived, and the person sends %s',
  async (_, reason, mayFollow, expected, alerts) => {
    const { there, among, tap } = openForm([], { mayFollow })
    // The list answers before the sending and fails at both looks after it, hence `unsure`
    // although record 2 is there. Later calls get the list again.
    among
      .mockImplementationOnce(async () => [])
      .mockRejectedValueOnce(undefined)
      .mockRejectedValueOnce(undefined)
    expect(await tap(written, () => void there.push(trip(2)))).toBe('unsure')
    const correct = vi.fn(() => void Object.assign(there[0]!, { reason }))
    // The lookup finds record 2 first. The same words, or a form that takes no correction, end
    // there and the work isn't called; otherwise `prepare` gets 2 as `earlier` and the record is
    // changed.
    expect(await tap({ ...written, reason }, correct)).toEqual(expected)
    expect([correct.mock.calls.length, told.mock.calls.length, there.length]).toEqual([
      Number(mayFollow),
      alerts,
      1,
    ])
  },
)

test('a page that stays open sends what comes next, though the last sending was only found later', async () => {
  const { there, among, tap } = openForm([])
  among
    .mockImplementationOnce(async () => [])
    .mockRejectedValueOnce(undefined)
    .mockRejectedValueOnce(undefined)
  expect(await tap(written, () => void there.push(trip(2)))).toBe('unsure')
  // Record 2 answers this tap, and its work never runs. With that the doubt is settled, so the
  // next tap with the same form counts as a new sending and makes 3.
  expect(await tap(written, () => void there.push(trip(3)))).toEqual([2, '巡检'])
  expect(await tap(written, () => void there.push(trip(3)))).toEqual([3, '巡检'])
})

// Rows carry neither price nor maker, so `read` fetches the whole record. Its maker counts after
// both kinds of failure, its price only after a refusal: 1320 against 860 is passed over when no
// answer came.
test.each<[what: string, made: Partial<Trip>, failure: unknown, outcome: unknown]>([
  ['refused, and the same is there', {}, refused, 'sent'],
  ['refused, and another phone has made one alike', { price: 1320 }, refused, refused],
  ['refused, and a colleague has made the same', { userId: 8 }, refused, refused],
  ['unanswered, and one alike is there', { price: 1320 }, undefined, 'sent'],
  ['unanswered, and a colleague has made the same', { userId: 8 }, undefined, undefined],
])('the list leaves out price and maker: %s', async (_, made, failure, outcome) => {
  const orders: Trip[] = []
  const arrival = added({
    among: async () => orders.map(({ id, reason }): Omit<Trip, 'price'> => ({ id, reason })),
    maker: 'userId',
    facts: { reason: '巡检' },
    details: { read: async ({ id }) => orders.find((one) => one.id === id)!, facts: { price: 860 } },
    result: () => 'sent',
  })
  const sending = sendOnce(async () => {
    orders.push(trip(2, { price: 860, ...made }))
    throw failure
  }, arrival)
  const settled = sending.catch((reason: unknown) => reason)
  await vi.runAllTimersAsync()
  expect(await settled).toBe(outcome)
})

test('nothing is sent as long as nobody knows what is there', async () => {
  const { among, tap } = openForm([])
  // No refusal but a failure: `rowsBefore` passes it on, and the sending stops before the work.
  among.mockRejectedValue(undefined)
  const work = vi.fn()
  expect(await tap(written, work)).toBe('lost')
  expect(work).not.toHaveBeenCalled()
})

// An empty list shows the old record as gone and the new one as not arrived, so the latter fails
// with the work's own `undefined`. A busy platform proves neither.
test.each([
  ['null', null, undefined, 'gone'],
  ['a code that says so', { code: 201, message: '没有数据' }, undefined, 'gone'],
  ['a code and words, as a busy platform has them', { code: 1, message: '系统繁忙' }, unsure, unsure],
])('after a lost answer the list is empty by %s', async (_, none, ofNew, ofOld) => {
  answer = none
  const among = async () => (await read.getTravelApplyListForHomePage({} as never)) as unknown as Trip[]
  // Its table is loaded when it is first used, which takes no timer.
  await among().catch(() => {})
  const arrivals = [added({ among, maker: 'userId', facts: written, result: () => 'sent' }), gone(1, among)]
  const work = () => Promise.reject(undefined)
  const outcomes = arrivals.map((arrival) =>
    sendOnce(work, arrival as Arrival<unknown>).then(
      () => 'gone',
      (failure: unknown) => failure,
    ),
  )
  await vi.runAllTimersAsync()
  expect(await Promise.all(outcomes)).toEqual([ofNew, ofOld])
})

test('a record is known by something', () => {
  const rest = { among: async () => [trip(1)], maker: null, result: () => 1 }
  // @ts-expect-error Others make records, too.
  added({ ...rest, facts: {} })
  // @ts-expect-error Nor by a name that no record has.
  added({ ...rest, facts: { city: '上海' } })
})
