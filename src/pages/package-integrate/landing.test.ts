import { beforeEach, expect, it, vi } from 'vitest'
import { pageNav } from '@/platform/navigation'
import { urlReceiveParams } from '@/utils/common'
import type { HandOver } from './hand-over'
import { land } from './landing'

const server = vi.hoisted(() => ({
  queryOrderDetails: vi.fn(),
  getWaitApproverList: vi.fn(),
  queryAllTodoTasks: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))

const opened: { page: string; says: Record<string, unknown> | null }[] = []
const open = async ({ url }: { url: string }) => {
  const [page, query = ''] = url.split('?transParams=')
  opened.push({ page: page!.split('/').at(-1)!, says: urlReceiveParams(query) })
}
vi.spyOn(pageNav, 'reLaunch').mockImplementation(open)
vi.spyOn(pageNav, 'navigateTo').mockImplementation(open)
beforeEach(() => {
  opened.splice(0)
  vi.mocked(pageNav.reLaunch).mockClear()
})

const bill = { mode: 'aprve', billId: '7', billType: 10003, source: 'vx' }
const answer = (data: object[]) => ({ code: 200, data, message: '' })
const none = answer([])
beforeEach(() => {
  server.getWaitApproverList.mockResolvedValue(none)
  server.queryAllTodoTasks.mockResolvedValue(none)
})

it.each<[HandOver, string, string | undefined]>([
  [{}, 'home', undefined],
  [{ menu: 'chuchaishenqing' }, 'home', 'travel-apply'],
  [{ menu: 'chuchaishenqing', suffix: 'O' }, 'home', undefined],
  [{ menu: 'trips' }, 'trips', undefined],
  [{ menu: 'wodeshenpi' }, 'my', 'approval-list-new'],
  [{ menu: 'constructor' }, 'home', undefined],
  [{ menu: 'jipiaodingdanxiangqing', suffix: 'G', billId: '7' }, 'my', 'order-detail-leader'],
  [{ ...bill, source: 'app-pel-2' }, 'my', 'order-detail-leader'],
  [bill, 'my', 'order-detail-leader'],
  [{ ...bill, source: 'vx2' }, 'home', undefined],
  [{ ...bill, billType: '99' }, 'my', undefined],
])('%j leads to the tab %s and the page %s', async (handOver, tab, page) => {
  await land(handOver)
  expect(opened[0]!.says?.curPage ?? 'home').toBe(tab)
  expect(opened[1]?.page).toBe(page)
})

it.each<[HandOver, string[]]>([
  [{ menu: 'chuchaishenqing' }, ['travel-apply']],
  [{ menu: 'trips' }, ['index-travel']],
  [{ menu: 'unknown' }, []],
  [bill, ['order-detail-leader']],
])('%j leaves open what its person was writing, and opens %j above it', async (handOver, pages) => {
  const resume = vi.spyOn(pageNav, 'resume').mockReturnValue(true)
  await land(handOver)
  resume.mockRestore()
  expect(opened.map(({ page }) => page)).toEqual(pages)
  expect(pageNav.reLaunch).not.toHaveBeenCalled()
})

it('asks for the kind of an order that the host names by its number alone', async () => {
  server.queryOrderDetails.mockResolvedValue({
    code: 0,
    data: { orderType: 'G' },
    message: '',
  })
  await land({ menu: 'trainDetail', billId: '7' })
  expect(opened[1]).toMatchObject({ page: 'order-details-leader', says: { id: '7', aprv: false } })
})

it.each<[string, HandOver, object[], string, object]>([
  [
    'that waits for its reader',
    { ...bill, taskId: 't1' },
    [{ dataType: 1, businessKey: '7', taskId: 't1', type: 10003 }],
    'order-detail-leader',
    { aprv: true, taskId: 't1', flowSource: 'qarn', from: 'thirdSystem' },
  ],
  [
    'for a car',
    { ...bill, billType: 10006 },
    [{ cid: 7, type: 10006, costCenterId: 'c' }],
    'car-apply-detail',
    { aprv: true, costCenterId: 'c' },
  ],
  [
    'that a function names',
    { menu: 'jipiaodingdanxiangqing', suffix: 'O', billId: '7' },
    [{ cid: '7', type: '10003' }],
    'order-detail-leader',
    { aprv: true },
  ],
  [
    'that waits for nobody, or for others',
    bill,
    [{ cid: '8', type: 10003 }],
    'order-detail-leader',
    { id: '7', aprv: false },
  ],
])('a bill %s', async (_, handOver, waiting, page, says) => {
  server.getWaitApproverList.mockResolvedValue(answer(waiting))
  server.queryAllTodoTasks.mockResolvedValue(answer(waiting))
  await land(handOver)
  expect(opened[1]).toMatchObject({ page, says })
})

it('a bill can be decided though the list of what waits is lost: its page asks once more', async () => {
  server.getWaitApproverList.mockRejectedValue(undefined)
  await land(bill)
  expect(opened[1]!.says).toMatchObject({ id: '7', aprv: true, from: 'thirdSystem', flowSource: 'travel' })
})
