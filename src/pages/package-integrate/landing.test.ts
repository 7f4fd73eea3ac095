import { beforeEach, expect, it, vi } from 'vitest'
import httpService from '@/api'
import { pageNav } from '@/platform/navigation'
import { urlReceiveParams } from '@/utils/common'
import type { HandOver } from './hand-over'
import { land } from './landing'

vi.mock('@/api', () => ({ default: { queryOrderDetails: vi.fn() } }))

const opened: { page: string; says: Record<string, unknown> | null }[] = []
const open = async ({ url }: { url: string }) => {
  const [page, query = ''] = url.split('?transParams=')
  opened.push({ page: page!.split('/').at(-1)!, says: urlReceiveParams(query) })
}
vi.spyOn(pageNav, 'reLaunch').mockImplementation(open)
vi.spyOn(pageNav, 'navigateTo').mockImplementation(open)
beforeEach(() => void opened.splice(0))

const bill = { mode: 'aprve', billId: '7', billType: 10003, aprvId: '2002' }

it.each<[HandOver, string, string | undefined]>([
  [{}, 'home', undefined],
  [{ menu: 'chuchaishenqing' }, 'home', 'travel-apply'],
  [{ menu: 'chuchaishenqing', suffix: 'O' }, 'home', undefined],
  [{ menu: 'trips' }, 'trips', undefined],
  [{ menu: 'wodeshenpi' }, 'my', 'approval-list-new'],
  [{ menu: 'constructor' }, 'home', undefined],
  [{ menu: 'jipiaodingdanxiangqing', suffix: 'G', billId: '7' }, 'my', 'order-detail-leader'],
  [{ ...bill, source: 'app-pel-2' }, 'my', 'order-detail-leader'],
  [{ ...bill, source: 'vx' }, 'my', 'order-detail-leader'],
  [{ ...bill, source: 'vx2' }, 'home', undefined],
  [{ ...bill, source: 'vx', billType: '99' }, 'my', undefined],
])('%j leads to the tab %s and the page %s', async (handOver, tab, page) => {
  await land(handOver)
  expect(opened[0]!.says?.curPage ?? 'home').toBe(tab)
  expect(opened[1]?.page).toBe(page)
})

it('asks for the kind of an order that the host names by its number alone', async () => {
  vi.mocked(httpService.queryOrderDetails).mockResolvedValue({
    code: 0,
    data: { orderType: 'G' },
    message: '',
  })
  await land({ menu: 'trainDetail', billId: '7' })
  expect(opened[1]).toMatchObject({ page: 'order-details-leader', says: { id: '7', aprv: false } })
})

it.each([
  [undefined, 'travel'],
  ['t1', 'qarn'],
])('a bill with the task %s is approved in "%s"', async (taskId, flowSource) => {
  await land({ ...bill, source: 'pel', taskId })
  expect(opened[1]!.says).toMatchObject({ id: '7', uid: '2002', aprv: true, from: 'thirdSystem', flowSource })
})
