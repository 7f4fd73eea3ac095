/*
 * Pins down how a person's certificates are checked, loaded, removed and saved. Spies stand in for
 * the platform's answers, while the rules run for real on page models from getData. Loading fills
 * the page and the types it knows; saving asks the platform again, merges what is new, sends the
 * whole list and may then write a number into the person's record. The last test walks that path
 * with a single page, so its steps depend on their order.
 */
import { afterEach, expect, test, vi } from 'vitest'
import httpService from '@/api'
import { Refused } from '@/api/refusal'
import { dialogState } from '@/platform/dialogs'
import { check, getCardInfo, getData, removeCard, saveCard } from './business'

// The factory does its own import because vi.mock is hoisted above the imports. Test and code get
// the same object, so a spy set here is the one that saving calls.
vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))
afterEach(() => void vi.restoreAllMocks())

const card = (idType: string, idTypeName: string, idNumber: string, expirationDate: string) => ({
  idType,
  idTypeName,
  idNumber,
  expirationDate,
  userId: '2001',
  cid: '1001',
})

test('all that is missing or wrong is told at once, under the names of the certificates', () => {
  const identity = card('1', '身份证', '11010519491231002X', '长期有效')
  expect(check([card('3', '护照', 'EA1234567', '2031-6-30'), identity])).toBe('')
  // The passport's name comes twice: once before its problems, and again before the wrong number
  // because the date is missing too. The flawless identity card adds nothing, not even a comma.
  expect(check([card('3', '护照', 'EA', ''), identity, card('4', '通行证', '', '2031-6-30')])).toBe(
    '护照有效期未填写护照证件号码格式有误,通行证证件号码未填写',
  )
  expect(check([card('1', '身份证', '', '')])).toBe('身份证有效期未填写证件号码未填写')
  // Beside another paper it only tells who the person is.
  expect(check([card('3', '护照', 'EA1234567', '2031-6-30'), card('1', '身份证', '', '')])).toBe('')
  // A number alone makes the identity card no longer blank, so it is checked in full even beside a
  // passport.
  expect(check([card('3', '护照', 'EA1234567', '2031-6-30'), card('1', '身份证', '11', '')])).toBe(
    '身份证有效期未填写身份证证件号码格式有误',
  )
})

test('papers that the platform does not show are not taken for none', async () => {
  const refused = { code: 500, message: '系统繁忙' }
  vi.spyOn(httpService, 'getIdentificationByUserId').mockResolvedValue(refused as never)
  await expect(getCardInfo(getData())).rejects.toEqual(new Refused(refused.message))
})

test('a card is removed once, however often its bin is tapped', () => {
  const [passport, permit] = [card('3', '护照', 'EA1234567', ''), card('4', '通行证', 'H12345678', '')]
  const page = Object.assign(getData(), { identificationInfo: [passport, permit] })
  // Removal goes by the object, not by its place in the list, so the second tap finds nothing and
  // the permit stays.
  for (let taps = 0; taps < 2; taps++) removeCard(page, passport)
  expect(page.identificationInfo).toEqual([permit])
})

test.each([
  ['a passport only gets its number into the record', undefined, ['EA1234567'], '保存成功'],
  ['a number in the record keeps it', '110101199003072009', [], '保存成功'],
  [
    'a number that is taken is told so, beside that the papers are stored',
    undefined,
    ['EA1234567'],
    '证件已保存，但证件号码未能写入个人信息：已被使用',
  ],
])('whoever has %s', async (_, idNumber, expected, told) => {
  const userVO = { userId: '2001', cid: '1001', accessToken: 'token', idNumber }
  vi.spyOn(httpService, 'getLoginContext').mockResolvedValue({ userVO } as never)
  vi.spyOn(httpService, 'getIdentificationByUserId').mockResolvedValue({ code: 200 } as never)
  vi.spyOn(httpService, 'addUserIdentification').mockResolvedValue({ code: 200 } as never)
  // Only the last row has a full-width colon, so only there does the answer carry a message, which
  // counts as a refusal.
  const change = vi
    .spyOn(httpService, 'modifyUserIdNumber')
    .mockResolvedValue({ data: { message: told.split('：')[1] } } as never)
  // The blank inside the number is deliberate: it must be gone from what is sent.
  const page = { ...getData(), identificationInfo: [card('3', '护照', 'EA 1234567', '2031-6-30')] }
  expect(await saveCard(page, [])).toBe(true)
  expect(change.mock.calls.map(([sent]) => (sent as { idNumber?: string }).idNumber)).toEqual(expected)
  expect(dialogState.toast?.title).toBe(told)
})

test('a paper that was added on another phone while the page was open stays, and one that was removed here goes', async () => {
  const [passport, permit] = [
    card('3', '护照', 'EA1234567', '2031-6-30'),
    // Not every platform names it there.
    card('4', '', 'H12345678', '2031-6-30'),
  ]
  const identity = card('1', '身份证', '11010519491231002X', '长期有效')
  const papers = vi.spyOn(httpService, 'getIdentificationByUserId')
  const has = (...identificationInfo: object[]) =>
    papers.mockResolvedValue({ code: 200, data: { identificationInfo } } as never)
  // A number already on record keeps the save from going on to modifyUserIdNumber, which has no
  // spy here.
  const userVO = { userId: '2001', cid: '1001', idNumber: identity.idNumber }
  vi.spyOn(httpService, 'getLoginContext').mockResolvedValue({ userVO })
  const send = vi.spyOn(httpService, 'addUserIdentification').mockResolvedValue({ code: 200 } as never)
  has(identity, passport)
  const page = getData()
  await getCardInfo(page)
  removeCard(page, page.identificationInfo[1]!)
  has(identity, passport, permit)
  const sent = () => (send.mock.lastCall![0] as { idType: string }[]).map(({ idType }) => idType)
  await saveCard(page, [{ enumid: 4, enumvalue: '通行证' }])
  // The passport's type was known from loading, so its absence counts as a removal; type 4 was
  // unknown and is merged in. The identity card goes last.
  expect(sent()).toEqual(['4', '1'])
  expect(send.mock.lastCall![0]).toMatchObject([{ idTypeName: '通行证' }, {}])
  // It can be removed like any other.
  removeCard(
    page,
    page.identificationInfo.find(({ idType }) => idType === '4')!,
  )
  await saveCard(page, [])
  // The platform still lists the permit, but the first save made its type known, so it is not
  // merged again.
  expect(sent()).toEqual(['1'])
})
