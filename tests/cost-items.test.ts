/*
 * Enters costs after a trip, changes and deletes them, and checks the sum of the list after each
 * step. `addCost` opens a form, `attach` gives it a file, and `total` reads what the list adds up
 * to; a wrong sum is how a cost that was saved twice or not at all would show. The trip is the
 * same in all tests, spread with other travellers where more than one person takes part, and
 * `list` opens the page of just this trip.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayAfter } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { demandFaults, field, onTop, pastDays, readMessage, sees, tap } from './steps'

const { openAs, meet } = usePhone('terse')

const TRIP = '8801'
const list = `#/src/pages/package-subsidy/cost-itemList/cost-itemList?applyId=${TRIP}`
/**
 * One day longer than `pastDays`, so that the allowance has a day to give up.
 */
const endDate = dayAfter(pastDays.endDate)
const trip = { id: TRIP, state: 4 as const, ...pastDays, endDate, endCity: '杭州' }

/**
 * Waits for the date button, which is there once the form can be filled.
 */
async function addCost(page: Page, type: string) {
  await tap(page, '添加费用补录')
  await page.locator('.cost-type', { hasText: type }).tap()
  await sees(page, `新增${type}`)
  await onTop(page).locator('button[name="date"]').waitFor()
}

/**
 * Returns when the file is handed over, not when it is accepted. Callers wait for its name, or for
 * the message that refuses it.
 */
async function attach(page: Page, name: string, mimeType: string, buffer: Buffer) {
  await onTop(page).locator('button[name="files"]').tap()
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('浏览', { exact: true }).tap()
  await (await chooser).setFiles({ name, mimeType, buffer })
}

/**
 * Reads once and does not wait. Where the list may still show the old sum, `expect.poll` has to
 * repeat it.
 */
const total = (page: Page) => onTop(page).locator('.sum strong').innerText()

test('a taxi receipt and an allowance join a trip, each once, and are changed and deleted', async () => {
  const { add, platform, clientOf } = meet()
  await add({ applications: [trip] })
  const page = await openAs('lilan', list, platform)

  await addCost(page, '打车')
  await field(page, 'startPoint').fill('杭州东站')
  await field(page, 'endPoint').fill('文三路')
  await field(page, 'amount').fill('四十六')
  await tap(page, '保存')
  await sees(page, '请输入正确金额')
  // Full-width digits, point and currency sign, as a Chinese keyboard types them, must be read as
  // 46.35.
  await field(page, 'amount').fill('￥４６．３５')
  // 5 MiB, just above the 4M allowed. The refused file must not keep the next one from being
  // added.
  await attach(page, '行程单.pdf', 'application/pdf', Buffer.alloc(5 * 1024 * 1024, 1))
  await sees(page, '已超过允许上传的最大值4M')
  await attach(page, '发票.pdf', 'application/pdf', Buffer.from('%PDF-1.4'))
  await sees(page, '发票.pdf')
  // The cost is sent but its answer is lost. Saved twice, it would make the sum 92.70 instead of
  // 46.35.
  await demandFaults(page, { kind: 'lostAnswer', path: 'saveOrderJz', times: 1 })
  await tap(page, '保存')
  await sees(page, '￥46.35')
  expect(await total(page)).toBe('￥46.35')

  // What is typed outlives the app, until the person drops it.
  await addCost(page, '伙食补助')
  await sees(page, '￥300')
  // One day less takes 100 off the 300, which gives 46.35 + 200 = 246.35 for the list below.
  await tap(page, '减少补助天数')
  await sees(page, '￥200')
  await attach(page, '餐票.pdf', 'application/pdf', Buffer.from('%PDF-1.4'))
  await sees(page, '餐票.pdf')
  // The number of days survives the reload, the file does not, and the person has to be told.
  await page.reload()
  await sees(page, '已恢复上次未保存的内容，发票、凭证需重新添加')
  await sees(page, '￥200')
  await tap(page, '保存')
  await sees(page, '合计')
  expect(await total(page)).toBe('￥246.35')

  await onTop(page).getByRole('button', { name: '打车' }).tap()
  await sees(page, '编辑打车')
  // Once stored, the receipt goes by a numbered name, no longer by that of the uploaded file.
  await sees(page, '附件1.pdf')
  await field(page, 'amount').fill('50')
  await tap(page, '保存')
  // 50 in place of 46.35, and the allowance of 200.
  await expect.poll(() => total(page)).toBe('￥250')

  await onTop(page).getByRole('button', { name: '伙食补助' }).tap()
  await tap(page, '删除')
  expect(await readMessage(page)).toBe('确定要删除此记录吗?')
  await expect.poll(() => total(page)).toBe('￥50')

  const client = await clientOf('lilan')
  const who = { cid: '1001', userId: '2001', typeId: 2 }
  const all = { ...who, pageIndex: 0, pageSize: 10 }
  const { data } = await client.post('/travel/orderCreate/getPersonalAccountList', all)
  // `others` must be empty: a second record would be a cost that was saved twice or a deletion
  // that did not reach the server.
  const [{ id }, ...others] = data[0].personalAccounts
  expect(others).toEqual([])
  const cost = await client.post('/travel/orderCreate/findByIdAndCidAndTypeIdAndUserID', { ...who, id })
  // The place where the ride began is stored as `dCityName`.
  expect(cost.data).toMatchObject({ totalAmount: 50, remark: '', dCityName: '杭州东站' })
})

test('a taxi is entered without holidays, and mended before its receipt has come, which stays', async () => {
  const { add, platform } = meet()
  await add({ applications: [trip] })
  const page = await openAs('lilan', list, platform)
  // A taxi does not depend on holidays, so their failure may not block its form.
  await demandFaults(page, { kind: 'refused', path: 'getHolidays' })
  await addCost(page, '打车')
  for (const [name, text] of Object.entries({ startPoint: '车站', endPoint: '酒店', amount: '40' }))
    await field(page, name).fill(text)
  await attach(page, '发票.pdf', 'application/pdf', Buffer.from('%PDF-1.4'))
  await sees(page, '发票.pdf')
  await tap(page, '保存')

  await demandFaults(page, { kind: 'slow', ms: 4000, path: 'queryAttachmentImage' })
  await onTop(page).getByRole('button', { name: '打车' }).tap()
  await sees(page, '编辑打车')
  await field(page, 'amount').fill('45')
  // Proof that the receipt is still on its way when the cost is saved. Without it the test could
  // pass by loading quickly.
  await page.getByLabel('附件加载中').waitFor()
  await tap(page, '保存')
  // Given more time than the 4 seconds by which the receipt is held back.
  await expect.poll(() => total(page), { timeout: 15_000 }).toBe('￥45')
  // Called without faults, it ends the delay, so that the receipt can be looked for at once.
  await demandFaults(page)
  await onTop(page).getByRole('button', { name: '打车' }).tap()
  await sees(page, '附件1.pdf')
  // What came late is no change of one's own: nobody asks before the page closes.
  await page.goBack()
  await sees(page, '合计')
})

test('a cost of two people abroad is there once for each, though nobody has heard of it', async () => {
  const { add, platform } = meet()
  const travelApplyUsers = [{ userId: '2001' }, { userId: '2002' }] as never
  await add({ applications: [{ ...trip, applyType: 2, travelApplyUsers }] })
  const page = await openAs('lilan', list, platform)
  await addCost(page, '打车')
  await sees(page, '每人各记一笔')
  for (const [name, text] of Object.entries({ startPoint: '车站', endPoint: '酒店', amount: '33.3' }))
    await field(page, name).fill(text)
  // Two people make two records, and a lost answer invites sending both again: 33.3 × 2 = 66.6 is
  // right, 133.2 would be the costs doubled.
  await demandFaults(page, { kind: 'lostAnswer', path: 'saveOrderJz', times: 1 })
  await tap(page, '保存')
  await sees(page, '合计')
  expect(await total(page)).toBe('￥66.6')
})

test('whoever has made a trip mends what a colleague has entered for himself', async () => {
  const { add, platform } = meet()
  const travelApplyUsers = [{ userId: '2001' }, { userId: '2002' }] as never
  // The cost belongs to 王建业, while the phone below is that of 李岚.
  const colleague = { userId: '2002', replaceUserId: '2002', passengerName: '王建业' }
  const ride = { costType: '打车', costTypeId: '14900003', dCityName: '车站', aCityName: '酒店' }
  await add({
    applications: [{ ...trip, travelApplyUsers }],
    orders: [{ typeId: 2, applyId: TRIP, ...colleague, ...ride, startDate: trip.startDate, totalAmount: 40 }],
  })
  const page = await openAs('lilan', list, platform)
  await onTop(page).getByRole('button', { name: '打车' }).tap()
  await sees(page, '编辑打车')
  await field(page, 'amount').fill('45')
  await tap(page, '保存')
  // 45 replaces the 40. A new record beside the colleague's would give 85.
  await expect.poll(() => total(page)).toBe('￥45')
})
