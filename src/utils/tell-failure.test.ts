/*
 * Checks how a failure is judged and what a person reads of it. The first table asks `mayBeDone`
 * alone; the other two put up a toast, set whether somebody has tapped since, and look at which
 * words are left showing.
 */
import { expect, it } from 'vitest'
import { Refused } from '@/api/refusal'
import { dialogState, toast } from '@/platform/dialogs'
import { TransportError } from '@/platform/transport-error'
import { mayBeDone, tellFailedRefresh, tellFailure } from './tell-failure'

// A missing reason counts as status 0 and "canceled" becomes NaN, both of which mean doubt, as
// does 504. 601 lies outside 500 to 599, so it is a clear no.
it.each([
  ['an answer that was lost', undefined, true],
  ['one that was lost on the road of signed requests', new TransportError('timeout', '/travel/a'), true],
  ['a proxy that gave up', { status: 504 }, true],
  ['nothing came in time', { status: 'canceled' }, true],
  ['a session that is over', { status: 601 }, false],
  ['a part of the app that never came, so that nothing was sent', new TransportError('network', ''), false],
  ['a fault of our own', new TypeError('undefined'), false],
])('whether the platform may have done its work: %s', (_, reason, expected) => {
  expect(mayBeDone(reason)).toBe(expected)
})

it.each([
  [
    'a refusal takes the place of the word about the tap before',
    new Refused('房间已售完'),
    false,
    '房间已售完',
  ],
  ['a lost line is told of once', undefined, false, '已收藏'],
  ['and again to whoever has tapped since', undefined, true, '请检查网络'],
])('%s', (_, reason, hasTapped, shown) => {
  // The toast must be there first: its words are what stays when the failure is kept quiet.
  toast({ title: '已收藏' })
  dialogState.isToastPast = hasTapped
  tellFailure(reason)
  expect(dialogState.toast?.title).toContain(shown)
})

it.each([
  ['a list that could not be read anew leaves the word that something is done', false, '已收藏'],
  ['and says so to whoever has tapped since', true, '服务繁忙'],
])('%s', (_, hasTapped, shown) => {
  toast({ title: '已收藏' })
  dialogState.isToastPast = hasTapped
  tellFailedRefresh(new Refused('服务繁忙'))
  expect(dialogState.toast?.title).toBe(shown)
})
