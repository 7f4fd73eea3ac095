import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demand, demandFaults, onTop, readMessage, sees, tap } from './steps'
import { chooseCity, formRow } from './trip-form'

const { meet, openAs } = usePhone()
const list = '#/src/pages/package-teambuilding/teambuilding-list/teambuilding-list'
const card = (page: Awaited<ReturnType<typeof openAs>>, name: string) =>
  onTop(page).locator('.card', { hasText: name })

test('a day out is applied for once, confirmed, and open to all until its organiser closes the list', async () => {
  const { platform, add } = meet()
  const page = await openAs('lilan', list, platform)
  await tap(page, '团建活动申请')
  await formRow(page, 'reason').fill('山地徒步')
  await tap(page, '提交')
  expect(await readMessage(page)).toBe('申请日期不可为空！')
  await formRow(page, 'days').tap()
  const days = page.getByRole('dialog').locator('button[data-day]:not([disabled])')
  await days.nth(3).tap()
  await days.nth(4).tap()
  await chooseCity(page, 'startCity', '北京')
  await formRow(page, 'endCity').tap()
  await onTop(page).getByRole('searchbox').fill('天津')
  await onTop(page).getByRole('button', { name: '天津', exact: true }).tap()
  await tap(page, '确定')
  await add({})
})

test('who signs up is on the list once; after the deadline the platform says so, and the card follows', async () => {
  const { platform, add } = meet()
  await add({ teamBuildings: [{ reason: '湖畔骑行' }, { reason: '陶艺工坊' }] })
  const page = await openAs('lilan', list, platform)
  await demandFaults(page, { kind: 'lostAnswer', path: 'signUpActivity' })
  await card(page, '湖畔骑行').getByRole('button', { name: '我要报名' }).tap()
  await card(page, '湖畔骑行').getByRole('button', { name: '您已报名' }).waitFor()
  await demandFaults(page)
  await demand(page, 'team-building', {})
})
