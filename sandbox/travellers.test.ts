/*
 * Lets two users share one sandbox, where the first enters an outsider and both then look for him.
 * Each step builds on the state left by the one before: a refused entry, an accepted one, a
 * duplicate, and at last the disabling of the record.
 */
import { expect, test } from 'vitest'
import { startSandbox, type Phone } from './test-client.ts'

const outsider = {
  cid: '1001',
  userCnName: '唐远',
  mobilePhone: '13900001111',
  idNumber: '110101199003072084',
  costCenterId: '100102',
  rankId: '31',
  sex: '0',
  personType: '2',
  enable: '1',
}
const part = { cid: '1001', pageNum: 0, pageSize: 20 }
const namesFor = async (phone: Phone, query: object): Promise<string[]> => {
  // The query comes last, so it can also replace the company or the page.
  const { data } = await phone.post('/travel/base/getEmployeeListByCondtion', { ...part, ...query })
  return data.rows.map(({ userCnName }: { userCnName: string }) => userCnName)
}

test('an outsider travels only with whoever has entered him', async () => {
  const { phone } = await startSandbox()
  const [lilan, helin] = [phone(), phone()]
  await lilan.logIn('lilan')
  await helin.logIn('helin')
  const add = async (change: object) =>
    (await lilan.post('/travel/home/addOtherUser', { ...outsider, ...change })).data
  // A refused entry must leave nothing behind, or the next line would meet its own identity number
  // as a duplicate.
  expect((await add({ costCenterId: '100104' })).message).toBe('该费用归属部门不可用')
  const { userId } = (await add({})).data
  expect((await add({ userCnName: '另一人' })).message).toBe('该身份证号码已存在')

  const byName = { userCnName: '唐' }
  expect(await namesFor(lilan, { ...byName, userId: '2001' })).toEqual(['唐远'])
  // He was entered with person type 2, so a list limited to type 0 must not hold him.
  expect(await namesFor(lilan, { personTypeCondition: '0', userId: '2001' })).not.toContain('唐远')
  expect(await namesFor(helin, { ...byName, userId: '2007' })).toEqual([])

  await lilan.post('/travel/home/editOthersUser', { ...outsider, userId, enable: '0' })
  expect(await namesFor(lilan, { ...byName, userId: '2001' })).toEqual([])
})
