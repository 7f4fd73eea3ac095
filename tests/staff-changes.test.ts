/*
 * Both tests change a staff record while its owner's phone is already logged in: `demand` posts
 * the new rank or number to the sandbox, and the steps after it must go by the new record, not by
 * what the login brought.
 */
import { test } from 'vitest'
import { usePhone } from './phone'
import { demand, onTop, sees, tap } from './steps'
import { startTrip } from './trip-form'

const { meet } = usePhone('terse')

test('whoever has been promoted since the login, or has a new number, books by the rank of today and finds what others have booked', async () => {
  const { phoneOf, add } = meet()
  await add({
    applications: [{ reason: '客户拜访' }],
    orders: [{ userId: '2002', replaceUserId: '2001', aCityName: '成都' }],
  })
  const page = await phoneOf('lilan')
  await sees(page, '客户拜访')
  await demand(page, 'staff', { userId: '2001', rankId: '33', mobilePhone: '13900002001' })
  await tap(page, '订飞机')
  await onTop(page).locator('.route-place', { hasText: '上海' }).waitFor()
  await tap(page, '查询')
  await sees(page, '您的职级对应的差标为：经济舱、公务舱')

  // Setting the hash changes the view without loading the document anew, so the list is asked for
  // within the same login.
  await page.evaluate(
    () => (location.hash = '#/src/pages/package-flight/flight-order-list/flight-order-list'),
  )
  await onTop(page).getByText('成都').first().waitFor()
})

test('whoever needed no approval until today names who approves the trip', async () => {
  const page = await meet().phoneOf('wangjianye')
  await page.getByRole('button', { name: '出差申请' }).waitFor()
  // The button was awaited above so that this change comes after the home page stands.
  await demand(page, 'staff', { userId: '2002', rankId: '31' })
  await startTrip(page)
  await tap(page, '提交')
  await tap(page, '确定')
  await sees(page, '选择审批人')
})
