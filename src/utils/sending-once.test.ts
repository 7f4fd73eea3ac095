import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Refused } from '@/api/refusal'
import { sendingOnce, type Expected } from './sending-once'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

interface Trip {
  id: number
  reason: string
  endCity?: string
  people?: { userId: number | string; name?: string }[]
}
const trip = (id: number, more: Partial<Trip> = {}): Trip => ({
  id,
  reason: '巡检',
  endCity: '上海',
  ...more,
})

/** Sends a trip to a platform where some are already, and tells what comes of it. */
async function send(
  there: Trip[],
  work: (there: Trip[]) => unknown,
  more: Partial<Expected<Trip, string>> = {},
) {
  const sending = sendingOnce<string>()
  const expected: Expected<Trip, string> = {
    contents: { reason: '巡检', endCity: '上海' },
    read: vi.fn(async () => [...there]),
    result: ({ id }) => `found ${id}`,
    ...more,
  }
  const outcome = sending
    .send(async () => {
      throw work(there)
    }, expected)
    .catch((failure: unknown) => (failure instanceof Refused ? failure.reason : 'lost'))
  await vi.runAllTimersAsync()
  return { outcome: await outcome, sending, expected }
}

const arrives = (made: Trip, failure?: unknown) => (there: Trip[]) => {
  there.splice(0, there.length, ...there.filter(({ id }) => id !== made.id), made)
  return failure
}
const refused = new Refused('已有申请')

test.each<[what: string, there: Trip[], work: (there: Trip[]) => unknown, id: number | undefined, string]>([
  ['a new one that has arrived', [trip(1)], arrives(trip(2)), undefined, 'found 2'],
  ['a similar one that was there before', [trip(1)], () => undefined, undefined, 'lost'],
  ['another new one, from a second phone', [], arrives(trip(2, { endCity: '苏州' })), undefined, 'lost'],
  ['a refused copy of what has arrived', [], arrives(trip(2), refused), undefined, 'found 2'],
  ['a refusal beside a similar one', [trip(1)], () => refused, undefined, '已有申请'],
  ['a draft as it was sent', [trip(1, { reason: '' })], arrives(trip(1)), 1, 'found 1'],
  ['a draft as another phone has sent it', [], arrives(trip(1, { reason: '培训' }), refused), 1, '已有申请'],
])('after a failure, %s: %j', async (_, there, work, id, expected) => {
  expect((await send(there, work, { id })).outcome).toBe(expected)
})

test('what is kept may say more than what was sent, and an empty value is none', async () => {
  const contents = { reason: '巡检', endCity: '', people: [{ userId: 7 }] }
  const kept = (people: Trip['people']) =>
    send([], arrives({ id: 2, reason: '巡检', people }), { contents }).then(({ outcome }) => outcome)
  expect(await kept([{ userId: '7', name: '李岚' }])).toBe('found 2')
  expect(await kept([{ userId: 7 }, { userId: 8 }])).toBe('lost')
})

test('after a lost answer the form stays in doubt, after a refusal it is free', async () => {
  const { sending, expected } = await send([], () => undefined, { typed: { reason: '巡检' } })
  vi.mocked(expected.read).mockResolvedValue([trip(5)])
  expect(await sending.findEarlier({ reason: '巡检' })).toEqual({ result: 'found 5', isEdited: false })
  expect(await sending.findEarlier({ reason: '培训' })).toMatchObject({ isEdited: true })

  const { sending: free, expected: asked } = await send([], () => refused)
  expect(await free.findEarlier()).toBeUndefined()
  // Once before it was sent, and once after.
  expect(asked.read).toHaveBeenCalledTimes(2)
})

test('nothing is sent as long as nobody knows what is there', async () => {
  const work = vi.fn()
  expect((await send([], work, { read: () => Promise.reject(undefined) })).outcome).toBe('lost')
  expect(work).not.toHaveBeenCalled()
})
