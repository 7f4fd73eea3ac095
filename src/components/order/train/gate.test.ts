import { effectScope, reactive } from 'vue'
import { expect, it, vi } from 'vitest'
import { getNowFormatDate } from '@/utils/DateUtil'
import { useGate } from './gate'

vi.mock('@/api/read', () => ({ read: { getTrainPlatform: async () => ({ ticketEntrance: '检票口5A' }) } }))

it('shows while there is a ticket, also one that is issued or given back meanwhile', async () => {
  const startDate = getNowFormatDate()
  const ride = reactive({ trainNum: 'G47', takeoffPort: 'BXP', startDate, isIssued: false })
  const gate = effectScope().run(() => useGate(() => ({ ...ride })))!
  expect(gate.value).toBe('')
  ride.isIssued = true
  await expect.poll(() => gate.value).toBe('5A')
  ride.isIssued = false
  await expect.poll(() => gate.value).toBe('')
})
