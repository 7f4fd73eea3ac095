import { expect, test, vi } from 'vitest'
import { Refused } from '@/api/refusal'
import { askWhoIsIn } from './login-context'

const server = vi.hoisted(() => ({ getLoginContext: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

test.each([
  ['somebody', { userVO: { userId: 7 } }, { userId: 7 }],
  ['nobody', {}, undefined],
  ['nobody', null, undefined],
  ['nobody', { code: 401, message: '未登录' }, undefined],
])('%s is logged in: %j', async (_, answer, user) => {
  server.getLoginContext.mockResolvedValue(answer)
  expect(await askWhoIsIn()).toEqual(user)
})

test('a platform that is busy does not say that nobody is in', async () => {
  server.getLoginContext.mockResolvedValue({ code: '500', message: '服务繁忙' })
  await expect(askWhoIsIn()).rejects.toEqual(new Refused('服务繁忙'))
})
