/*
 * Follows a hotel order after booking: giving back one night, several orders together or a
 * partner's order, rating a finished stay, and recovering from a refund whose outcome was unknown.
 * Each test adds its own orders, opens a phone and goes straight to the order list by its address.
 * Faults are demanded just before the tap they should hit and lifted before the pages that have to
 * show the true state. The first test also compares the stored orders.
 */
import { expect, it } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { chooseIn, demandFaults, onTop, readHotelOrders, readMessage, sees, tap } from './steps'

const { meet } = usePhone('terse')
const HOTEL = 1 as const
const LIST = '/#/src/pages/package-hotel/hotel-order-list/order-list/order-list'

it('the last of three nights goes back once; others go back together', async () => {
  const { phoneOf, clientOf, add } = meet()
  const stay = { typeId: HOTEL, cancelType: '免费退订' }
  // The stay runs from day 3 to day 6, which makes the nights of days 3, 4 and 5; day 6 is only
  // the departure.
  const lastNight = dayFromNow(5)
  await add({
    orders: [
      { ...stay, hotelName: '三晚酒店', startDate: dayFromNow(3), endDate: dayFromNow(6) },
      { ...stay, hotelName: '甲酒店', startDate: dayFromNow(7), endDate: dayFromNow(8) },
      { ...stay, hotelName: '乙酒店', startDate: dayFromNow(9), endDate: dayFromNow(10) },
      { ...stay, hotelName: '丙酒店', startDate: dayFromNow(9), endDate: dayFromNow(10), comfirmStatus: 1 },
    ],
  })
  const page = await phoneOf('lilan')
  await page.goto(new URL(LIST, page.url()).href)
  // Every stay in the list offers the same buttons, so a button is looked up inside the card that
  // bears the hotel's name.
  const card = (name: string) => onTop(page).locator('.order-card', { hasText: name })
  // The list doesn't say so.
  await card('丙酒店').getByRole('button', { name: '我要退订' }).tap()
  expect(await readMessage(page)).toContain('该订单已确认')
  await card('三晚酒店').getByRole('button', { name: '我要退订' }).tap()
  await sees(page, '部分退订')
  // After a reload nothing is left in the page's memory, and the refund form still has to know
  // which order it is for.
  await page.reload()
  await sees(page, '部分退订')
  await chooseIn(page, 'reason', '行程变更')
  await tap(page, '提交')
  await sees(page, '选择退订日期')
  await onTop(page).locator('[name=nights]').tap()
  // The last box stands for the latest night, which the stored refundDate confirms further down as
  // day 5.
  await page.getByRole('checkbox').last().tap()
  await tap(page, '确定')
  // The refund is carried out but its answer is lost. The page has to find that out and still
  // report the request as received.
  await demandFaults(page, { kind: 'lostAnswer', path: 'refundHotel' } as never)
  await tap(page, '提交')
  await sees(page, '我们已收到您的部分退订申请')
  await demandFaults(page)
  await tap(page, '查看订单详情')
  await sees(page, '共1晚')

  await page.goto(new URL(LIST, page.url()).href)
  await tap(page, '批量')
  await tap(page, '批量退订')
  expect(await readMessage(page, '我知道了')).toBe('请选择要批量退订的酒店！')
  for (const name of ['甲酒店', '乙酒店']) await page.getByRole('checkbox', { name }).tap()
  await sees(page, '已选2订单')
  await tap(page, '批量退订')
  // 其它原因 explains nothing by itself, so the first submission is held back until a remark is filled
  // in.
  await chooseIn(page, 'reason', '其它原因')
  await tap(page, '提交')
  await sees(page, '请填写退订说明')
  await onTop(page).locator('[name=remark]').fill('客户改期')
  await tap(page, '提交')
  await sees(page, '操作成功')

  const orders = await readHotelOrders(await clientOf('lilan'))
  // The refund's id can't be known beforehand, so only its presence is compared. The date tells a
  // single night from a whole stay.
  const going = orders.map(({ hotelName, refundDate, refundOrderId }) => [
    hotelName,
    refundDate,
    !!refundOrderId,
  ])
  // arrayContaining leaves the order of the rows open and lets 丙酒店, which was not given back,
  // stand beside them.
  expect(going).toEqual(
    expect.arrayContaining([
      ['三晚酒店', lastNight, true],
      ['甲酒店', '', true],
      ['乙酒店', '', true],
    ]),
  )
})

it('what a partner has sold goes back on the partner’s own pages, and shows so here afterwards', async () => {
  const { phoneOf, add } = meet()
  await add({
    orders: [{ typeId: HOTEL, source: 'ctrip', startDate: dayFromNow(7), endDate: dayFromNow(8) }],
  })
  const page = await phoneOf('lilan')
  await page.goto(new URL(LIST, page.url()).href)
  await tap(page, '我要退订')
  const site = page.frameLocator('iframe')
  await site.getByText('申请退订').tap()
  await site.getByText('已受理退订').waitFor()
  await tap(page, '返回')
  await sees(page, '酒店订单')
  // Waiting for the button to go, rather than counting at once, gives the list time to load the
  // new state after the return.
  await page.getByText('我要退订').waitFor({ state: 'detached' })
})

it('a guest tells of a stay, with a photo, and reads it again', async () => {
  const { phoneOf, add } = meet()
  // The stay ended two days ago, so it can be rated.
  await add({
    orders: [{ typeId: HOTEL, hotelName: '住过的酒店', startDate: dayFromNow(-4), endDate: dayFromNow(-2) }],
  })
  const page = await phoneOf('lilan')
  await page.goto(new URL(LIST, page.url()).href)
  await tap(page, '我要评价')
  await onTop(page).locator('[name=appraise]').fill('安静，离客户近')
  await tap(page, '提交')
  expect(await readMessage(page)).toBe('评分不能为空')
  await page.getByRole('radio', { name: '4分' }).tap()
  await tap(page, '添加附件')
  // The wait starts before the tap and is awaited only afterwards; a chooser that opened before
  // anybody listened would be missed.
  const choosing = page.waitForEvent('filechooser')
  await page.getByText('照片图库').tap()
  const picture = await page.screenshot({ type: 'jpeg', clip: { x: 0, y: 0, width: 60, height: 60 } })
  await (await choosing).setFiles({ name: 'room.jpg', mimeType: 'image/jpeg', buffer: picture })
  await page.getByRole('button', { name: '删除room.jpg' }).waitFor()
  await tap(page, '提交')
  await tap(page, '查看评价')
  await sees(page, '安静，离客户近')
  const photo = onTop(page).getByRole('button', { name: '查看第1张照片' }).locator('img')
  // decode() rejects for a picture that is broken, and the width of 60 matches the piece cut from
  // the screen, so the uploaded photo itself has come back.
  expect(
    await photo.evaluate((image: HTMLImageElement) => image.decode().then(() => image.naturalWidth)),
  ).toBe(60)
})

it('a refund that nobody could tell of shows in the list as soon as the person is back there', async () => {
  const { phoneOf, add } = meet()
  await add({ orders: [{ typeId: HOTEL, startDate: dayFromNow(7), endDate: dayFromNow(8) }] })
  const page = await phoneOf('lilan')
  await page.goto(new URL(LIST, page.url()).href)
  await tap(page, '我要退订')
  await chooseIn(page, 'reason', '行程变更')
  // How it stood before is read; after that, both looks are lost.
  const look = { kind: 'lostRequest', path: 'orderCreate/findOrder' } as const
  // Counting the requests to findOrder, the first passes, the second falls to every: 2 and the
  // third to every: 3. The refund's own answer is lost as well, so the page can't tell how it
  // ended and has to say so.
  await demandFaults(
    page,
    { kind: 'lostAnswer', path: 'refundHotel' },
    { ...look, every: 2 },
    { ...look, every: 3 },
  )
  await tap(page, '提交')
  expect(await readMessage(page)).toContain('请先查看办理情况')
  await demandFaults(page)
  // Going back alone has to bring the list up to date; nothing reloads it here.
  await page.goBack()
  await sees(page, '酒店订单')
  await page.getByText('我要退订').waitFor({ state: 'detached' })
})
