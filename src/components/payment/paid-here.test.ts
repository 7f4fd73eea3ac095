/*
 * Checks for whom and how long a payment is remembered, by moving the clock, changing the login
 * and settling the payment by hand. The cases share one storage, so each forgets its payments
 * before it ends.
 */
import { afterEach, expect, test } from 'vitest'
import { setClock } from '@/platform/clock'
import { storageKeys } from '@/platform/storage'
import { endSession, storeLoginContext } from '@/session'
import { forgetPayment, wasPaidHere, wentToPay, whilePaying, type PaymentEnd } from './paid-here'

afterEach(() => setClock())

const logIn = (userId: string, loginOrgId: string) =>
  storeLoginContext({ LoginContext: { userId, loginOrgId } })
const known = (id: string | number) => (wasPaidHere(id) ? 'paid' : wentToPay(id) && 'unheard')

test.each<[PaymentEnd | 'closed', false | 'paid' | 'unheard']>([
  ['paid', 'paid'],
  ['failed', false],
  ['elsewhere', 'unheard'],
  ['closed', 'unheard'],
])('a payment that ended so: %s', async (end, later) => {
  setClock(0)
  logIn('1', '1001')
  let answer!: (end: PaymentEnd) => void
  // This runs synchronously up to the pending promise, so `answer` is set and the payment noted
  // before the next line.
  const paying = whilePaying(['7', 8], () => new Promise<PaymentEnd>((resolve) => (answer = resolve)))
  expect([7, '8', 9].map(known)).toEqual(['unheard', 'unheard', false])
  // Sessions end while people are away.
  endSession()
  logIn('2', '1001')
  expect(known(7)).toBe(false)
  if (end !== 'closed') {
    answer(end)
    await paying
  }
  expect(known(7)).toBe(false)
  logIn('1', '1002')
  expect(known(7)).toBe(false)
  logIn('1', '1001')
  expect(known('7')).toBe(later)
  // Ten minutes exactly is already too old: an age has to stay below the limit.
  setClock(10 * 60_000)
  expect(known(7)).toBe(false)
  // Old notes are only filtered out on reading, so at 0 they can be found again and forgotten.
  setClock(0)
  // 7 and 8 share one note, so forgetting 8 drops both.
  forgetPayment(8)
  expect(storageKeys()).toEqual(['loginTallowenContext'])
})

test('what has gone through in one window stays paid, though the same was given up in another', async () => {
  logIn('1', '1001')
  let giveUp!: (end: PaymentEnd) => void
  const here = whilePaying([7], () => new Promise<PaymentEnd>((resolve) => (giveUp = resolve)))
  await whilePaying([7], async () => 'paid')
  // The failure removes unpaid notes of 7, but puts the paid one back.
  giveUp('failed')
  await here
  expect(known(7)).toBe('paid')
  forgetPayment(7)
  expect(known(7)).toBe(false)
})
