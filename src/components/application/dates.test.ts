/*
 * Checks which lengths and which days a trip may have, for new applications and for changes. A
 * form with a changeReason stands for a change, and a colon in the start decides whether its
 * travel type has times.
 */
import { expect, test } from 'vitest'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { newApplyForm } from './apply-form'
import { objectionToDates, objectionToLength } from './dates'

test.each([
  ['a new trip of a minute less than 30 days', '2026-05-01 00:00', '2026-05-30 23:59', undefined, false],
  ['the same as a change, where tenths of a day count', '2026-05-01 00:00', '2026-05-30 23:59', '改期', true],
  ['a change to 29 days and a half', '2026-05-01 00:00', '2026-05-30 12:00', '改期', false],
  ['30 days, both of whose ends count', '2026-05-01', '2026-05-30', '改期', false],
  ['31 days', '2026-05-01', '2026-05-31', undefined, true],
])('where trips are shorter than 30 days: %s', (_, start, end, changeReason, isTooLong) => {
  const form = newApplyForm()
  Object.assign(form.settings, { isLengthLimited: true, limitMaximumDays: 30 })
  form.tripSelectItem = { id: 1, paramValue: '', travelTypeSpot: start.includes(':') ? '1' : '0' }
  expect(!!objectionToLength({ ...form, changeReason }, { start, end })).toBe(isTooLong)
})

/**
 * Counted from today, so the cases hold on whatever day they run.
 */
const day = (days: number, time = ''): string => addDay(getNowFormatDate(), days) + time
test.each<[string, string | undefined, string, string, boolean, state?: number]>([
  ['a trip that was over sooner gets its real end', '改期', day(-4), day(-2), false],
  ['none begins sooner than it did', '改期', day(-5), day(-2), true],
  ['with times, it ends today at the soonest', '改期', day(-4, ' 08:00'), day(-1, ' 18:00'), true],
  ['a draft for days that have begun is given new ones', undefined, day(-4), day(1), true, 5],
  ['what approvers gave back too late keeps its own', undefined, day(-4), day(-1), false, 3],
  ['so does what was given up on the way', undefined, day(-4), day(1), false, 0],
])('days that are over: %s', (_, changeReason, start, end, isRefused, state) => {
  const tripSelectItem = { id: 1, paramValue: '', travelTypeSpot: start.includes(':') ? '1' : '0' }
  // The stored start is the earliest day that a change, or an application that keeps its days, may
  // begin: four days ago passes, five doesn't.
  const stored = { state, startDate: `${day(-4)} 00:00:00`, endDate: day(2) }
  const form = { ...newApplyForm(), tripSelectItem, changeReason, stored, startDate: day(-4) }
  expect(!!objectionToDates(form, { start, end })).toBe(isRefused)
})
