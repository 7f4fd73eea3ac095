/*
 * Drives the city picker, the route picker and the address map on a phone, and checks what ends up
 * in the form or on the page. The first journey starts from a helper that leaves the trip form
 * open; the second goes straight to the map's own route. Both set where the phone is through the
 * browser context.
 */
import { expect, test } from 'vitest'
import { urlTranParams } from '../src/utils/common/route-params'
import { usePhone } from './phone'
import { onTop, readMessage, sees, setParameters } from './steps'
import { formRow } from './trip-form'

/** Cities and addresses: found by a word, on a map, or where the phone is. */

const { meet } = usePhone('terse')
const form = '/src/pages/package-travel/travel-apply/travel-apply'

/**
 * Setting the hash moves the app within the loaded page, so it isn't started anew after the
 * parameter is set. It returns once the row for the first city is there, and callers may tap at
 * once.
 */
async function openForm() {
  const page = await meet().phoneOf('lilan')
  await sees(page, '出差申请')
  await setParameters(page, { IS_ADD_SUBAPPLY: 'true' })
  await page.evaluate((route) => (location.hash = route), form)
  await formRow(page, 'startCity').waitFor()
  return page
}

test('the city where the phone is stands first; without a map vendor one looks for it', async () => {
  const page = await openForm()
  // Without `exact` a name matches wherever it is contained, so a short city name could hit a
  // longer label.
  const [button, search] = [
    (name: string) => onTop(page).getByRole('button', { name, exact: true }).first(),
    () => onTop(page).getByRole('searchbox'),
  ]
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 25.04, longitude: 101.55 })
  // Requests of the page carry its cookies, so this reaches the platform of this phone and no
  // other.
  await page.request.post(new URL('/sandbox/maps', page.url()).href, { data: 'missing' })
  await formRow(page, 'startCity').tap()
  await button('重新定位').tap()
  expect(await readMessage(page)).toContain('当前应用不支持获取位置信息')
  await page.request.post(new URL('/sandbox/maps', page.url()).href, { data: '' })
  await button('重新定位').tap()
  await button('楚雄').tap()
  await formRow(page, 'startCity').filter({ hasText: '楚雄' }).waitFor()

  // A route of several cities, in their order.
  await formRow(page, 'selectedRouteCity').tap()
  // One city by its initials, one by its characters, one by its full sound.
  for (const [typed, city] of [
    ['km', '昆明'],
    ['昆山', '昆山'],
    ['dali', '大理'],
  ] as const) {
    await search().fill(typed)
    await onTop(page).locator('.row', { hasText: city }).first().tap()
  }
  // Taking the middle one of three away leaves two, which the next button counts, and the other
  // two keep their order.
  await button('删除昆山').tap()
  await button('确定（2）').tap()
  await formRow(page, 'selectedRouteCity').filter({ hasText: '昆明、大理' }).waitFor()
})

test('an address is found by a word, or tapped on the map; a tap on it is the choice', async () => {
  const page = await meet().phoneOf('lilan')
  await sees(page, '出差申请')
  const params = urlTranParams({ city: '昆明' })
  const picker = `/src/pages/package-common/select-adress-map/select-adress-map?params=${params}`
  await page.evaluate((route) => (location.hash = route), picker)
  const map = page.frameLocator('iframe')
  await map.getByRole('searchbox').fill('创新大厦')
  await map.getByText('上拉加载更多').waitFor()
  // `count()` reads once and doesn't wait, so the text below the list has to be there first.
  expect(await map.locator('.place').count()).toBe(10)
  await map.getByRole('searchbox').fill('植物园')
  await map.getByText('没有更多结果了').waitFor()
  expect(await map.locator('.place').allInnerTexts()).toEqual([expect.stringContaining('昆明植物园')])
  await map.getByRole('searchbox').fill('')
  await map.locator('#map').tap({ position: { x: 100, y: 400 } })
  // Chromium puts a tap that a test makes in a frame without an origin too high.
  await map.getByText('地图选点').click()
  await page.locator('iframe').waitFor({ state: 'detached' })

  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 25.04, longitude: 101.55 })
  // Cutting at the first "=" keeps the route up to `params`; what follows is encoded anew, this
  // time without a city.
  await page.evaluate((route) => (location.hash = route), `${picker.split('=')[0]}=${urlTranParams({})}`)
  await map.locator('.place', { hasText: '当前定位位置' }).filter({ hasText: '楚雄市' }).waitFor()
})
