/*
 * Checks when `readPerson` turns a refusal into null and when it passes the failure on. The
 * server's answers and the login are replaced, while the decisions of `askAbout` and
 * `findOutsider` run as they are.
 */
import { expect, test, vi } from 'vitest'
import { readPerson } from './person-record'

const server = vi.hoisted(() => ({ getUserByIdUser: vi.fn(), getEmployeeList: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '9' }),
}))

/**
 * This is no `Refused`, so `askAbout` throws it on before it looks at where the person belongs.
 */
const lost = Symbol('lost')
const refuses = async () => ({ code: 1, data: null, message: '用户不存在' })
// With `{}` neither type nor number is known, so the kept list is searched, and user 1 isn't on
// it. The '7' of the last row is found there, as `looseEqual` matches it with the number 7.
test.each<[string, object, () => Promise<unknown>, boolean]>([
  ['from outside', { personType: '2' }, refuses, true],
  ['on a list without types, and without a number of the house', { cid: 1 }, refuses, true],
  ['from outside, on a lost line', { personType: 2 }, () => Promise.reject(lost), false],
  ['of the house', { personType: 0 }, refuses, false],
  ['on loan to the house', { personType: 5 }, refuses, false],
  ['of the house, on a list without types', { cid: 1, dxid: 'D1' }, refuses, false],
  ['whose application tells only the name', {}, refuses, false],
  ['of whom an order tells only the id, and whom a colleague keeps', { userId: '7' }, refuses, true],
])('somebody %s, whose record is refused', async (_, person, answer, isFine) => {
  server.getEmployeeList.mockResolvedValue({ code: 0, data: { total: 1, rows: [{ userId: 7 }] } })
  server.getUserByIdUser.mockImplementation(answer)
  const found = readPerson({ userId: 1, ...person })
  await (isFine ? expect(found).resolves.toBeNull() : expect(found).rejects.toBeDefined())
})
