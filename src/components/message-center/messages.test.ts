/*
 * Pages through useNotifications against a small server that forgets its unread messages once they
 * are marked as read. What the list still shows after a refresh therefore comes from its own
 * memory.
 */
import { expect, test, vi } from 'vitest'

const server = vi.hoisted(() => {
  let unread = Array.from({ length: 125 }, (_, id) => ({ id }))
  return {
    getNotReadMessage: async ({ pageNum, pageSize }: { pageNum: number; pageSize: number }) => ({
      code: 0,
      data: { total: unread.length, rows: unread.slice(pageNum, pageNum + pageSize) },
    }),
    getUserByIdUser: async () => ({ code: 0 }),
    setAllMessageToRead: async () => void (unread = []),
    tell: (id: number) => void unread.push({ id }),
  }
})
vi.mock('@/api', () => ({ default: server }))

import { useNotifications } from './messages'

test('what counts as read together is all there to be read, and stays below what is new later', async () => {
  const list = useNotifications()
  await list.start()
  expect([list.rows.length, list.tail]).toEqual([10, 'idle'])
  while (list.tail === 'idle') await list.more()
  expect([list.rows.length, list.tail]).toEqual([125, 'end'])
  await list.refresh()
  expect(list.rows).toHaveLength(125)
  server.tell(125)
  await list.refresh()
  expect([list.rows.length, list.rows[0]!.id]).toEqual([126, 125])
})
