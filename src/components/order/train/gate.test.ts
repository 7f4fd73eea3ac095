/*
 * Runs `useGate` outside a component against a stubbed platform call, checking that the gate
 * follows the ticket and that an empty answer is asked for again.
 */
import { effectScope, reactive } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { getNowFormatDate } from '@/utils/DateUtil'
import { useGate } from './gate'

/**
 * `vi.mock` is hoisted above the imports, so the stub it hands out has to be hoisted too.
 */
const getTrainPlatform = vi.hoisted(() => vi.fn())
beforeEach(() => getTrainPlatform.mockResolvedValue({ ticketEntrance: '检票口5A' }))
vi.mock('@/api/read', () => ({ read: { getTrainPlatform } }))

it('shows while there is a ticket, also one that is issued or given back meanwhile', async () => {
  const startDate = getNowFormatDate()
  const ride = reactive({ trainNum: 'G47', takeoffPort: 'BXP', startDate, isIssued: false })
  // The spread reads the properties of `ride`, so that a change to `isIssued` runs the watcher
  // again.
  const gate = effectScope().run(() => useGate(() => ({ ...ride })))!
  expect(gate.value).toBe('')
  ride.isIssued = true
  await expect.poll(() => gate.value).toBe('5A')
  ride.isIssued = false
  await expect.poll(() => gate.value).toBe('')
})

it('is looked for again until the station has settled it', async () => {
  // Another train than G47, whose answer may still be remembered.
  const ride = { trainNum: 'G49', takeoffPort: 'BXP', startDate: getNowFormatDate(), isIssued: true }
  const look = () => effectScope().run(() => useGate(() => ride))!
  getTrainPlatform.mockResolvedValueOnce({ ticketEntrance: '' })
  const first = look()
  // The empty answer must be in before the second look starts.
  await expect.poll(() => getTrainPlatform).toHaveResolvedWith({ ticketEntrance: '' })
  const second = look()
  await expect.poll(() => second.value).toBe('5A')
  expect(first.value).toBe('')
})
