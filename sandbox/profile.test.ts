/*
 * Changes a user's own data through the sandbox's endpoints and reads it back through others, so
 * that a change counts only once it shows elsewhere. Both tests start a sandbox of their own and
 * log in first. Small helpers cut each answer down to its message or code, since the refusals here
 * are told inside the answer.
 */
import { expect, test } from 'vitest'
import { startSandbox } from './test-client.ts'

test('people change their own profile, and the next login context shows it', async () => {
  const { phone } = await startSandbox()
  const lilan = phone()
  await lilan.logIn('lilan')
  const me = async () => (await lilan.post('/travel/loginContext')).data.userVO
  // The login context also hands out the token that the changes below must carry as tokenId, so it
  // is read before the first of them.
  const { accessToken } = await me()
  // The content is spread last and may replace userId or tokenId, as the last two refusals do. An
  // undefined message means that the change was taken.
  const change = async (name: string, content: object) => {
    const request = { cid: '1001', userId: '2001', tokenId: accessToken, ...content }
    return (await lilan.post(`/travel/base/modifyUser${name}`, request)).data.message
  }

  expect(await change('Email', { email: 'li@new.example' })).toBeUndefined()
  expect(await change('CostCenter', { costCenterId: '100102', costCenterName: '市场部' })).toBeUndefined()
  expect(await me()).toMatchObject({ email: 'li@new.example', costCenterName: '市场部' })

  expect(await change('Phone', { mobilePhone: '13800002002' })).toBe('手机号码已被使用')
  expect(await change('Email', { email: '<script>' })).toBe('邮箱格式错误')
  expect(await change('CostCenter', { costCenterId: '100104', costCenterName: '项目部' })).toBe(
    '该费用归属部门不可用',
  )
  expect(await change('Gender', { sex: 1, userId: '2002' })).toBe('只能修改本人信息')
  expect(await change('Gender', { sex: 1, tokenId: 'guessed' })).toBe('只能修改本人信息')
})

test('papers and agents are kept, and strangers see neither', async () => {
  const { phone } = await startSandbox()
  const [lilan, fromElsewhere] = [phone(), phone()]
  await lilan.logIn('lilan')
  await fromElsewhere.logIn('chenyu', '1002')
  const own = { userId: '2001', cid: '1001' }

  const card = {
    ...own,
    idType: '1',
    idTypeName: '身份证',
    idNumber: '110101199003072009',
    expirationDate: '长期有效',
  }
  const person = {
    nationalityName: '中国',
    birthday: '1990-3-7',
    userCnName: '李岚',
    cardEnglishName: 'LI/LAN',
  }
  const save = async (...papers: object[]) =>
    (await lilan.post('/travel/home/addUserIdentification', papers)).data?.code
  // A paper whose number was left empty. Alone it is refused with 400, but beside a filled one it
  // does no harm.
  const none = { ...card, ...person, idNumber: '', expirationDate: '' }
  expect(await save(none)).toBe(400)
  // Only the last digit differs from the card. The weighted sum of the first 17 digits is 168, and
  // 168 mod 11 = 3 asks for the check digit 9, so 8 fails.
  expect(await save({ ...card, ...person, idNumber: '110101199003072008' })).toBe(500)
  expect(await save({ ...card, idType: '3', idTypeName: '护照', idNumber: 'EA1234567' }, none)).toBe(200)
  expect(await save({ ...card, ...person })).toBe(200)
  const papers = (await lilan.post('/travel/home/getIdentificationByUserId', own)).data.data
  // Lists must match in length here, too: the passport saved before the card is gone, so a save
  // replaces all papers.
  expect(papers).toMatchObject({ userInfo: { nationalityName: '中国' }, identificationInfo: [card] })
  // The stranger names the company of their own session, but another's userId. The answer is empty
  // instead of a refusal.
  const spied = await fromElsewhere.post('/travel/home/getIdentificationByUserId', { ...own, cid: '1002' })
  expect(spied.data.data).toBeNull()

  const agents = { ...own, agentType: 1 }
  const choose = async (id: string) =>
    (
      await lilan.post('/travel/base/updateUserAgentByUserId', {
        ...agents,
        agentUserIdList: [id],
        agentUserNameList: ['同事'],
      })
    ).data.code
  // The two choices run one after the other. The refused one must leave the first in place, as the
  // list below shows.
  expect([await choose('2007'), await choose('2008')]).toEqual([200, 500])
  expect((await lilan.post('/travel/base/getUserAgentList', agents)).data.result).toEqual([
    { userAgentID: '2007', userAgenName: '何琳' },
  ])
})
