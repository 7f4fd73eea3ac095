/*
 * Lets the head of a department decide on a request for an account. The request itself is made
 * without a browser, by a second phone that sends the calls of the registration one after another.
 * Both sides meet through a random platform id, so each test finds its own request and no other.
 * The tests then turn it down, agree to it with the answer lost, and open it through an altered
 * address.
 */
import { randomUUID } from 'node:crypto'
import { inject, test } from 'vitest'
import { createPhone, credential, typedCode } from '../sandbox/test-client'
import { urlReceiveParams, urlTranParams } from '../src/utils/common/route-params'
import type { ApprovalLink } from '../src/utils/flow/records'
import { usePhone } from './phone'
import { demandFaults, onTop, sees, tap } from './steps'

const phone = usePhone('generous')

/** An employee without an account proves who she is and asks for one. */
async function register(platform: string): Promise<void> {
  const newcomer = createPhone(inject('appUrl').replace(/\/$/, ''), platform)
  const [mobilePhone, email] = [credential('13800003001'), credential('linxia')]
  // The order matters: the code from the picture is sent before the text message is asked for, and
  // the code from that message has to be read before it can be sent back.
  await newcomer.post('/travel/user/verifCode', { verifCode: typedCode(await newcomer.readPicture()) })
  await newcomer.post('/travel/login/getRegisterSms', { email: 'linxia', mobilePhone })
  const verifCode = credential(await newcomer.readSms())
  await newcomer.post('/travel/user/getContentFromCache', { mobilePhone, verifCode, email })
  await newcomer.post('/travel/user/getCompanyByThirdCompId', ['HR1001'])
  await newcomer.post('/travel/user/submitRegisterReview', {
    userName: '林夏',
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
    rankId: '31',
    rankName: '其他员工',
    dxid: 'DX3001',
    userCode: 'U3001',
  })
}

async function openRequest() {
  // Must be the same for the newcomer and the approver. Being new each time, it also lets the
  // tests expect an empty list once the one request is decided.
  const platform = randomUUID()
  await register(platform)
  const page = await phone.openAs('wangjianye', '', platform)
  await tap(page, '我的')
  await page.getByRole('button', { name: /审批单/ }).tap()
  await sees(page, '账号注册审批')
  await onTop(page).locator('button.card', { hasText: '林夏' }).tap()
  await sees(page, 'DX3001')
  return page
}

test('the head of a department reads who asks for an account, and says why not', async () => {
  const page = await openRequest()
  await tap(page, '驳回')
  await page.getByRole('dialog').getByRole('textbox').fill('请到人事部门登记')
  await tap(page, '确定')
  await sees(page, '操作成功')
  await sees(page, '没有等您审批的单据')
})

test('a decision whose answer was lost is not asked for again', async () => {
  const page = await openRequest()
  await demandFaults(page, { kind: 'lostAnswer', path: 'updateRegisterReview' })
  await tap(page, '同意')
  await sees(page, '该单据已处理')
  // The decision did arrive, so its button has to disappear and not invite a second one.
  await page.getByRole('button', { name: '同意', exact: true }).waitFor({ state: 'detached' })
  await onTop(page).getByRole('button', { name: '返回' }).tap()
  await sees(page, '没有等您审批的单据')
})

test('who asks for an account stands there as the platform has it, whatever the address says', async () => {
  const page = await openRequest()
  // The route and its parameters stand behind the hash, so they are cut out of it by hand.
  const [route, query] = new URL(page.url()).hash.slice(1).split('?')
  const link = urlReceiveParams<ApprovalLink>(new URLSearchParams(query).get('transParams')!)!
  // Only the rank and the dxid are changed. The link still leads to the same request, and the page
  // must show the registered 其他员工 and DX3001.
  const madeUp = { ...link, details: { ...link.details, rankName: '总经理', dxid: 'DX1' } }
  await page.evaluate((to) => (location.hash = to), `${route}?transParams=${urlTranParams(madeUp)}`)
  await sees(page, 'DX3001')
  await sees(page, '其他员工')
  await tap(page, '同意')
  await sees(page, '操作成功')
})
