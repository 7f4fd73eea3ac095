/*
 * Drives the assistant on a phone page in two journeys, both as the same person. The first talks
 * to a chat inside an iframe and counts the requests sent to it, so what is on the screen and how
 * often was asked are checked together. Its steps depend on their order, because the history read
 * later is what the earlier questions left behind. The second completes a trip within the
 * conversation and reads the subsidy from the last card.
 */
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { urlTranParams } from '../src/utils/common/route-params'
import { pastDays, sees, tap } from './steps'

const { openAs, meet } = usePhone('generous')

test('the assistant answers in its web page; a broken answer keeps its words and is asked for again', async () => {
  const page = await openAs('lilan')
  // Runs to 2 and then 3. The double tap on send counts once and asking again makes two; the
  // question in the new conversation is the third. Opening an old conversation must add none.
  let questions = 0
  // Has to stay empty: if markup in an answer fetched anything from that host, its address would
  // land here.
  const elsewhere: string[] = []
  page.on('request', (request) => {
    if (request.url().includes('/ai/chat')) questions++
    if (request.url().includes('elsewhere.example')) elsewhere.push(request.url())
  })
  await tap(page, '智能助手')
  const chat = page.frameLocator('iframe')
  const button = (name: string) => chat.getByRole('button', { name, exact: true })
  const ask = async (question: string) => {
    await chat.getByLabel('输入消息').fill(question)
    // Whoever taps twice doesn't stop the answer again.
    await button('发送').dblclick()
  }

  // These words have the sandbox's chat server break off, and write markup that would run.
  await ask('住宿标准？断线')
  await chat.getByText('网络已断开，回答未完成').waitFor()
  await chat.getByText('您可以按出差城市预订').waitFor()
  await button('重新提问').tap()
  await button('停止回答').waitFor()
  await button('重新提问').waitFor()
  // One match means that the new answer took the place of the broken one and wasn't put below it.
  expect(await chat.getByText('您可以按出差城市预订').count()).toBe(1)
  expect(questions).toBe(2)

  await button('开启新对话').tap()
  await ask('脚本')
  await chat.getByText('这段回答里有脚本').waitFor()
  await button('重新回答').waitFor()
  expect(await page.frames()[1]!.title()).toBe('智能助手')
  await chat.getByRole('link', { name: '流程图' }).waitFor()
  expect(elsewhere).toEqual([])

  await button('联系客服').tap()
  await chat.getByText('(转1)').waitFor()
  // Going back closes what lies over the chat and doesn't leave it: the next button tapped is
  // still inside the frame.
  await page.goBack()
  await chat.getByText('(转1)').waitFor({ state: 'hidden' })

  // What was said outlives the page.
  await button('返回').tap()
  await tap(page, '智能助手')
  await button('历史对话').tap()
  await button('住宿标准？断线').waitFor()
  await page.goBack()
  await button('住宿标准？断线').waitFor({ state: 'hidden' })
  await button('历史对话').tap()
  await button('住宿标准？断线').tap()
  await chat.getByText('您可以按出差城市预订').waitFor()
  expect(questions).toBe(3)

  // A link that names somebody opens nothing of theirs once they have left.
  const link = urlTranParams({ context: { loginOrgId: '1001', mobilePhone: '13800002001' } })
  const ownPage = new URL(`/hybrid/html/smart/index.html?transParams=${link}`, page.url()).href
  // Where the platform names no chat server, it has the app's own address.
  await page.evaluate(() => localStorage.removeItem('travel:tmcUrl'))
  // Opened without the frame around it, hence `page` and not `chat` below. It has to work once
  // while the person is logged in, or the refusal after the reload would prove nothing about
  // leaving.
  await page.goto(ownPage)
  await page.getByRole('button', { name: '历史对话' }).waitFor()
  await page.evaluate(() => localStorage.removeItem('travel:loginTallowenContext'))
  await page.reload()
  await sees(page, '请从应用中打开智能助手')
})

test('a trip brings a subsidy, once its traveller has completed and confirmed it', async () => {
  const { add, platform } = meet()
  await add({
    applications: [{ reason: '客户回访', state: 4, ...pastDays, endCity: '西安' }],
  })
  const route = 'src/pages/package-main/smart-assistant-new-page/smart-assistant-new-page'
  const page = await openAs('lilan', `#/${route}`, platform)

  await tap(page, '智能补助')
  await sees(page, '客户回访')
  await tap(page, '提交')
  await page.getByLabel('到达城市').fill('咸阳')
  await page.getByRole('button', { name: '日期' }).tap()
  for (const day of Object.values(pastDays)) await page.locator(`[data-day="${day}"]`).tap()
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  // What was filled in is there for whoever comes back to the conversation.
  await page.reload()
  await tap(page, '历史对话')
  await page.getByRole('dialog').getByRole('button', { name: '智能补助', exact: true }).tap()
  await sees(page, `${pastDays.endDate.slice(5).replace('-', '月')}日`)
  expect(await page.getByLabel('到达城市').inputValue()).toBe('咸阳')
  await tap(page, '补充行程')
  await tap(page, '确认行程')
  await sees(page, '补助总额')
  const card = page.locator('.bubble').last()
  // `[^]` also matches line breaks, which `innerText` puts between rows. The amounts belong
  // together: 200 and 160 make the total of 360.
  expect(await card.innerText()).toMatch(/咸阳[^]*200[^]*160[^]*360/)
  // Only the latest card asks anything.
  expect(await page.getByRole('button', { name: '确认行程', exact: true }).count()).toBe(0)
})
