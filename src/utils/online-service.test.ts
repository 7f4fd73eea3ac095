/*
 * Checks that asking about an order opens the web chat in each case, and that a card goes along
 * only for a hotel order that could be read. The address handed to `navigateTo` is taken apart
 * again with `urlReceiveParams`, down to the card's JSON.
 */
import { expect, test, vi } from 'vitest'

const server = vi.hoisted(() => ({ queryOrderDetails: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))
vi.mock('@env/online-service', () => ({ onlineService: { chatPage: 'https://chat.example/im', peerId: '' } }))

import { pageNav } from '@/platform/navigation'
import { urlReceiveParams } from './common'
import { askAboutOrder } from './online-service'

const HOTEL = 1
const TRAIN = 6
const stored = { code: 0, data: { id: '7', orderNum: 'H7', hotelName: '江畔酒店' } }

// The train is given the same readable order, so its missing card shows that the kind of order
// decides, not the answer.
test.each([
  ['a hotel', HOTEL, async () => stored, '订单编号：H7'],
  ['a hotel whose order can’t be read', HOTEL, () => Promise.reject(), undefined],
  ['a train', TRAIN, async () => stored, undefined],
])('whoever asks about %s reaches the service', async (_, typeId, answer, card) => {
  server.queryOrderDetails.mockImplementation(answer)
  vi.stubGlobal('location', new URL('https://travel.example/'))
  const open = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue(undefined as never)
  await askAboutOrder({ typeId, id: '7' })
  const [, params] = (open.mock.lastCall![0].url as string).split('params=')
  const { url } = urlReceiveParams(params) as { url: string }
  const given = new URL(url).searchParams.get('otherParams')
  expect(given && JSON.parse(given).productInfo.other_title_one).toBe(card ?? null)
  // URLSearchParams writes a blank as a plus and a real plus as %2B, so a plus left here would be
  // a blank.
  expect(url).not.toContain('+')
})
