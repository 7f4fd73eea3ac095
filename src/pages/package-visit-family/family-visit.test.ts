/*
 * Runs the checks of familyVisit against a mocked server and a question that is always declined.
 * Each case tells which days the server is asked about and how many visits the question says are
 * left.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/**
 * vi.mock is moved above the imports, so what its factory uses has to be hoisted as well.
 */
const server = vi.hoisted(() => ({ findIfHasQualificationByApplyDate: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

import { newFormOf, sentAs, type ApplyForm } from '@/components/application/apply-form'
import { firstObjection } from '@/components/form/checks'
import { modal } from '@/utils/ModalsManager'
import { familyVisit } from './family-visit'

const entitled = (usedVisitCount?: number) => ({
  code: 200,
  data: {
    validFromDate: '2026-01-01',
    validToDate: '2026-12-31',
    baseVisitCount: 3,
    usedVisitCount,
  },
})
const asked = vi.spyOn(modal, 'showConfirm')
// Clears the recorded calls, so that calls[0] belongs to the present case.
beforeEach(() => void vi.clearAllMocks())

const stored = { id: '7' }
const withTimes: Partial<ApplyForm> = { startDate: '2026-03-10 08:30', endDate: '2026-03-16 24:00' }
const timed = ['2026-03-10 08:30', '2026-03-16 24:00'] as const

// Of three visits with one used, a new application leaves 3 - 1 - 1 = 1. A missing count is zero,
// which leaves 2. A change takes no further visit: 3 - 1 = 2.
test.each([
  ['new', 1, {}, sentAs.submission, timed, '使用后剩余：1次'],
  ['the first one', undefined, {}, sentAs.submission, timed, '使用后剩余：2次'],
  [
    'changed',
    1,
    { stored, changeReason: '车票' },
    sentAs.submission,
    ['2026-03-10', '2026-03-16'],
    '剩余：2次',
  ],
  ['kept as a draft', 1, {}, sentAs.draft, undefined, undefined],
] as const)(
  'whoever visits the family is asked to use a visit: %s',
  async (_, used, given, as, days, left) => {
    server.findIfHasQualificationByApplyDate.mockResolvedValue(entitled(used))
    asked.mockResolvedValue({ confirm: false, cancel: true })
    const form = { ...newFormOf(familyVisit), ...withTimes, ...given }
    const submission = { form, kind: familyVisit, as, buildRecord: () => ({}) }

    // Declining gives 'told'; a draft is neither checked nor asked about.
    expect(await firstObjection(submission, familyVisit.checks!)).toBe(days && 'told')
    const [query] = server.findIfHasQualificationByApplyDate.mock.calls[0] ?? []
    expect(query && [query.startDate, query.endDate]).toEqual(days)
    expect(query?.id).toBe('stored' in given ? stored.id : undefined)
    const question = asked.mock.calls[0]?.[1]
    if (left) expect(question).toContain(left)
    else expect(question).toBeUndefined()
  },
)
