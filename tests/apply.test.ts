import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demandFaults, logIn, readMessage, sees, tap } from './steps'
import { fillInTrip, formRow } from './trip-form'

const { open } = usePhone()

test('a trip is applied for, whatever is missing at first', async () => {
  const page = await open()
  await logIn(page)
  await tap(page, '出差申请')
  await sees(page, '研发中心')
  await tap(page, '提交')
  expect(await readMessage(page)).toBe('请填写出差事由')
  await expect
    .poll(() => formRow(page, 'reason').evaluate((field) => field === document.activeElement))
    .toBe(true)
  await fillInTrip(page)
  await tap(page, '提交')
  await tap(page, '确定')
  // The platform takes it, but nobody hears of that.
  await demandFaults(page, { kind: 'lostAnswer', path: 'submitTravelBill', times: 1 })
  await tap(page, '确认')
  await sees(page, '提交成功')
  await tap(page, '出差申请')
  await sees(page, '研发中心')
  await fillInTrip(page)
  await tap(page, '提交')
  expect(await readMessage(page)).toContain('已有出差申请')
})
