/*
 * Walks through both ways to an account: an employee of a known company, whom the head of the
 * department must accept, and anybody else with a phone. The order of the calls is what is tested.
 * The sandbox remembers on the applicant's side which codes were right, and later steps open only
 * after that.
 */
import { expect, test } from 'vitest'
import { settings } from './settings.ts'
import { byPassword, credential, startSandbox, typedCode } from './test-client.ts'

test('an employee registers step by step, and logs in once the head of the department agrees', async () => {
  const sandbox = await startSandbox()
  const phone = sandbox.phone()
  const ask = async (path: string, content: unknown) => (await phone.post(path, content)).data
  const [mobilePhone, email] = [credential('13800003002'), credential('luoxing')]

  const forSms = { email: 'luoxing', mobilePhone }
  // No text message goes out before the code in the picture was typed; the same request passes
  // after it.
  expect((await ask('/travel/login/getRegisterSms', forSms)).msg).toBe('请输入图形验证码')
  await ask('/travel/user/verifCode', { verifCode: typedCode(await phone.readPicture()) })
  expect((await ask('/travel/login/getRegisterSms', forSms)).code).toBe(200)
  // The ranks are closed to strangers. The same question is answered below, once the code from the
  // message was accepted.
  expect((await phone.post('/travel/base/getRankList', { cid: '1001' })).status).toBe(403)

  const verifCode = credential(await phone.readSms())
  const found = await ask('/travel/user/getContentFromCache', {
    loginOrRegister: 1,
    mobilePhone,
    verifCode,
    email,
    cid: '',
  })
  const records: { compid: string; xsmc: string }[] = found.result[0]
  const companies = await ask(
    '/travel/user/getCompanyByThirdCompId',
    records.map(({ compid }) => compid),
  )
  expect(companies.result.map(({ cid }: { cid: string }) => cid)).toEqual(['1001', '1002'])
  const [rank] = await ask('/travel/base/getRankList', { cid: '1001' })

  // The name is markup on purpose: it must reach the reviewer unchanged, as plain text.
  const form = {
    userName: '<img src=x onerror=alert(1)>',
    mobile: mobilePhone,
    email,
    idNumber: credential('110101199003072009'),
    sex: 0,
    cid: '1001',
    cname: '晨岭科技有限公司',
    compId: '100151',
    compName: '研发中心',
    costCenterId: '100101',
    costCenterName: '研发中心',
    rankId: rank.id,
    rankName: rank.name,
    dxid: 'DX3002',
    userCode: 'U3002',
  }
  const send = (change: object) => phone.post('/travel/user/submitRegisterReview', { ...form, ...change })
  const submit = async (change: object) => (await send(change)).data
  // Company 1005 is not among those found for this person, which were 1001 and 1002.
  expect((await submit({ cid: '1005' })).msg).toBe('您不是该单位的员工')
  expect((await send({ rankId: '' })).status).toBe(400)
  expect((await submit({})).code).toBe(200)
  // A second form is refused while the first one waits.
  expect((await submit({})).msg).toBe('您的注册信息正在审核中')

  // A phone for each colleague, so that their sessions don't mix with the applicant's.
  const colleague = async (account: string) => {
    const one = sandbox.phone()
    await one.logIn(account)
    return one
  }
  const head = await colleague('wangjianye')
  const waiting = async () => {
    const question = { cid: '1001', aprvUser: '2002' }
    return (await head.post('/travel/approverLog/getWaitApproverList', question)).data
  }
  const [{ type, userRegisters }] = await waiting()
  expect([type, userRegisters.userName]).toEqual(['10018', form.userName])
  const review = { id: userRegisters.id, state: 1, userCode: 'U9' }
  const judge = async (who: typeof phone) =>
    (await who.post('/travel/user/updateRegisterReview', review)).data
  // Has to come before the head's verdict: the refusal must leave the registration open for the
  // next line.
  expect((await judge(await colleague('lilan'))).code).toBe(500)
  // The calls run from left to right: the verdict counts, a second one is refused, and nothing is
  // left waiting.
  expect([(await judge(head)).code, (await judge(head)).code, await waiting()]).toEqual([200, 500, []])
  // The form asked for no password, so the newcomer starts with the one from the settings.
  const newcomer = byPassword('luoxing', settings.initialPassword)
  expect((await phone.post('/travel/login', newcomer)).data.message).toBeFalsy()
})

test('anybody may ask for an account with a phone, once the code is right', async () => {
  const phone = (await startSandbox()).phone()
  const mobilePhone = credential('13900009999')
  const form = {
    userName: '丁一',
    mobile: mobilePhone,
    email: credential('ding@new.example'),
    cname: '新客户公司',
  }
  const submit = async () => (await phone.post('/travel/user/submitRegisterReview', form)).data
  expect((await submit()).msg).toBe('验证码有误，请重新输入！')
  await phone.post('/travel/login/sendValidateCode', { mobilePhone })
  const verifCode = credential(await phone.readSms())
  await phone.post('/travel/login/checkVerIfCode', { mobilePhone, verifCode, cid: '' })
  // The form is the same as the one refused above and holds no code. It passes because the check
  // before it was remembered.
  expect((await submit()).code).toBe(200)
})
