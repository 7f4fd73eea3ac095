/*
 * Follows one booking through explain from page to page, passing the returned flightCabin on to
 * the following call, because the isUsed marks on its routes carry the progress.
 */
import { expect, test } from 'vitest'
import type { ChosenCabin } from '@/api/records/flight-booking'
import { explain } from './reasons'

const step = (url: string, isUsed = false) => ({ url, isUsed })
const booking = (...routes: ReturnType<typeof step>[]) => ({ routes }) as unknown as ChosenCabin

test('each reason leads to the next page, also when somebody comes back to it', () => {
  const begun = booking(step('/not-standard', true), step('/not-lowest'), step('/order'))
  const first = explain(begun, 'not-standard', { id: '3', name: '时间合适' }, '')
  expect([first.next, first.flightCabin.noStandardReason]).toEqual([
    '/not-lowest',
    { id: '3', name: '时间合适' },
  ])
  const second = explain(first.flightCabin, 'not-lowest', { id: '-1', name: '其它原因' }, '会议改期')
  expect([second.next, second.flightCabin.noLowestReason]).toEqual([
    '/order',
    { id: '-1', name: '其它原因(会议改期)' },
  ])
  // Back on the first page, the steps after it are unmarked, so '/not-lowest' is free again
  // although it was used before.
  expect(explain(second.flightCabin, 'not-standard', { id: '4', name: '无' }, '').next).toBe('/not-lowest')
  // Without routes nothing is found, so there is no next page.
  expect(explain(booking(), 'not-advance', { id: '4', name: '无' }, '').next).toBeUndefined()
})
