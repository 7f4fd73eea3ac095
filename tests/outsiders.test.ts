/*
 * Adds a person from outside, then opens the same record again to stop them. Each part first runs
 * into a refused identity number and then saves with one that is accepted. The second part needs
 * the record that the first has made.
 */
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { chooseIn, demandFaults, field, onTop, readMessage, sees, tap } from './steps'

const phone = usePhone('generous')

test('somebody from outside is added once, though the answer was lost, and can be stopped', async () => {
  const page = await phone.openAs('lilan')
  await tap(page, '我的')
  await tap(page, '非本单位人员')
  await tap(page, '新增非本单位人员')
  await field(page, 'userCnName').fill('顾问甲')
  await field(page, 'mobilePhone').fill('+852 9123-4567')
  // Eighteen digits aren't enough: the first attempt to save must be refused because of this
  // number.
  await field(page, 'idNumber').fill('110101199003070031')
  await onTop(page).locator('button[name="costCenterId"]').tap()
  await onTop(page).getByRole('radio', { name: '市场部' }).tap()
  await tap(page, '确定')
  await chooseIn(page, 'rankId', '其他员工')
  await chooseIn(page, 'sex', '女')
  await chooseIn(page, 'personType', '劳务派遣')
  await tap(page, '保存')
  expect(await readMessage(page)).toContain('正确的身份证号码')
  await field(page, 'idNumber').fill('H12345678')
  await demandFaults(page, { kind: 'lostAnswer', path: 'addOtherUser' })
  await tap(page, '保存')
  await readMessage(page)
  await sees(page, '保存成功')

  // A locator that matches two elements makes `tap` fail, so a second record of the same name
  // would be noticed here.
  await onTop(page).getByRole('button', { name: '顾问甲' }).tap()
  await chooseIn(page, 'enable', '已停用')
  const passport = field(page, 'idNumber')
  // That of a colleague.
  await passport.fill('110101197805121010')
  await tap(page, '保存')
  await readMessage(page)
  await sees(page, '该身份证号码已存在')
  // The record's own number again, which mustn't count as taken by somebody else.
  await passport.fill('H12345678')
  await tap(page, '保存')
  await readMessage(page)
  await onTop(page).getByRole('button', { name: '顾问甲 已停用' }).waitFor()
})
