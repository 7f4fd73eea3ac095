/*
 * Tests how the items of a travel form are shown, chosen, stored and read back. Rows are looked up
 * by name and run against small hand-made forms, while a mock answers for the page that would be
 * opened. Stored records go into a form and out again, so both directions have to agree.
 */
import { expect, test, vi } from 'vitest'
import { valueOf } from '@/components/form/rows'
import { pick } from '@/platform/pick'
import {
  attributionFacts,
  itemsToForm,
  itemsToRecord,
  travelItemRows,
  type TravelItemsForm,
} from './travel-items'

vi.mock('@/platform/pick', () => ({ pick: vi.fn() }))

test.each([
  ['insists on it', 1, [true, true]],
  ['only asks for it', 2, [true, false]],
  ['doesn’t ask for it', 0, [false, false]],
])(
  'colleagues say how they are reimbursed where their type of trip %s',
  (_, isShowReimburseMode, expected) => {
    const row = travelItemRows.find(({ name }) => name === 'selectedReimmode')!
    // Two travellers without a personType keep isReimbursedAsOne false. With a single one, code 1
    // would hide the row and the first case would fail.
    const form: TravelItemsForm = {
      tripSelectItem: { id: '3009', paramValue: '工程巡检', isShowReimburseMode },
      travelApplyUsers: [{ userId: 1 }, { userId: 2 }],
      currFormData: {},
    }
    expect([valueOf(row.isShown!, form), valueOf(row.isRequired!, form)]).toEqual(expected)
  },
)

test.each<[string, row: string, chosen: object, left: object]>([
  ['the same project', 'selectedFamProject', { projectCode: 'P1' }, { task: 'T1', type: 7 }],
  ['another project', 'selectedFamProject', { projectCode: 'P2' }, { task: undefined, type: undefined }],
  ['another task', 'selectTask', { taskCode: 'T2' }, { task: 'T2', type: undefined }],
])('what stands below a project, after %s was chosen', async (_, row, chosen, left) => {
  vi.mocked(pick).mockResolvedValue(chosen)
  const form: TravelItemsForm = {
    travelApplyUsers: [],
    currFormData: {
      selectedFamProject: { projectCode: 'P1' },
      selectTask: { taskCode: 'T1' },
      selectedExpenditureType: { id: 7 },
    },
  }
  // The numbers decide, not the objects: P1 over P1 clears nothing, P2 clears task and type, T2
  // only the type.
  await travelItemRows.find(({ name }) => name === row)!.choose!(form)
  const { selectTask: task, selectedExpenditureType: type } = form.currFormData
  expect({ task: task?.taskCode, type: type?.id }).toEqual(left)
})

// The first record has a taskCode but goes out with a taskNumber, as itemsToForm takes either. A
// wbsId of 0 counts as no account and is sent as ''.
test.each([
  ['without a name goes by its number', { taskCode: 'T1' }, 'selectTask', { taskNumber: 'T1' }, 'T1'],
  [
    'whose name is written as null, too',
    { wbsId: 'W1', wbsName: 'null' },
    'selectedWbs',
    { wbsId: 'W1' },
    'W1',
  ],
  ['with a name goes by that', { wbsId: 'W1', wbsName: '主机' }, 'selectedWbs', { wbsId: 'W1' }, '主机'],
  ['that isn’t there is nothing, though platforms write 0', { wbsId: 0 }, 'selectedWbs', { wbsId: '' }, ''],
])('an account %s', (_, stored, name, sent, text) => {
  const form: TravelItemsForm = { travelApplyUsers: [], currFormData: itemsToForm(stored) }
  expect(travelItemRows.find((row) => row.name === name)!.text(form)).toBe(text)
  // The other items have no account here, and none of them may leave an empty fact behind.
  expect(attributionFacts(stored).map((fact) => fact.text)).toEqual(text ? [text] : [])
  expect(itemsToRecord(form)).toMatchObject(sent)
})
