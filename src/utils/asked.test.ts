/*
 * Drives `ask` with scripted answers and compares what `known()`, `again()` and `inTime()` give
 * with the `data` and `state` left for display. `outcomeOf` turns a rejection into a value, so a
 * refusal's reason and a lost answer fit the same table as an answer.
 */
import { expect, test, vi } from 'vitest'
import { Refused } from '@/api/refusal'
import { ask, type Asked } from './asked'

const refused = new Refused('没有权限')
const lost = () => Promise.reject(undefined)
const outcomeOf = (known: Promise<unknown>) =>
  known.catch((failure) => (failure instanceof Refused ? failure.reason : 'lost'))

test.each<[what: string, answers: (() => Promise<unknown>)[], expected: unknown, asked: number]>([
  ['waits for an answer that is on its way', [async () => 'first class'], 'first class', 1],
  ['asks again where the first was lost', [lost, async () => 'economy'], 'economy', 2],
  ['says why it can’t be had', [lost, () => Promise.reject(refused)], '没有权限', 2],
  ['takes nothing for a lost rule', [lost, lost], 'lost', 2],
  ['takes a company’s "nothing" for an answer', [async () => null], null, 1],
])('whoever decides %s', async (_, answers, expected, times) => {
  // The mock has recorded the running call already, so the first question reads `answers[0]`.
  // `known()` joins that question and asks once more only while `data` is undefined; `null`
  // therefore counts as an answer.
  const question = vi.fn(() => answers[question.mock.calls.length - 1]!())
  expect(await outcomeOf(ask(question).known())).toBe(expected)
  expect(question).toHaveBeenCalledTimes(times)
})

test('a tap after a failure asks anew, and what showed before stays when a later answer is lost', async () => {
  const question = vi.fn(lost as () => Promise<string>)
  const asked = ask(question)
  await outcomeOf(asked.known())
  expect(asked).toMatchObject({ data: undefined, state: 'error' })

  question.mockResolvedValueOnce('economy')
  expect(await asked.known()).toBe('economy')
  // `again()` doesn't insist, so the failure shows at once; only `state` changes, and 'economy'
  // stays.
  await asked.again()
  expect(asked).toMatchObject({ data: 'economy', state: 'error' })
})

test('nobody is told of a failure while it is asked for again', async () => {
  const states: string[] = []
  const asked: Asked<unknown> = ask(async () => {
    // `ask` calls the question before it returns, so without this pause `asked` would be read
    // before it is assigned.
    await Promise.resolve()
    states.push(asked.state)
    return lost()
  })
  await outcomeOf(asked.known())
  expect([...states, asked.state]).toEqual(['loading', 'loading', 'error'])
})

test.each<[what: string, answer: () => Promise<unknown>, expected: unknown]>([
  ['with what comes in time', async () => 'first class', 'first class'],
  ['without what is refused', () => Promise.reject(refused), undefined],
  ['without what is late', () => new Promise(() => {}), undefined],
])('a page is laid out %s', async (_, answer, expected) => {
  vi.useFakeTimers()
  const layout = ask(answer).inTime()
  await vi.advanceTimersByTimeAsync(1000)
  vi.useRealTimers()
  // A settled layout wins, since it stands first; 'still waits' would mean that a second wasn't
  // enough.
  expect(await Promise.race([layout, 'still waits'])).toBe(expected)
})

test('nobody decides by an answer for somebody who has left', async () => {
  let isHere = true
  const asked = ask(
    async () => 'economy',
    () => isHere,
  )
  await asked.known()
  // The answer is there, yet `known()` looks at `isWanted` again before handing it out.
  isHere = false
  expect(await outcomeOf(asked.known())).toBe('lost')
})
