/*
 * Checks that areNews compares whole trips with those last remembered: a told trip whose total
 * goes from 900 to 1200 is news again.
 */
import { expect, test } from 'vitest'
import { areNews, rememberTold } from './notices'

test('of trips to reimburse people are told again once there is another one, or more of it', () => {
  const [one, other] = [{ title: '客户拜访', total: 900 }, { title: '参加展会' }]
  expect(areNews([])).toBe(false)
  expect(areNews([one])).toBe(true)
  rememberTold([one, other])
  expect(areNews([other])).toBe(false)
  expect(areNews([{ ...one, total: 1200 }])).toBe(true)
  expect(areNews([one, { title: '巡检' }])).toBe(true)
})
