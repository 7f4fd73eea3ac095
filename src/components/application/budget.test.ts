/*
 * Checks how a form gets, keeps and loses its budget line, how typed amounts are read, and what
 * goes into the record. The server and the picker are mocked, while the rows and functions of the
 * budget module run as they are. Tests of lines set the answer of subjectFeedback first, then
 * fetch, and read the line back from the form.
 */
import { expect, test, vi } from 'vitest'

/**
 * Hoisted because vi.mock runs before the imports, and its factory needs this object.
 */
const server = vi.hoisted(() => ({
  // Always finds an id, so that each fetch goes on to subjectFeedback.
  findControlId: async () => ({ code: 0, data: 7 }),
  subjectFeedback: vi.fn(),
}))
// With its own signs of a refusal.
vi.mock('@/api', async () => ({ default: { ...(await import('@/api/all-calls')).allCalls, ...server } }))
// Stands for a person who leaves the page without choosing, so whatever changes in the form comes
// from the fetch alone.
vi.mock('@/platform/pick', () => ({ pick: async () => undefined }))

import { newApplyForm, noBudget } from './apply-form'
import { findMissing } from '@/components/form/rows'
import {
  budgetRows,
  budgetToForm,
  budgetToRecord,
  estimateToRecord,
  fetchBudgetLines,
  findLapsedLine,
} from './budget'

/**
 * The lines come as JSON text inside msg, which is parsed only if it holds a brace.
 */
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

const lines = ['1', '2'].map((FLGID) => ({ FLGID, CAPTION: `科目${FLGID}`, FAMC: '' }))
const listed = { code: 0, data: { msg: JSON.stringify(lines) } }
const lineTwo = { flgid: '2', caption: '科目2' }
const twin = { code: 0, data: { msg: JSON.stringify([{ FLGID: '3', CAPTION: '科目2', FAMC: '另一项目' }]) } }

/** A form whose budget lines are asked for when something else is chosen. */
function formWith(chosen: object) {
  const form = {
    ...newApplyForm(),
    tripSelectItem: { id: 1, paramValue: '展会', budget: '1' },
    budgetForm: { ...noBudget(), ...chosen },
  }
  // Each derive replaces budgetForm, so it has to be read from the form again after a fetch.
  return { form, derive: (values: object) => void Object.assign(form, values) }
}

test.each([
  ['a chosen one stays', lineTwo, {}],
  ['one that is chosen meanwhile stays, too', { flgid: '1', caption: '科目1' }, lineTwo],
])(
  'no line goes out before it is known to pay for what was chosen since, and %s',
  async (_, before, since) => {
    // The executor runs at once and puts the real resolver here, which lets the test hold the
    // answer back.
    let answer = () => {}
    const asked = new Promise<void>((resolve) => (answer = resolve))
    server.subjectFeedback.mockImplementation(() => asked.then(() => listed))
    const draft = formWith(before)
    // As for each letter of an expense item that is typed.
    const fetching = [fetchBudgetLines(draft), fetchBudgetLines(draft)]
    // No await is needed: fetchBudgetLines blanks the id before it first waits. The second call
    // therefore starts without an id to remember.
    expect(draft.form.budgetForm.flgid).toBe('')
    Object.assign(draft.form.budgetForm, since)
    answer()
    await Promise.all(fetching)
    expect(draft.form.budgetForm.flgid).toBe('2')
  },
)

// In the second row the line offered has the id 2 as well, but another caption, so the chosen one
// still counts as gone.
test.each([
  ['finds its line', listed, undefined, '2'],
  ['is told where that is gone', { code: 0, data: offered }, '科目2', '2'],
  ['is told where another one has its name', twin, '科目2', '3'],
])('whoever sends a form after the lines were lost %s', async (_, found, lapsed, flgid) => {
  const draft = formWith(lineTwo)
  // This answer stays for every later call, so asking again fails, too.
  server.subjectFeedback.mockResolvedValue({ code: 500, message: '服务繁忙' })
  await expect(fetchBudgetLines(draft)).rejects.toMatchObject({ reason: '服务繁忙' })
  expect(draft.form.budgetForm).toMatchObject({ flgid: '', caption: '科目2' })
  // A failed search has to reject: undefined would mean that the line was found.
  await expect(findLapsedLine(draft.form)).rejects.toBeTruthy()
  server.subjectFeedback.mockResolvedValue(found)
  expect(await findLapsedLine(draft.form)).toBe(lapsed)
  expect(draft.form.budgetForm.flgid).toBe(flgid)
})

// The line without an id stands first, and no name was chosen that could match another, so flgid
// stays empty and the required row reports it.
test('a line without an id is listed, but never taken by itself: the person is asked to choose', async () => {
  const budgetList = [{ FLGID: null, CAPTION: '管理费用', FAMC: '' }, ...lines]
  server.subjectFeedback.mockResolvedValue({ code: 0, data: { msg: JSON.stringify(budgetList) } })
  const draft = formWith({})
  await fetchBudgetLines(draft)
  expect(draft.form.budgetForm).toMatchObject({ flgid: '', budgetList })
  expect(findMissing(budgetRows, draft.form)).toMatchObject({ field: 'flgid' })
})

// Parts drop their decimals and fall to 0 above 99999; the sum keeps two decimals and ends before
// a second point.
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

// The parts in the form equal the stored ones, empty counting as 0, so the stored 500 stands;
// typing 300 makes them differ, and the sum becomes 300.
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
  // The empty parts may be missing because the stored trip has the same type and nothing above 0
  // for them.
  expect(findMissing(budgetRows, form)).toBeUndefined()
  expect(budgetToRecord(form)).toMatchObject({ fszNum, estimatedTrainFare: 0 })
})

test('a part that was approved can’t be emptied by a change', () => {
  const stored = {
    travelTypeId: 7,
    flgid: '2',
    caption: '差旅费',
    fail: '7',
    fszNum: 500,
    estimatedHotelCost: 500,
  }
  const form = {
    ...newApplyForm(),
    ...budgetToForm(stored),
    stored,
    changeReason: '改期',
    tripSelectItem: { id: '7', paramValue: '展会', budget: '2' },
  }
  // The stored 500 makes this part required, while the other three, never approved, may stay
  // empty.
  form.budgetForm.estimatedHotelCost = ''
  expect(findMissing(budgetRows, form)).toMatchObject({ field: 'estimatedHotelCost' })
})

test.each([
  ['may stay open leaves the record to the budget', 2, '7'],
  ['is insisted on takes its place', 1, 'P1'],
])('beside a budget a project that %s', (_, isShowConstructionProject, fail) => {
  const { form } = formWith({ ...lineTwo, failId: '7' })
  Object.assign(form.tripSelectItem, { isShowConstructionProject })
  form.budgetEstimateForm.budgetEstimateProjectId = 'P1'
  // The estimate is spread last, so its fail wins where it has one; with 2 it adds no project, and
  // the 7 of the budget remains.
  expect({ ...budgetToRecord(form), ...estimateToRecord(form) }).toMatchObject({ fail })
})
