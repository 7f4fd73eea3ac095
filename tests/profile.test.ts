/*
 * Walks through what people do on their profile: change their own data and documents, switch
 * company, pick a department, log out, or ask for an account. Tests about an account start either
 * from a phone that is opened as somebody or from a login typed into the form. After that they go
 * by the texts on the screen, while the company of the session is read from the browser's storage.
 * Faults are demanded after the profile has opened, so that they fall on the change under test.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { passwordOf } from '../sandbox/test-client'
import { usePhone } from './phone'
import { demandFaults, field, onTop, openProfile, readPicture, readSms, sees, tap, typeLogin } from './steps'

const phone = usePhone('generous')
/**
 * The text is matched in part, so 部门 also fits 费用归属部门. The first match in the order of the page
 * wins, and tests that ask for 部门 count on that row standing before the other.
 */
const row = (page: Page, name: string) => onTop(page).locator('.row', { hasText: name }).first()
/**
 * This waits instead of comparing, so a value that arrives late still counts and one that doesn't
 * come ends in a timeout. A part of the value is enough.
 */
const reads = (page: Page, name: string, value: string) =>
  row(page, name).locator('.row-value', { hasText: value }).waitFor()

async function openPhone(): Promise<Page> {
  const page = await phone.openAs('lilan')
  await openProfile(page)
  return page
}

/** A login that was typed leaves its password for a change of company. */
async function openProfileOf(account: string): Promise<Page> {
  const page = await phone.open()
  await typeLogin(page, account, passwordOf(account))
  // The form logs nobody in who works for several companies and hasn't seen them yet.
  await page.locator('.company.is-chosen').waitFor()
  await page.locator('.policy-consent input').check()
  await tap(page, '登录')
  await openProfile(page)
  return page
}

/**
 * With nobody logged in there is no entry, the fallback parses to null and the whole chain ends in
 * undefined, which is what the tests take for being logged out. It reads at once, so wait for a
 * sign on the screen before calling it.
 */
const company = (page: Page) =>
  page.evaluate(() => {
    const session = JSON.parse(localStorage.getItem('travel:loginTallowenContext') ?? 'null')
    return session?.LoginContext.loginOrgId as string | undefined
  })

/**
 * Stops right after the switch is asked for. Whether a password is wanted next depends on how the
 * page was opened, so that is left to the caller.
 */
async function chooseCompany(page: Page, name: string) {
  await row(page, '单位').click()
  await onTop(page).getByRole('radio', { name }).click()
  await tap(page, '切换单位')
}

async function typePassword(page: Page, password: string) {
  await page.getByPlaceholder('请输入密码').fill(password)
  await tap(page, '确定')
}

test('a person changes the own data and logs out', async () => {
  const page = await openPhone()
  // Hides the imported helper of the same name within this test. A locator is looked up anew at
  // each use, so it finds the text box of whatever page is on top by then.
  const field = onTop(page).getByRole('textbox')

  await row(page, '手机').click()
  expect(await field.inputValue()).toBe('138******01')
  await tap(page, '保存')
  await sees(page, '手机号未做修改')
  await field.fill('13800002002')
  await tap(page, '保存')
  await sees(page, '手机号码已被使用')
  await field.fill('13900009999')
  // Leaving with an unsaved number asks first. 取消 stays on the page, so the number filled in above
  // is still there for the save below.
  await tap(page, '返回')
  await sees(page, '还未保存，是否退出')
  await tap(page, '取消')
  // The platform takes it, but nobody hears of that.
  await demandFaults(page, { kind: 'lostAnswer', path: 'modifyUserPhone', times: 1 })
  await tap(page, '保存')
  // The row shows the first three and the last two digits: 13900009999 reads 139******99.
  await reads(page, '手机', '139******99')

  await row(page, '证件信息').click()
  await row(page, '国籍').click()
  await page.getByPlaceholder('搜索国家/地区名称').fill('新')
  await tap(page, '新加坡')
  await reads(page, '国籍', '新加坡')
  await tap(page, '添加证件')
  await page.getByRole('radio', { name: '港澳居民来往内地通行证' }).click()
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  // The person may have documents already. The one just added comes last, hence last() here, for
  // its date, and when it is read again.
  await onTop(page).getByLabel('证件号码').last().fill('H12345678')
  await tap(page, '保存')
  await sees(page, '港澳居民来往内地通行证有效期未填写')
  await onTop(page).getByRole('button', { name: '有效期至' }).last().click()
  await page.getByRole('option', { name: '长期有效' }).click()
  await tap(page, '确定')
  await demandFaults(page, { kind: 'lostAnswer', path: 'addUserIdentification', times: 1 })
  await tap(page, '保存')
  await row(page, '手机').waitFor()
  // The saved answer was lost, so only opening the documents again shows that the number was
  // really taken.
  await row(page, '证件信息').click()
  expect(await onTop(page).getByLabel('证件号码').last().inputValue()).toBe('H12345678')
  await tap(page, '返回')

  await tap(page, '退出登录')
  await tap(page, '确定')
  await page.locator('input[name="password"]').waitFor()
  expect(await company(page)).toBeUndefined()
})

test('the question whether to log out keeps the keyboard; the answer counts in every window', async () => {
  const page = await openPhone()
  // Pages of one context share their storage, so the second window shows the person without a
  // login of its own. Nothing is tapped there later, yet it must end at the welcome page.
  const other = await page.context().newPage()
  await other.goto(page.url())
  await sees(other, '李岚')

  await tap(page, '退出登录')
  for (const key of ['Tab', 'Tab', 'Tab', 'Tab']) {
    // However far Tab goes, the focus must not land in the page behind the question. It is checked
    // after every press, as it could slip out and come back.
    await page.keyboard.press(key)
    expect(await page.locator('.page-host :focus').count()).toBe(0)
  }
  await tap(page, '确定')
  await sees(other, '欢迎使用')
})

test('a person changes company with the kept password, with a typed one, or not at all', async () => {
  const password = 'Two&Boats5270'
  const page = await openProfileOf('13800002004')
  // The login went by the number that changes now.
  await row(page, '手机').click()
  await onTop(page).getByRole('textbox').fill('13900009999')
  await tap(page, '保存')
  // No password is typed here. The one from the login still serves, although the number it was
  // typed with has changed since.
  await chooseCompany(page, '1003')
  await sees(page, '切换成功')
  expect(await company(page)).toBe('1003')

  // Nothing keeps the password over a restart.
  await page.reload()
  await chooseCompany(page, '晨岭科技有限公司')
  // Giving up before a password was tried keeps the session at 1003. The chosen company stays
  // chosen, so the next tap on 切换单位 needs no new choice.
  await tap(page, '取消')
  expect(await company(page)).toBe('1003')
  await tap(page, '切换单位')
  await typePassword(page, password)
  await reads(page, '单位', '晨岭科技有限公司')
  expect(await company(page)).toBe('1001')
  // There, the default cost centre has been stopped. The notice comes with the person: later, it would push the page.
  expect(await page.getByText('默认匹配的费用归属部门有变更').isVisible()).toBe(true)
  await tap(page, '返回')
  await tap(page, '去维护')

  // The old session has gone before the password is tried.
  await chooseCompany(page, '1002')
  // A wrong password leaves the question open, so the second one goes into the same field. The
  // name hides the right password outside the loop.
  for (const password of ['wrong', 'worse']) {
    await typePassword(page, password)
    await sees(page, '用户名或密码错误')
  }
  // Unlike the first time, giving up now ends at the login form with no session at all, because a
  // password has been tried.
  await tap(page, '取消')
  await page.locator('input[name="username"]').waitFor()
  expect(await company(page)).toBeUndefined()
})

test('a switch whose session can’t be read leaves the old one, and the profile catches up', async () => {
  const page = await openProfileOf('chenyu')
  // Two reads of the session fail and later ones pass. That is enough to spoil the switch, yet
  // lets the profile fetch the new company afterwards.
  await page.route('**/loginContext', (route) => route.abort(), { times: 2 })
  await chooseCompany(page, '1003')
  await sees(page, '获取上下文异常')
  expect(await company(page)).toBe('1002')
  await tap(page, '返回')
  // Looks for the piece of JSON as it is written, without spaces. The session is 1002 until the
  // profile has caught up, so this has to wait.
  await page.waitForFunction(() =>
    localStorage.getItem('travel:loginTallowenContext')?.includes('"loginOrgId":"1003"'),
  )
})

test.each(['lostRequest', 'lostAnswer'] as const)(
  'a change of company outlives every third %s',
  async (kind) => {
    const page = await openProfileOf('13800002004')
    // The number of the login is no longer that of the person, who has changed it on another phone.
    await row(page, '手机').waitFor()
    await page.evaluate(() => {
      const key = 'travel:loginTallowenContext'
      const session = JSON.parse(localStorage.getItem(key)!)
      session.LoginContext.loginKey = '13900009999'
      localStorage.setItem(key, JSON.stringify(session))
    })
    // The steps of chooseCompany are spelt out so that the faults can begin between the choice and
    // the switch.
    await row(page, '单位').click()
    await onTop(page).getByRole('radio', { name: '1003' }).click()
    await demandFaults(page, { kind, every: 3 })
    await tap(page, '切换单位')
    await sees(page, '切换成功')
    expect(await company(page)).toBe('1003')
  },
)

test('whoever goes back while a change is on its way goes back one page only', async () => {
  const page = await openPhone()
  await demandFaults(page, { kind: 'slow', path: 'modifyUserGender', ms: 700 })
  await row(page, '性别').click()
  await onTop(page).getByRole('radio', { name: '男' }).click()
  // Listening starts before the tap, or a quick answer could be missed. It is awaited after going
  // back, so the slow answer arrives when its page has already been left.
  const saved = page.waitForResponse(/modifyUserGender/)
  await tap(page, '保存')
  await page.goBack()
  await saved
  // Leaves time for a second step back that the late answer might set off. 退出登录 in sight means the
  // profile is still on top.
  await page.waitForTimeout(500)
  expect(await onTop(page).getByText('退出登录').isVisible()).toBe(true)
})

test('an employee of two companies asks for an account', async () => {
  const page = await phone.open()
  const choose = async (what: string, name: string, search?: string) => {
    await row(page, what).click()
    if (search) await page.getByPlaceholder(`搜索${what}`).fill(search)
    await onTop(page).getByRole('radio', { name }).click()
    await tap(page, '确定')
    // At once, the next tap would be the second half of a double tap.
    await page.waitForTimeout(400)
  }

  await tap(page, '没有账号？去注册>')
  await field(page, 'mobile').fill('13800003002')
  await field(page, 'username').fill('luoxing')
  await page.getByAltText('验证码图片').waitFor()
  await field(page, 'picture-code').fill('none')
  await tap(page, '获取验证码')
  await sees(page, '图形验证码错误')
  await field(page, 'picture-code').fill(await readPicture(page))
  await tap(page, '重新发送')
  await sees(page, '119s')
  await field(page, 'sms-code').fill(await readSms(page))
  await tap(page, '下一步')

  // Nobody chooses the sex: it follows from the second to last digit of the number, odd for a man.
  // Here that is 9, so the row reads 男.
  await field(page, 'idNumber').fill('110101199003071794')
  await reads(page, '性别', '男')
  await choose('单位名称', '晨岭科技有限公司')
  await choose('部门名称', '研发中心')
  // Another company empties the department, since that belonged to the first, and brings its own
  // dxid.
  await choose('单位名称', '远桥贸易有限公司')
  await reads(page, '部门名称', '请选择')
  expect(await field(page, 'dxid').inputValue()).toBe('DX3902')
  await choose('部门名称', '综合管理部', '综合')
  await tap(page, '提交审核')
  await sees(page, '请选择费用归属部门')
  await tap(page, '确定')
  await choose('费用归属部门', '综合管理部')
  await choose('职级', '其他员工')
  await tap(page, '提交审核')
  await sees(page, '您的信息已提交至管理员处审核')
  await tap(page, '返回')
  await sees(page, '欢迎使用')
})

test('one’s department is found among thousands by its initials, and another cost centre chosen', async () => {
  const page = await openProfileOf('chenyu')
  // The platform takes both, but nobody hears of that.
  const isLost = { kind: 'lostAnswer', times: 1 } as const
  await demandFaults(
    page,
    { ...isLost, path: 'updateUserDepart' },
    { ...isLost, path: 'modifyUserCostCenter' },
  )
  await row(page, '部门').click()
  // Initials and figures together: 苏区第12营业部 begins with s, q, d and 12.
  await onTop(page).locator('input[type=search]').fill('sqd12')
  await onTop(page).getByRole('radio', { name: '苏区第12营业部' }).click()
  await tap(page, '确定')
  await reads(page, '部门', '苏区第12营业部')
  await row(page, '费用归属部门').click()
  await onTop(page).getByRole('radio', { name: '综合管理部' }).click()
  await tap(page, '确定')
  await reads(page, '费用归属部门', '综合管理部')
  await sees(page, '提交成功')
})
