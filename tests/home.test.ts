/*
 * Checks the start of the app: the home page, its announcements and the guide pictures shown
 * before it. What a person shall find is added before the phone is opened, because the home page
 * asks for it while loading. Several tests then load the page a second time under a fault, since
 * only a first visit on a good line leaves something to show or to compare with.
 */
import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { demandFaults, onTop, readMessage, sees, tap } from './steps'

const phone = usePhone('terse')

test('what can be booked for a trip is one tap away, and finds the trip filled in', async () => {
  const people = phone.meet()
  await people.add({ applications: [{ reason: '门店开业', endCity: '成都' }] })
  const page = await people.phoneOf('lilan')
  await sees(page, '门店开业')
  await tap(page, '订飞机')
  await onTop(page).locator('.route-place', { hasText: '成都' }).waitFor()
  await sees(page, '门店开业')
})

test('on a lost line the home page shows what it knows, and the rest once it is pulled or opened again', async () => {
  const page = await phone.openAs('lilan')
  // This first visit on a good line gives the page what it can still show when the line is lost.
  await sees(page, '机票预订')
  await sees(page, '差旅资讯')
  // No path is named, so the loss isn't confined to one question; the call without a fault further
  // down lifts it again.
  await demandFaults(page, { kind: 'lostRequest' })
  await page.reload()
  await sees(page, '机票预订')
  await sees(page, '重新加载')
  await demandFaults(page)
  // Some things are asked a second time by themselves, so the button may move away from under a finger.
  const isWhole = () => page.getByText('差旅资讯').isVisible()
  const again = page.getByText('重新加载').first()
  // A round ends with true if the page is whole. Otherwise it taps, swallows a failed tap after a
  // second and says false, so that the next round looks again.
  await expect
    .poll(async () => (await isWhole()) || (await again.tap({ timeout: 1000 }).catch(() => {}), false))
    .toBe(true)
  await sees(page, '差旅资讯')
})

test('an order to pay that comes late moves nothing from under a finger, and has its place when people come back', async () => {
  const people = phone.meet()
  const unpaid = { typeId: 1, orderStatus: '3', payStatus: '0', personPayAmount: 220 } as const
  await people.add({ applications: [{ reason: '门店开业', endCity: '成都' }], orders: [unpaid] })
  const page = await people.phoneOf('lilan')
  const pay = page.getByRole('button', { name: /去处理/ })
  const trip = page.getByText('门店开业')
  // The distance from the top of the window in pixels. An element that isn't visible has no box,
  // and this would throw.
  const top = async (of: typeof trip) => (await of.boundingBox())!.y
  // Shows that the button does come, before its absence below is taken as a sign of lateness.
  await pay.waitFor()
  await demandFaults(page, { kind: 'slow', path: 'getHomeUserInfo', ms: 6000 })
  await page.reload()
  await trip.waitFor()
  // `isVisible` answers at once, and the six seconds of delay leave time to measure the trip
  // before the button comes.
  expect(await pay.isVisible()).toBe(false)
  const before = await top(trip)
  await pay.waitFor()
  expect(await top(trip)).toBe(before)
  await tap(page, '我的')
  await tap(page, '首页')
  // Coming back to the tab is the moment at which things may move: now the payment stands above
  // the trip.
  expect(await top(pay)).toBeLessThan(await top(trip))
})

test('announcements open by themselves, and lead on', async () => {
  const people = phone.meet()
  const announcement = {
    announcementMechanism: 1,
    announcementType: 2,
    announcementContent: '请核对发票抬头',
    buttonContent: '去核对',
    announcementUrl: '/src/pages/package-my/invoice-title/invoice-title',
    announcementUrlType: 3,
  } as const
  await people.add({ announcements: [announcement], ordersToConfirm: ['2001'] })
  const page = await people.phoneOf('lilan')
  // The announcement and the reminder may come in either order, or both be there, in which case
  // waiting on the pair without `first` would throw.
  const first = page.getByText('请核对发票抬头').or(page.getByRole('alertdialog'))
  await first.first().waitFor()
  // One after the other, in the order of their answers.
  if (await page.getByRole('alertdialog').isVisible())
    expect(await readMessage(page, '我知道了')).toContain('未确认的订单')
  await tap(page, '去核对')
  await sees(page, '发票抬头')
})

test('whoever opens the app sees what comes next, and the platform is asked each thing once', async () => {
  const people = phone.meet()
  const day = dayFromNow(1)
  const times = { startDate: day, endDate: day, takeoffTime: '23:57', landingTime: '23:59' }
  await people.add({ orders: [{ typeId: 6, aCityName: '天津', ...times }] })
  const page = await people.phoneOf('lilan')
  await sees(page, '差旅资讯')
  const asked: string[] = []
  // Listens only from here, so that the requests of the first visit don't count as repetitions.
  page.on('request', (request) => {
    if (request.method() === 'POST') asked.push(new URL(request.url()).pathname)
  })
  await page.reload()
  await page.getByRole('button', { name: /北京 → 天津 .*23:57 G107/ }).waitFor()
  // Waits until the network has been quiet for a while, so that a late repetition is in the list,
  // too.
  await page.waitForLoadState('networkidle')
  // An empty list would pass the comparison that follows.
  expect(asked).toContain('/travel/home/getHomeUserInfo')
  // A path asked twice makes the lists differ: a, b, a against a, b. Only the path counts, so the
  // same one with another body is a repetition as well.
  expect(asked).toEqual([...new Set(asked)])
})

test('pictures before the first page are kept for the next start, also when the platform is busy meanwhile', async () => {
  const page = await phone.openAs('lilan', '#/src/pages/package-main/guide/guide')
  await sees(page, '机票预订')
  await page.waitForFunction(() => Object.keys(localStorage).some((key) => key.includes('guidePicture')))
  const startAnew = async () => {
    // Begins to wait before the page is opened, or a quick answer would be missed.
    const answer = page.waitForResponse(/getGuidePictrueList/)
    await page.goto(new URL('#/src/pages/package-main/guide/guide', page.url()).href)
    // Going to an address that differs only after the # loads nothing, so the start has to be
    // forced.
    await page.reload()
    await page.getByAltText('商旅出行，一站办妥').waitFor()
    await answer
  }
  await demandFaults(page, { kind: 'refused', path: 'getGuidePictrueList' })
  await startAnew()
  // The second start shows that the refusal during the first didn't wipe the pictures that were
  // kept.
  await startAnew()
  await sees(page, '机票预订')
})
