/*
 * Each test drives one widget in a real browser with taps, keys or raw touches, and reads the
 * result from the page, often from a line in which the gallery repeats what the widget told it.
 * open() picks the widget by the hash of the gallery's address; one test uses the app itself
 * instead. Where something moves or scrolls, the tests poll, since the state is often right before
 * the place is. Tests that depend on today's date fix the clock and then reload, so that the
 * widget starts with that date.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { usePhone } from './phone'
import { useSite } from './site'
import { tap } from './steps'

/** Widgets in a person's hands. The gallery shows each of them on its own, and what it tells its page. */
const phone = usePhone('generous')
const { address } = useSite({ input: 'gallery.html' })

async function open(widget: string): Promise<Page> {
  const page = await phone.open()
  await page.goto(`${address()}gallery.html#${widget}`)
  return page
}

it('tabs keep their positions beside hidden ones, scroll after the page and obey keys', async () => {
  const page = await open('tab-classify')
  await page.getByRole('tab', { name: '已确认' }).tap()
  // The number counts hidden tabs too, so the page can go by the positions in its own list.
  await page.getByText('tapped: 2').waitFor()

  await page.getByRole('button', { name: '五页之后' }).tap()
  await page.getByRole('tab', { name: '健身房', selected: true }).waitFor()
  const bar = page.getByRole('tablist').nth(1)
  // The tab is already selected while its bar may still be scrolling, hence the poll.
  await expect.poll(() => bar.evaluate((bar) => bar.scrollLeft)).toBeGreaterThan(100)

  await page.getByRole('tab', { name: '全部', exact: true }).focus()
  await page.keyboard.press('ArrowRight')
  await page.keyboard.press('Enter')
  await page.getByRole('tab', { name: '审核中', selected: true }).waitFor()
})

it('a filter opens, gives way to another, and closes', async () => {
  const page = await open('cond-filter-bar')
  // Tapping another filter replaces the open one, 0 by 2, with no closing in between; tapping the
  // same one again closes it, which is told as -1.
  for (const [filter, opened] of [
    ['推荐排序', 0],
    ['位置区域', 2],
    ['位置区域', -1],
  ] as const) {
    await page.getByRole('button', { name: filter }).first().tap()
    await page.getByText(`Open: ${opened}`, { exact: true }).waitFor()
  }
})

it('a free text reaches the page up to its greatest length', async () => {
  const page = await open('textview')
  const field = page.getByRole('textbox', { name: '退票说明' })
  await field.tap()
  // Four characters twenty times make 80, of which the field may keep 50.
  await page.keyboard.type('客户改期'.repeat(20))
  await page.getByText('50/50').waitFor()
  // The page must have been told exactly the shortened text, not the 30 characters that were cut
  // off.
  expect(await page.locator('output').textContent()).toBe(await field.inputValue())
  expect(await page.getByRole('textbox', { name: '改签说明' }).isEditable()).toBe(false)
})

it('the album opens by a tap and by a long pull on the last photo only', async () => {
  const page = await open('banner')
  // Playwright's touchscreen can only tap, so a pull is put together from raw touch events.
  const finger = await page.context().newCDPSession(page)
  // A lifted finger has no place: without x the list of touch points is empty, as touchEnd
  // requires.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y: 120 }] })
  async function pull(way: number) {
    await touch('touchStart', 300)
    for (let x = 300; x >= 300 - way; x -= 10) await touch('touchMove', x)
    await touch('touchEnd')
  }

  await page.getByText('1/3').waitFor()
  await page.touchscreen.tap(100, 100)
  // The tap before has opened the album once. Two pulls of 200 lead to the third photo without
  // opening it; there a pull of 60 is too short to count, and one of 80 opens the album a second
  // time.
  for (const [way, photo, opened] of [
    [200, '2/3', 1],
    [200, '3/3', 1],
    [60, '3/3', 1],
    [80, '3/3', 2],
  ] as const) {
    await pull(way)
    await page.getByText(photo).waitFor()
    await page.getByText(`opened: ${opened}.`).waitFor()
  }
})

it('the bar over a banner gets its ground and its title once the page has been scrolled', async () => {
  const page = await open('banner')
  const title = page.getByRole('heading', { level: 1 })
  const top = await page.locator('.banner').evaluate((banner) => banner.getBoundingClientRect().top)
  // At first the banner reaches up to the very top of the screen, and the bar over it has no
  // title.
  expect([top, await title.textContent()]).toEqual([0, ''])
  await page.getByText('客房9').scrollIntoViewIfNeeded()
  await expect.poll(() => title.textContent()).toBe('江畔酒店')
})

it('no bar covers what is typed into, and on a short screen only a form’s bar scrolls along', async () => {
  const page = await open('page-frame')
  const endOf = async (place: string) => {
    const { y, height } = (await page.locator(place).boundingBox())!
    return y + height
  }
  for (const [height, isBarInSight] of [
    [560, true],
    [400, false],
  ] as const) {
    await page.setViewportSize({ width: 390, height })
    await page.reload()
    await page.getByPlaceholder('请输入').focus()
    const { y: bar } = (await page.locator('.frame-bottom').boundingBox())!
    // The field must end above the bar and within the screen, whichever limit comes first: once
    // the bar has scrolled out of sight, only the screen's height counts.
    expect(await endOf('.row input')).toBeLessThan(Math.min(bar, height))
    expect((await endOf('.frame-bottom')) <= height).toBe(isBarInSight)
  }
  // A list may have no end at which its button could be found.
  await page.locator('.row input').evaluate((input) => input.remove())
  // The screen is still 400 high from the last turn. With no field left on the page, the same bar
  // has to be in sight again.
  expect(await endOf('.frame-bottom')).toBeLessThanOrEqual(400)
})

it('a toast stands above the keyboard, and is told to whoever only listens', async () => {
  const page = await open('dialogs')
  // As on phones that lay the keyboard over the page.
  await page.evaluate(() => {
    // The browser's own values can't be assigned, so properties on the object itself hide them.
    // What stays visible reaches from 100 to 100 + 400 = 500.
    Object.defineProperties(visualViewport, { offsetTop: { value: 100 }, height: { value: 400 } })
    // Redefining the values notifies nobody; this event makes listeners read them again.
    visualViewport!.dispatchEvent(new Event('resize'))
  })
  // Only what comes into a place that was there before is read out.
  const status = page.locator('div[role=status]')
  await status.waitFor({ state: 'attached' })
  await tap(page, '文字提示')
  const { y, height } = (await status.getByText('操作成功').boundingBox())!
  expect([y > 100, y + height < 500]).toEqual([true, true])
})

it('on a short screen the letters stay below the search field, and lead to their names', async () => {
  const page = await open('letter-list')
  await page.setViewportSize({ width: 390, height: 400 })
  const head = page.locator('.frame-head')
  const end = await head.evaluate((head) => head.getBoundingClientRect().bottom)
  const letters = page.getByRole('navigation', { name: '按字母跳转' })
  await expect.poll(async () => (await letters.boundingBox())!.y).toBeGreaterThanOrEqual(end)
  await letters.getByRole('button', { name: 'S' }).tap()
  const name = page.getByRole('heading', { name: 'S', exact: true })
  // Math.abs is needed for more than distance: rounding -0.3 gives -0, which toBe(0) would refuse.
  await expect.poll(async () => Math.abs(Math.round((await name.boundingBox())!.y - end))).toBe(0)
})

it('what is found lies over the list, which stays where it was for whoever clears the field', async () => {
  const page = await open('search-hits')
  const rows = page.getByRole('button', { name: /楼|室/ })
  const field = page.getByRole('searchbox')
  const last = page.getByRole('button', { name: '40号楼' })
  await last.scrollIntoViewIfNeeded()
  // Taken before anything is typed and compared at the end, this shows that the list underneath
  // has not moved.
  const place = await last.boundingBox()
  // Matches may begin anywhere in a name, so 1号 also finds 11号楼. What looks like markup must be
  // found and shown as plain text.
  for (const [typed, found] of [
    ['1号', ['1号楼', '11号楼', '21号楼', '31号楼']],
    ['<b>', ['<b>会议室</b>']],
    ['火星', []],
  ] as const) {
    await field.fill(typed)
    await expect.poll(() => rows.allTextContents()).toEqual(found)
  }
  await page.getByText('没有这栋楼').waitFor()
  await field.fill('楼')
  // Hits come in parts: each poll scrolls to the last row so far, which brings more, until all 40
  // are there.
  await expect
    .poll(async () => {
      await rows.last().scrollIntoViewIfNeeded()
      return rows.count()
    })
    .toBe(40)
  await field.fill('')
  // The 40 buildings and the one meeting room, which 楼 did not find.
  await expect.poll(() => rows.count()).toBe(41)
  expect(await last.boundingBox()).toEqual(place)
})

it('a link in a running notice answers the first tap', async () => {
  const page = await open('tooltip-box')
  const link = page.getByRole('button', { name: '点击查看详情' }).nth(1)
  await link.waitFor()
  // All animations jump to their 21st second, so the link is in the middle of its run without the
  // test waiting for it.
  await page.evaluate(() => document.getAnimations().forEach((drift) => (drift.currentTime = 21_000)))
  const { x, y } = (await link.boundingBox())!
  // An ordinary tap() would wait for the link to stand still, so its place is read and touched
  // directly.
  await page.touchscreen.tap(x + 20, y + 8)
  await page.getByText('tapLinkNoticeText 0').waitFor()
})

it('a popup lies over the whole page, keeps the keyboard, and outlives a double tap', async () => {
  const page = await open('app-popup')
  const opener = page.getByRole('button', { name: '出行人' })
  const outer = page.getByRole('dialog', { name: '出行人' })
  const inner = page.getByRole('dialog', { name: '证件' })
  const isFocusIn = (dialog: typeof outer) => dialog.evaluate((box) => box.contains(document.activeElement))

  const { x, y } = (await opener.boundingBox())!
  // Raw taps at one point don't wait for the button to be free. The second may therefore land on
  // the popup that has just come up, and must not close it.
  await page.touchscreen.tap(x + 9, y + 9)
  await page.touchscreen.tap(x + 9, y + 9)
  await outer.getByRole('button', { name: '证件' }).tap()
  await expect.poll(async () => (await inner.boundingBox())?.width).toBe(390)
  // More presses than it takes to leave a small dialog: the focus has to go round inside the inner
  // one.
  for (let presses = 0; presses < 4; presses++) await page.keyboard.press('Tab')
  expect(await isFocusIn(inner)).toBe(true)

  await page.keyboard.press('Escape')
  // Escape closes only the inner popup: one overlay remains, and the focus is back in the outer
  // one.
  await expect.poll(() => page.locator('.van-overlay:visible').count()).toBe(1)
  expect(await isFocusIn(outer)).toBe(true)
  // The same point now belongs to the overlay above the button, so this tap closes the popup, and
  // the focus returns to its opener.
  await page.touchscreen.tap(x + 9, y + 9)
  await outer.waitFor({ state: 'hidden' })
  expect(await opener.evaluate((button) => button === document.activeElement)).toBe(true)
})

it('the back button closes a popup, and the page stays', async () => {
  const page = await phone.open('#/src/pages/package-register/register')
  const contact = page.getByRole('dialog', { name: '联系客服' })
  await page.getByRole('button', { name: '联系客服' }).tap()
  await contact.waitFor()
  await page.goBack()
  await contact.waitFor({ state: 'hidden' })
  expect(page.url()).toContain('package-register/register')
})

it('a calendar on a turned phone shows the same days', async () => {
  const page = await open('vell-calendar')
  await page.getByRole('button', { name: '2021年起' }).tap()
  const list = page.getByRole('dialog').locator('.month-list')
  const firstInSight = () =>
    list.evaluate((list) => {
      const { top } = list.getBoundingClientRect()
      // A month counts only if more than 9 pixels of it are below the upper edge, so a mere sliver
      // of the one before is passed over.
      return [...list.children].find((month) => month.getBoundingClientRect().bottom > top + 9)?.ariaLabel
    })
  const month = await firstInSight()
  await page.setViewportSize({ width: 844, height: 390 })
  // One frame lets the page react to the turn; without it the first poll could succeed on the old
  // layout.
  await page.evaluate(() => new Promise(requestAnimationFrame))
  await expect.poll(firstInSight).toBe(month)
})

it('a stay is chosen by keys, and days that can’t be had are refused', async () => {
  const page = await open('vell-calendar')
  await page.clock.setFixedTime('2026-05-10T09:00+08:00')
  await page.reload()
  const opener = page.getByRole('button', { name: '入住和离店' })
  await opener.tap()
  await page.getByRole('dialog').getByRole('button', { name: '5月12日 周二 入住', pressed: true }).focus()
  // Enter takes 12 May as the start, ArrowUp goes back a week to 5 May, and the second Enter is
  // refused because that is before today, the 10th.
  for (const key of ['Enter', 'ArrowUp', 'Enter']) await page.keyboard.press(key)
  await page.getByText('当前日期不可选').waitFor()
  // From 5 May, PageDown leads to 5 June, a Friday, and End to the Saturday of that week. The stay
  // of 25 nights is allowed.
  for (const key of ['PageDown', 'End', 'Enter']) await page.keyboard.press(key)
  await expect.poll(() => opener.textContent()).toContain('2026-05-12 – 2026-06-06')

  // What the page doesn't take is no longer marked as chosen.
  await opener.tap()
  // From 13 May to 30 June are 48 nights, more than the 30 allowed, so the marks must return to
  // the stay chosen before.
  for (const day of ['2026-05-13', '2026-06-30'])
    await page.locator(`[role=dialog] [data-day="${day}"]`).tap()
  await page.getByText('最多30晚').waitFor()
  const marked = page.locator('[role=dialog] [data-day][aria-pressed=true]')
  await expect
    .poll(() => marked.evaluateAll((days) => days.map(({ dataset }) => dataset.day)))
    .toEqual(['2026-05-12', '2026-06-06'])
})

it('a picked range reaches the page once it is confirmed, and its end follows its start', async () => {
  const page = await open('kvx-datetime-picker')
  await page.clock.setFixedTime('2026-05-10T09:00+08:00')
  await page.reload()
  const trip = page.getByRole('button', { name: '实际行程' })
  // The same day is picked both times. Cancelling must leave the field empty; confirming brings
  // the start along with an end one day later.
  for (const [button, chosen] of [
    ['取消', '实际行程 – '],
    ['确定', '实际行程2026-05-12 09:00 – 2026-05-13 09:00'],
  ] as const) {
    await trip.tap()
    const panel = page.getByRole('dialog', { name: '选择时间' })
    await panel.getByRole('option', { name: '12日' }).tap()
    await panel.getByRole('button', { name: '2026-05-13 09:00' }).waitFor()
    await panel.getByRole('button', { name: button }).tap()
    await panel.waitFor({ state: 'hidden' })
    expect(await trip.textContent()).toBe(chosen)
  }
})

it('the strip of days tells what is tapped, and moves with the page', async () => {
  const page = await open('time-selector')
  await page.clock.setFixedTime('2026-05-10T09:00+08:00')
  await page.reload()
  const strip = page.getByRole('group', { name: '日期' }).nth(1)
  await strip.getByRole('button', { name: '05/22' }).tap()
  await page.getByText('十天以后：2026-05-22').waitFor()
  // Sixty days after 10 May is 9 July, the day that must be marked next.
  await page.getByRole('button', { name: '六十天以后' }).tap()
  const day = strip.getByRole('button', { name: '07/09', pressed: true })
  await day.waitFor()
  await expect.poll(async () => (await day.boundingBox())!.x).toBeLessThan(200)
  // Only taps are told: a move that came from the page leaves the last message as it was.
  await page.getByText('十天以后：2026-05-22').waitFor()
})

it('a question is answered once, and not by the second half of a double tap', async () => {
  const page = await open('zdy-confirm')
  const ask = () => page.getByRole('button', { name: '提交' }).tap()
  const press = (name: string) => page.getByRole('button', { name }).tap()
  const answer = page.locator('output')

  await ask()
  await press('继续')
  await expect.poll(() => answer.textContent()).toBe('true')
  await ask()
  // This tap comes right after the question and must not settle it, or 再看看 would have nothing left
  // to answer.
  await press('继续')
  await press('再看看')
  await expect.poll(() => answer.textContent()).toBe('false')
})

it('a picture over the whole screen opens a menu by a long press, and closes with the keyboard', async () => {
  const page = await open('dialogs')
  await page.getByRole('button', { name: '图片' }).tap()
  await page.getByText('2 / 3').waitFor()
  const finger = await page.context().newCDPSession(page)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 200, y: 420 }] })
  // The finger rests without moving long enough to count as a long press.
  await page.waitForTimeout(600)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await page.getByRole('button', { name: '保存至相册' }).tap()
  // Both numbers start at zero: the first entry of the menu, on the second of three pictures.
  await page.getByText('{"tapIndex":0,"index":1}').waitFor()

  await page.keyboard.press('Escape')
  await page.getByText('2 / 3').waitFor({ state: 'hidden' })
})

it('an opened row stays open when one above it goes', async () => {
  const page = await open('long-list')
  await page.getByText('第 3 行', { exact: true }).tap()
  await page.getByRole('button', { name: '删除首行' }).tap()
  await page.getByText('第 1 行', { exact: true }).waitFor({ state: 'detached' })
  // Now second in the list, the row is still the open one: being open belongs to the row, not to
  // its position.
  expect(await page.locator('details[open] summary').allInnerTexts()).toEqual(['第 3 行'])
})
