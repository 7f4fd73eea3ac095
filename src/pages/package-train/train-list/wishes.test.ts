/*
 * Tests how wishes for sold-out seats are gathered: the limits per day and in all, what tells two
 * wishes apart, when the way to them is offered, and how quick second taps are treated. Requests
 * and the clock are replaced where a case depends on them.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { allCalls } from '@/api/all-calls'
import type { Train } from '@/api/records/train'
import type { TrainSearch } from '@/api/records/train-booking'
import { setClock } from '@/platform/clock'
import { dialogState } from '@/platform/dialogs'
import { useWishes } from './wishes'

const seat = { code: 'O', name: '二等座', count: 0 }
const station = { code: 'VNP', name: '北京南' }
const train = (number: number, startDate: string, arriveTime = '12:30') =>
  ({
    trainNo: `G${number}`,
    startDate,
    startTime: '08:00',
    arriveTime,
    fromStation: station,
    toStation: station,
  }) as Train

it('five wishes a day and ten in all are gathered; a second tap takes one back', () => {
  const { wishes, toggle, isWished } = useWishes({} as TrainSearch, () => [])
  // Taps trains numbered from `from` upwards once each, so no tap repeats the one before it and
  // the guard against double taps stays out of the way.
  const wish = (from: number, count: number, day: string) => {
    for (let at = 0; at < count; at++) toggle(train(from + at, day), seat)
    return wishes.value.length
  }
  // The sixth train of the day is refused with a toast and isn't marked as wished.
  expect(wish(1, 6, '20270105')).toBe(5)
  expect(dialogState.toast?.title).toBe('添加失败，超出数量限制')
  expect(isWished(train(6, '20270105'), seat)).toBe(false)
  expect(wish(1, 5, '20270106')).toBe(10)
  // A third day has room of its own, but ten in all are reached already.
  expect(wish(1, 1, '20270107')).toBe(10)
  toggle(train(1, '20270105'), seat)
  // G1 is taken back for the first day alone: the same number on the next day remains.
  expect([wishes.value.length, isWished(train(1, '20270106'), seat)]).toEqual([9, true])
})

it('a train that calls at two stations of the city is a wish for each', () => {
  const { toggle, isWished } = useWishes({} as TrainSearch, () => [])
  // Number, day and seat are the same; the arrival time alone tells the two apart.
  const [first, second] = ['12:30', '12:48'].map((arrival) => train(1, '20270105', arrival))
  toggle(first!, seat)
  expect([isWished(first!, seat), isWished(second!, seat)]).toEqual([true, false])
})

it.each([
  ['keeps nobody from the list of those who wait', 0, true],
  ['is made up for: other cities than the application’s do', 1, false],
])('a busy platform %s', async (_, limit, expected) => {
  const answer = vi.spyOn(allCalls, 'isLimitCityForSubmitOrder')
  const busy = { code: 500, message: '系统繁忙' } as never
  // Busy is the lasting answer, and the answers queued below come before it. With limit 0 the
  // retry fails too and the list stays open; with limit 1 the retry gets a real answer, which
  // closes it.
  answer.mockReset().mockResolvedValue(busy)
  if (limit) answer.mockResolvedValueOnce(busy).mockResolvedValueOnce({ code: 0, data: limit } as never)
  const place = { city: '北京', code: 'VNP', cityCode: 1 }
  const search = { applyOrder: { id: 1, billType: 1 }, from: place, to: place } as unknown as TrainSearch
  // isCanHb makes the train one that can be waited for, so the outcome depends on the city limit
  // alone.
  const { start, isOffered } = useWishes(search, () => [{ ...train(1, '20270105'), isCanHb: 1 }])
  await start()
  expect(isOffered.value).toBe(expected)
})

it('a double tap counts once, whether it adds or takes back', () => {
  // Puts the clock back even if the test fails, so that the fixed time doesn't reach other tests.
  onTestFinished(() => setClock())
  const { wishes, toggle } = useWishes({} as TrainSearch, () => [])
  const countAfterTaps = (...times: number[]): number => {
    for (const time of times) {
      setClock(time)
      toggle(train(1, '20270105'), seat)
    }
    return wishes.value.length
  }
  // 2150 is 150 ms after 2000, below the 500 that count as one tap. 5000 is far enough to take the
  // wish back, and 5150 is ignored, or it would add the wish again.
  expect([countAfterTaps(2000, 2150), countAfterTaps(5000, 5150)]).toEqual([1, 0])
})
