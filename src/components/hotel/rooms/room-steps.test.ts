/*
 * Checks when a booking is stopped for want of an application. Each case sets the answers of three
 * mocked calls (the setting, the credit, the number of applications), runs `lacksApplication` and
 * reduces its verdict to a few words. The first table keeps the person and varies the answers; the
 * second keeps the answers and varies the person or the trip.
 */
import { expect, it, vi } from 'vitest'
import httpService from '@/api'
import type { ChosenRoom } from '@/api/records/hotel-booking'
import { lacksApplication } from './room-steps'

// Vitest hoists this above the imports, so the step under test already gets these stubs when it
// loads.
vi.mock('@/api', () => ({
  default: { getManagementParamValue: vi.fn(), getCreditStandard: vi.fn(), getTravelApplyCount: vi.fn() },
}))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  // No case names a `checkiner`, so the step falls back on this user's id.
  loginContext: () => ({ loginOrgId: '1001', userId: '1' }),
}))

const answer = (data: unknown) => ({ code: 0, data, message: '' })
const busy = { code: 500, data: null, message: '服务繁忙' }

it.each<[string, string, object, object, string]>([
  ['nobody counts credit', 'false', answer(5), answer(0), 'goes on'],
  ['there is no credit', 'true', answer(0), answer(0), 'goes on'],
  ['there is an application', 'true', answer(5), answer('1'), 'goes on'],
  ['there is none', 'true', answer(5), answer(0), 'is told'],
  ['nobody can say whether there is credit', 'true', busy, answer(0), '服务繁忙'],
  ['nobody can say whether there is one', 'true', answer(5), busy, '服务繁忙'],
])('a guest with credit needs an application; where %s, the booking %s', async (...row) => {
  const [, paramValue, credit, count, expected] = row
  vi.mocked(httpService.getManagementParamValue).mockResolvedValue(answer({ paramValue }) as never)
  vi.mocked(httpService.getCreditStandard).mockResolvedValue(credit as never)
  vi.mocked(httpService.getTravelApplyCount).mockResolvedValue(count as never)
  const verdict = lacksApplication({ currentRank: { isApplyRelation: 1 } } as unknown as ChosenRoom)
  // A failed lookup has to surface as a rejection: swallowed as "no credit", it would read 'goes
  // on' and let the booking through.
  const outcome = await Promise.resolve(verdict).then(
    (found) => (found ? 'is told' : 'goes on'),
    (failure) => failure.reason,
  )
  expect(outcome).toBe(expected)
})

it.each<[string, object, string]>([
  ['whose rank needs one', { currentRank: { isApplyRelation: '1' } }, 'is told'],
  ['whose rank says nothing', { currentRank: {} }, 'goes on'],
  ['who leads', { currentRank: { isApplyRelation: 0 } }, 'goes on'],
  ['without a rank', {}, 'goes on'],
  ['in an emergency', { currentRank: { isApplyRelation: 1 }, isEmergencyQuery: true }, 'goes on'],
  [
    'who travels on one that nobody counts',
    { currentRank: { isApplyRelation: 1 }, hasApplication: true },
    'goes on',
  ],
])('somebody with credit and no application %s', async (_, room, expected) => {
  // With these answers the lookups end in a refusal, so 'goes on' means that the room itself
  // settled the matter before they were made.
  vi.mocked(httpService.getManagementParamValue).mockResolvedValue(answer({ paramValue: 'true' }) as never)
  vi.mocked(httpService.getCreditStandard).mockResolvedValue(answer(5) as never)
  vi.mocked(httpService.getTravelApplyCount).mockResolvedValue(answer(0) as never)
  expect((await lacksApplication(room as ChosenRoom)) ? 'is told' : 'goes on').toBe(expected)
})
