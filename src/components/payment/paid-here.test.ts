import { afterEach, expect, test } from 'vitest'
import { setClock } from '@/platform/clock'
import { endSession } from '@/session'
import { rememberPaid, wasPaidHere } from './paid-here'

afterEach(() => setClock())

test('what was paid is not asked for again until the platform can know of it, after a new login either', () => {
  setClock(0)
  rememberPaid('7', 8)
  endSession()
  expect([7, '8', 9].map(wasPaidHere)).toEqual([true, true, false])
  setClock(10 * 60_000)
  rememberPaid(9)
  expect([7, '8', 9].map(wasPaidHere)).toEqual([false, false, true])
})
