/*
 * Follows sendings without an answer through storage, with the clock, the person and the dialog's
 * reply in the tests' hands. Forms remember and settle their own entries, while `hasUntold`,
 * `tellUnheard` and a newly opened form see what is left of them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setClock } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import { readStorage, removeStorage, storageKeys } from '@/platform/storage'
import { modal } from './ModalsManager'
import { hasUntold, tellUnheard, unheardOf } from './unheard'

/**
 * Read at each call of `ownerOfSession`, so a test can change the person half-way.
 */
let person = '7'
vi.mock('@/session', async (original) => ({ ...(await original<object>()), ownerOfSession: () => person }))
const asked = vi.spyOn(modal, 'showConfirm')
const open = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue()

const list = '/src/pages/package-flight/flight-order-list/flight-order-list'
/** Each opening of the page, in whichever window. */
const openForm = () => unheardOf({ name: '订单', list })
const MORNING = Date.parse('2026-05-10T08:00')

beforeEach(() => {
  person = '7'
  setClock(MORNING)
  // By default the person picks the other button, which means sending anyway.
  asked.mockReset().mockResolvedValue({ confirm: false, cancel: true })
})
afterEach(() => {
  setClock()
  storageKeys().forEach(removeStorage)
  open.mockClear()
})

// An entry counts for less than 24 hours and for its owner alone: 12 hours later it still raises
// the question, after 25 it doesn't.
test.each<[what: string, later: () => unknown, isDoubtful: boolean]>([
  ['the app opens anew', () => {}, true],
  ['the evening comes', () => setClock(MORNING + 12 * 3600_000), true],
  ['the next day comes', () => setClock(MORNING + 25 * 3600_000), false],
  ['the phone is lent to somebody', () => (person = '8'), false],
])('no answer has come, and %s', async (_, later, isDoubtful) => {
  openForm().remember()
  later()
  expect(hasUntold()).toBe(isDoubtful)
  expect(await openForm().mayFollow()).toBe(true)
  expect(asked).toHaveBeenCalledTimes(Number(isDoubtful))
})

test('it is told once; the next sending asks until the person would rather have two', async () => {
  openForm().remember()
  await tellUnheard()
  expect([hasUntold(), asked.mock.lastCall?.[1]]).toEqual([
    false,
    '刚才提交的订单尚未收到结果，可能已经成功。请先查看，以免重复提交。',
  ])

  // Being told doesn't settle the entry, so the new form still asks. Looking at the list keeps the
  // doubt; choosing to send drops the entry, and the third try passes unasked. With the one from
  // `tellUnheard` that makes three questions.
  const form = openForm()
  asked.mockResolvedValueOnce({ confirm: true, cancel: false })
  expect(await form.mayFollow()).toBe(false)
  expect(open).toHaveBeenCalledExactlyOnceWith({ url: list })
  expect(await form.mayFollow()).toBe(true)
  expect(await form.mayFollow()).toBe(true)
  expect(asked).toHaveBeenCalledTimes(3)
})

test('an answer settles its own sending, not that of another window', async () => {
  const [here, there] = [openForm(), openForm()]
  here.remember()
  // Entries are told apart by time, page and owner. Without this second both would be the same,
  // and settling one would remove the other.
  setClock(MORNING + 1000)
  there.remember()
  there.settle(true)
  expect(readStorage('sentUnheard')).toHaveLength(1)
  here.settle(false)
  // Who sent it has read of the lost line.
  expect(hasUntold()).toBe(false)
  // The entry was only marked as told, and the form still holds it, so a late answer can remove
  // it. An empty list leaves no key behind.
  here.settle(true)
  expect(storageKeys()).toEqual([])
})
