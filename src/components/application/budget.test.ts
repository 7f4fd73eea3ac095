import { expect, test, vi } from 'vitest'

const server = vi.hoisted(() => ({
  findControlId: async () => ({ code: 0, data: 7 }),
  subjectFeedback: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))
vi.mock('@/platform/pick', () => ({ pick: async () => undefined }))

import { newApplyForm, noBudget } from './apply-form'
import { findMissing } from '@/components/form/rows'
import { budgetRows, budgetToForm, budgetToRecord, fetchBudgetLines } from './budget'

const offered = { msg: JSON.stringify([{ FLGID: '2', CAPTION: '差旅费', FAMC: '' }]) }

test.each([
  ['is gone', offered, '1', '1'],
  ['can’t be looked up', null, '1', '1'],
  ['was never chosen', offered, '', '2'],
])('whoever only looks at a budget line that %s', async (_, data, flgid, expected) => {
  server.subjectFeedback.mockResolvedValue({ code: 0, data })
  const form = {
    ...newApplyForm(),
    tripSelectItem: { id: 1, paramValue: '展会', budget: '1' },
    budgetForm: { ...noBudget(), flgid, failId: '7' },
  }
  await budgetRows.find(({ name }) => name === 'flgid')!.choose!(form)
  expect(form.budgetForm).toMatchObject({ flgid: expected, failId: expect.anything() })
})

test('no line goes out before it is known to pay for what was chosen since, and a chosen one stays', async () => {
  const lines = ['1', '2'].map((FLGID) => ({ FLGID, CAPTION: `科目${FLGID}`, FAMC: '' }))
  let answer = () => {}
  const asked = new Promise<void>((resolve) => (answer = resolve))
  server.subjectFeedback.mockImplementation(async () => {
    await asked
    return { code: 0, data: { msg: JSON.stringify(lines) } }
  })
  const form = {
    ...newApplyForm(),
    tripSelectItem: { id: 1, paramValue: '展会', budget: '1' },
    budgetForm: { ...noBudget(), flgid: '2', caption: '科目2' },
  }
  const derive = (values: object) => void Object.assign(form, values)
  // As for each letter of an expense item that is typed.
  const fetching = [fetchBudgetLines({ form, derive }), fetchBudgetLines({ form, derive })]
  expect(form.budgetForm.flgid).toBe('')
  answer()
  await Promise.all(fetching)
  expect(form.budgetForm.flgid).toBe('2')
})

test.each([
  ['estimatedAirfare', '12.8', '12'],
  ['estimatedAirfare', '99,999.00', '99999'],
  ['estimatedAirfare', '100000', '0'],
  ['fszNum', '1,250,000.75', '1250000.75'],
  ['fszNum', '12.5.5', '12.5'],
] as const)('of the amount %s, typed as %s, counts %s', (name, typed, expected) => {
  const form = newApplyForm()
  budgetRows.find((row) => row.name === name)!.write!(form, typed)
  expect(form.budgetForm[name]).toBe(expected)
})

test.each([
  ['keeps its sum, whatever else is changed', {}, 500],
  ['has the sum of its parts once one of them is typed', { estimatedAirfare: '300' }, 300],
])('a trip that was approved with a sum alone %s', (_, typed, fszNum) => {
  const stored = {
    travelTypeId: 7,
    flgid: '2',
    caption: '差旅费',
    fail: '7',
    fszNum: 500,
    estimatedHotelCost: 0,
  }
  const form = {
    ...newApplyForm(),
    ...budgetToForm(stored),
    stored,
    changeReason: '改期',
    tripSelectItem: { id: '7', paramValue: '展会', budget: '2' },
  }
  Object.assign(form.budgetForm, typed)
  expect(findMissing(budgetRows, form)).toBeUndefined()
  expect(budgetToRecord(form)).toMatchObject({ fszNum, estimatedTrainFare: 0 })
})
