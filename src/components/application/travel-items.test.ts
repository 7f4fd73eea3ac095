import { expect, test, vi } from 'vitest'
import { pick } from '@/platform/pick'
import { travelItemRows, type TravelItemsForm } from './travel-items'

vi.mock('@/platform/pick', () => ({ pick: vi.fn() }))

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
  await travelItemRows.find(({ name }) => name === row)!.choose!(form)
  const { selectTask: task, selectedExpenditureType: type } = form.currFormData
  expect({ task: task?.taskCode, type: type?.id }).toEqual(left)
})
