/*
 * Checks the ways into the app: links from host apps, sign-in sites, binding an account, and the
 * login of an edition that keeps its accounts in a user centre. Most tests read a link from the
 * sandbox's page of hosts with `linkOf`, follow it, and take the greeting with the person's name
 * as proof of arrival; `isIn` tells whether there is a session. Two things are watched throughout:
 * that a session belongs to whoever came last, and that a bad line delays people without shutting
 * them out. The second group runs against a site of its own, whose address comes from `useSite`.
 */
import type { Page } from 'playwright-core'
import { describe, expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { useSite } from './site'
import {
  demand,
  demandFaults,
  isIn,
  onTop,
  openProfile,
  readMessage,
  readPicture,
  readSms,
  sees,
  seesFailure,
  tap,
} from './steps'

const phone = usePhone('generous')
/**
 * Part of a placeholder is enough: 请输入手机号 also finds 请输入手机号码.
 */
const field = (page: Page, placeholder: string) => page.getByPlaceholder(placeholder)
/** From now on every third request gets no answer. */
async function loseEveryThird(page: Page) {
  // Counts per call, and so per page: requests 1 and 2 go through, 3 is dropped, 4 and 5 go
  // through, 6 is dropped.
  let sent = 0
  // Only paths of the platform are counted; the app's own files load undisturbed.
  const platform = /\/(travel|member|nkvx|jt|second)\//
  await page.route(platform, (route) => (++sent % 3 ? route.continue() : route.abort()))
}

/** What got lost is asked for again, as often as it takes. */
async function seesInTheEnd(page: Page, text: string) {
  const wanted = page.getByText(text).filter({ visible: true }).first()
  const again = page.getByRole('button', { name: '重新加载' })
  await wanted.or(again).first().waitFor()
  // Ends when the text shows. If neither the text nor the button comes, `waitFor` throws, so this
  // can't go round for ever.
  while (!(await wanted.isVisible())) {
    await again.tap()
    await wanted.or(again).first().waitFor()
  }
}

/** The host's own link for one of its people. */
async function linkOf(page: Page, host: string, person: string): Promise<string> {
  // Needs the page of hosts to be open. The list is the one right after the host's heading, as the
  // same person can appear under several hosts.
  const link = page.locator(`h2:has-text("${host}") + ul`).getByText(person)
  return new URL((await link.getAttribute('href'))!, page.url()).href
}

describe('people whom a host app sends', () => {
  // The wish is appended to the link as it stands. An unknown menu has to end where no menu does,
  // at the greeting.
  test.each([
    ['Employee portal', '', '李岚，'],
    ['Employee portal', '&menu=trips', '暂无行程安排'],
    ['Employee portal', '&menu=unknown', '李岚，'],
    ['Enterprise app', '', '李岚，'],
    ['Partner platform', '', '李岚，'],
  ])('%s%s, on a bad line', async (host, wish, arrival) => {
    const page = await phone.open('sandbox/hosts')
    const link = await linkOf(page, host, '李岚')
    // The link is read first, while the line is still good.
    await loseEveryThird(page)
    await page.goto(link + wish)
    await seesInTheEnd(page, arrival)
  })

  test('who works for several companies chooses one; the code has left the address by then', async () => {
    const page = await phone.open('sandbox/hosts')
    const [, code] = (await linkOf(page, 'Employee portal', '陈屿')).split('=')
    const door = '#/src/pages/package-integrate/integrate-main/integrate-main'
    // Here the code stands before the #, in the query that belongs to the whole document, and the
    // page to open comes after it.
    await page.goto(new URL(`/?encrptCode=${code}${door}`, page.url()).href)
    await tap(page, '远桥贸易有限公司')
    // It opens a session: whoever looks over a shoulder, or is shown the screen, doesn't get it.
    expect(page.url()).not.toMatch(/\?|transParams/)
    await tap(page, '旧港物流有限公司(已停用)')
    expect(await readMessage(page)).toContain('单位已停用!')
    // The stopped company is still the chosen one, so tapping its name opens the choice again.
    await tap(page, '旧港物流有限公司(已停用)')
    await page.getByRole('button', { name: '晨岭科技有限公司' }).first().click()
    await tap(page, '进入')
    await sees(page, '陈屿，')
    await sees(page, '晨岭科技有限公司')
  })

  test.each([
    ['integrate-tamsel-login/integrate-tamsel-login?encrptCode=forged', '登录凭证无效或已过期'],
    ['integrate-tavrin-login/integrate-tavrin-login?token=forged', '临时授权码无效或已过期'],
    ['integrate-login/integrate-login?thirdUserId=forged', '请先绑定您的商旅账号'],
  ])('a forged link lets nobody in: %s', async (link, reason) => {
    const page = await phone.open(`#/src/pages/package-integrate/${link}`)
    await sees(page, reason)
    // Asked only after the reason shows, when the platform has already judged the link.
    expect(await isIn(page)).toBe(false)
  })

  test('who may not come in does not get the session of whoever was in before', async () => {
    const page = await phone.open('sandbox/hosts')
    const stopped = await linkOf(page, 'Employee portal', '许波')
    // The home page of the first one still learns who is at home when the session has ended.
    let release = () => {}
    // The handler below waits for this promise, and `release` settles it. The function is assigned
    // as the promise is made, before anything can call it.
    const isOut = new Promise<void>((resolve) => (release = resolve))
    await page.route(
      '**/getHomeUserInfo',
      async (route) => {
        // The answer is fetched while the first session is still valid, and only its delivery is
        // held back. With `times: 1`, later questions pass.
        const response = await route.fetch()
        await isOut
        await route.fulfill({ response })
      },
      { times: 1 },
    )
    const isAsked = page.waitForRequest('**/getHomeUserInfo')
    await page.goto(await linkOf(page, 'Employee portal', '李岚'))
    await isAsked
    const logout = page.waitForResponse('**/logout')
    await page.goto(stopped)
    // The old answer is let go only after the logout has been answered, which makes it arrive too
    // late for its session.
    await logout
    release()
    await sees(page, '单位已停用!')
    // Waits for the handler to finish, so that the late answer has been delivered before the
    // session is looked for.
    await page.unrouteAll({ behavior: 'wait' })
    expect(await isIn(page)).toBe(false)
  })

  test('another person’s link ends the session at once, though the newcomer leaves half-way', async () => {
    const page = await phone.openAs('lilan', 'sandbox/hosts')
    await page.goto(await linkOf(page, 'Employee portal', '陈屿'))
    await tap(page, '远桥贸易有限公司')
    // The newcomer has only opened the list of companies and chosen none, yet the session from
    // before has to be gone already.
    expect(await isIn(page)).toBe(false)
    await page.goto(new URL('/#/src/pages/package-my/personal-info/personal-info', page.url()).href)
    await page.reload()
    await sees(page, '欢迎使用')
  })

  test('what somebody is writing outlives his or her next link, in this window or another, and nobody else’s', async () => {
    const page = await phone.open('sandbox/hosts')
    // All three are read now, as the page of hosts is left with the first of them.
    const [first, again, toForm] = [
      await linkOf(page, 'Employee portal', '李岚'),
      await linkOf(page, 'Partner platform', '李岚'),
      await linkOf(page, 'Partner platform', '李岚'),
    ]
    await page.goto(first)
    await sees(page, '李岚，')
    await page.evaluate(() => (location.hash = '#/src/pages/package-travel/travel-apply/travel-apply'))
    const reason = onTop(page).getByRole('textbox', { name: '出差事由' })
    await reason.fill('拜访客户')
    // Takes only what follows the # and sets it in the running app, so the document isn't loaded
    // anew and the form stays where it is.
    const follow = (link: string) => page.evaluate((to) => (location.hash = new URL(to).hash), link)
    await follow(`${again}&menu=jipiaodingdan`)
    await sees(page, '还没有机票订单')
    await tap(page, '返回')
    expect(await reason.inputValue()).toBe('拜访客户')
    // Where the link wants the very form that waits, there is no second one above it.
    await follow(`${toForm}&menu=chuchaishenqing`)
    await page.waitForURL(/travel-apply$/)
    expect(await reason.inputValue()).toBe('拜访客户')
    // Hidden fields are counted, too: a second form above would leave the first one beneath it.
    expect(await page.getByRole('textbox', { name: '出差事由', includeHidden: true }).count()).toBe(1)

    // A second window of the same browser, which shares cookies and storage with the first.
    const other = await page.context().newPage()
    const enter = async (person: string) => {
      await other.goto(new URL('/sandbox/hosts', page.url()).href)
      await other.goto(await linkOf(other, 'Employee portal', person))
      await sees(other, `${person}，`)
    }
    await enter('李岚')
    // Taps wait until the same person is back.
    await reason.tap()
    expect(await reason.inputValue()).toBe('拜访客户')
    await enter('王建业')
    // The first window finds out about the other person in its own time, hence the poll.
    await expect.poll(() => reason.inputValue()).toBe('')
  })

  test('a link to one bill leaves no token in the address, and a reload still finds the bill', async () => {
    const { phoneOf, add } = phone.meet()
    // `add` gives back what it has created; the link needs the id of that application.
    const { applications } = await add({ applications: [{ state: 1, reason: '客户拜访' }] })
    const page = await phoneOf('lilan')
    const link = `#/src/pages/package-travel/apply-order-details/apply-order-details?kvx_token=s3cret&orderId=${applications[0]!.id}`
    await page.evaluate((hash) => (location.hash = hash), link)
    await sees(page, '客户拜访')
    expect(page.url()).not.toContain('s3cret')
    // The address has lost its token by now, so the bill has to be found by what is left and by
    // the session.
    await page.reload()
    await sees(page, '客户拜访')
  })

  test('whom the sign-in site sends back in vain reads why the login shows', async () => {
    const page = await phone.open('#/src/pages/package-integrate/integrate-main/integrate-main')
    await page.getByText('许波').click()
    expect(await readMessage(page)).toBe('没有获取到当前用户信息或被停用')
    await sees(page, '记住账号')
  })

  test('an account is bound first where there is none yet', async () => {
    const page = await phone.open('sandbox/hosts')
    await page.goto(await linkOf(page, 'Partner platform', '何琳'))
    await field(page, '请输入员工号').fill('E2007')
    // The order matters: the first number is refused with the line intact, and only then is the
    // fault set that swallows the answer to the second. Success must be told all the same.
    for (const [number, answer] of [
      ['13800002001', '绑定失败'],
      ['13800002007', '绑定成功'],
    ] as const) {
      await field(page, '请输入手机号').fill(number)
      await tap(page, '绑定')
      expect(await readMessage(page)).toContain(answer)
      // The next one binds, but nobody hears of that.
      await demandFaults(page, { kind: 'lostAnswer', path: 'bindUser', times: 1 })
    }
    await sees(page, '何琳，')
  })
})

describe('an edition whose accounts live in the user centre', () => {
  const { address } = useSite({ edition: 'pel' })

  async function openLogin(): Promise<Page> {
    const page = await phone.open()
    await page.goto(address())
    return page
  }
  // Filling in moves the focus: the account is left when the password is filled, while the
  // password itself keeps the focus. Tests that need it left put the focus elsewhere.
  async function type(page: Page, account: string, password: string) {
    await field(page, '请输入手机号或企业账号').fill(account)
    await field(page, '请输入密码').fill(password)
  }

  test('a wrong password brings the picture code; who has several units chooses one', async () => {
    const page = await openLogin()
    await type(page, 'chenyu', 'wrong')
    await tap(page, '登录')
    await sees(page, '用户名或密码错误')
    await type(page, 'chenyu', 'Two&Boats5270')
    await field(page, '请输入验证码').fill(await readPicture(page))
    // Leaving the code's field is what brings the companies to choose from; the login hasn't been
    // tapped yet.
    await field(page, '请输入密码').focus()
    await tap(page, '远桥贸易有限公司')
    await tap(page, '晨岭科技有限公司')
    await tap(page, '登录')
    await sees(page, '陈屿，')
    await sees(page, '晨岭科技有限公司')
  })

  test('on a bad line each tap leads on; whom the centre has forgotten begins again', async () => {
    const page = await openLogin()
    await loseEveryThird(page)
    await type(page, 'chenyu', 'Two&Boats5270')
    const button = page.getByRole('button', { name: '登录', exact: true })
    // A tap that fails within its second is ignored, since the button may be busy or already gone.
    // Only `isIn` decides whether to go on.
    const tapAgain = async () => {
      await button.click({ timeout: 1000 }).catch(() => {})
      return isIn(page)
    }
    await expect.poll(tapAgain, { timeout: 10_000 }).toBe(true)
    await sees(page, '陈屿，')

    const another = await openLogin()
    await type(another, 'chenyu', 'Two&Boats5270')
    await field(another, '请输入手机号或企业账号').focus()
    await tap(another, '远桥贸易有限公司')
    await tap(another, '晨岭科技有限公司')
    // Without this cookie the centre no longer knows who had typed the password. The first tap can
    // only report that, and the second has to lead in.
    await another.context().clearCookies({ name: 'kvxDataContext.tokenId' })
    await tap(another, '登录')
    expect(await readMessage(another)).toContain('登录已失效')
    await tap(another, '登录')
    await sees(another, '晨岭科技有限公司')
  })

  test('an initial password is changed first', async () => {
    const page = await openLogin()
    await type(page, 'sunmiao', 'Welcome@6381')
    await tap(page, '登录')
    expect(await readMessage(page)).toContain('初始登录，请修改密码。')
    await field(page, '请输入旧密码').fill('Welcome@6381')
    // The new password is asked for twice under the same placeholder. `all` doesn't wait, but the
    // old password has just been filled in, so the form is there.
    for (const newPassword of await field(page, '请输入新密码').all())
      await newPassword.fill('Blue!River2050')
    await demandFaults(page, { kind: 'refused', path: 'modifypswforsecurity', times: 1 })
    await tap(page, '确定')
    await seesFailure(page)
    // The refusal was for one time only. What was typed has to be still there, as nothing is
    // filled in again.
    await tap(page, '确定')
    await sees(page, '修改密码成功')
    await field(page, '请输入密码').fill('Blue!River2050')
    await tap(page, '登录')
    await sees(page, '孙淼，')
  })

  test('whom the centre has logged out reads so, and never that it is done', async () => {
    const page = await openLogin()
    await type(page, 'lilan', 'Sea!Wind2047')
    await tap(page, '登录')
    await sees(page, '李岚，')
    await openProfile(page)
    await page.context().clearCookies({ name: 'travel_session' })
    // With its own session cookie removed and the centre's token replaced by one that has ended,
    // the app has nothing left to prove who this is.
    const ended = { name: 'kvxDataContext.tokenId', value: 'ended', url: address() }
    await page.context().addCookies([ended])
    await onTop(page).locator('.row', { hasText: '性别' }).click()
    await onTop(page).getByRole('radio', { name: '男' }).click()
    await tap(page, '保存')
    expect(await readMessage(page, '是')).toBe('登录已失效,请重新登录')
    // No toast may claim that the profile was saved.
    expect(await page.locator('html').getAttribute('data-toast')).toBeNull()
    await field(page, '请输入密码').waitFor()
  })

  test('an SMS code is enough', async () => {
    const page = await openLogin()
    await tap(page, '验证码登录')
    await field(page, '请输入手机号码').fill('13800002001')
    await tap(page, '发送验证码')
    await sees(page, '验证码已发送')
    await field(page, '请输入验证码').fill(await readSms(page))
    await tap(page, '登录')
    await sees(page, '李岚，')
  })

  test('a late answer about another account opens nothing', async () => {
    const page = await openLogin()
    // Only the first question is slow, the one about 李岚; the one about 王建业 is answered at normal
    // speed.
    await demandFaults(page, { kind: 'slow', path: 'loginPassWordRtq', ms: 1000, times: 1 })
    await type(page, 'lilan', 'Sea!Wind2047')
    const late = page.waitForResponse(/loginPassWordRtq/)
    // Leaving the password sends the question about the first account. The wait for its answer is
    // set up one line earlier, so that it can't be missed.
    await field(page, '请输入手机号或企业账号').focus()
    await type(page, 'wangjianye', 'Oak#Table3058')
    // The stale answer has arrived before the login is tapped, so it has had its chance to do
    // harm.
    await late
    await tap(page, '登录')
    await sees(page, '王建业，')
  })

  test.each(['Employee portal', 'Enterprise app', 'Partner platform', 'Second client'])(
    'whoever comes in a second time has all that the first time brought: %s',
    async (host) => {
      const page = await phone.open()
      const enter = async () => {
        await page.goto(`${address()}sandbox/hosts`)
        await page.goto(await linkOf(page, host, '李岚'))
        await sees(page, '李岚，')
        const cookies = await page.context().cookies()
        // Names only, as values may differ from one session to the next, and sorted, so that the
        // order in which cookies were set plays no part.
        return [await isIn(page), ...cookies.map(({ name }) => name).toSorted()]
      }
      // The first visit is over before the second begins, and no cookie is cleared between them.
      expect(await enter()).toEqual(await enter())
    },
  )

  test('the token of the client firm’s app opens the session, a forged one does not', async () => {
    const page = await phone.open()
    // Names the source but brings no token, so there is nobody to let in.
    await page.goto(`${address()}#/src/pages/package-integrate/integrate-main/integrate-main?source=pel`)
    await sees(page, '请退出应用，重新进入')
    await page.goto(`${address()}sandbox/hosts`)
    await page.locator('h2:has-text("Second client") + ul').getByText('李岚').click()
    await sees(page, '李岚，')
    // From its messenger people check in with their airline.
    await demand(page, 'add', { orders: [{ aCityName: '上海', startDate: dayFromNow(1) }] })
    await tap(page, '行程')
    await tap(page, '我要值机')
    await page.getByRole('heading', { name: '我要值机' }).waitFor()
    await tap(page, '返回')
    // It has named itself, and lets its people in again after they have left.
    await openProfile(page)
    // Copied before the logout, which takes them out of the browser; they are put back below to
    // try the ended session again.
    const cookies = await page.context().cookies()
    await tap(page, '退出登录')
    await readMessage(page)
    await sees(page, '请从您单位的应用重新打开')
    expect(await isIn(page)).toBe(false)
    // Whoever has kept the token finds that it opens nothing any more.
    await page.context().addCookies(cookies)
    await page.goto(`${address()}#/src/pages/package-integrate/integrate-main/integrate-main?source=pel`)
    // The app has to start anew with the restored cookies, instead of going by what it remembers
    // of the logout.
    await page.reload()
    await sees(page, '请退出应用，重新进入')
  })
})
