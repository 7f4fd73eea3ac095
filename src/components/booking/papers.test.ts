/*
 * Checks which paper `namePapers` writes beside each traveller. Two spies answer for the person,
 * one with the number they have today and one with the papers they have entered; a third answers
 * with the platform's list of types. A test sets these answers, passes a form and then reads
 * `form.travelApplyUsers`, because the function returns nothing and puts a new list into the form.
 */
import { expect, test, vi } from 'vitest'
import httpService from '@/api'
import { withTypeNames } from '@/utils/paper-names'
import { namePapers } from './papers'

// Vitest lifts this call above the imports, so the factory has to import for itself what it
// returns.
vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))
const today = vi.spyOn(httpService, 'getInfoByUserIdAndCid')
const papers = vi.spyOn(httpService, 'getIdentificationByUserId')
const types = vi.spyOn(httpService, 'getIdentificationEnum').mockResolvedValue({
  code: 200,
  data: [
    { enumid: 4, enumvalue: '港澳居民来往内地通行证' },
    { enumid: 5, enumvalue: '台湾居民来往大陆通行证' },
  ],
} as never)

const IDENTITY_CARD = '110101199003072009'

// M1234567801 has ten digits, so the Korean check, which wants exactly eight, doesn't catch it.
// M12345678 does have eight, and a name without Chinese characters makes it a passport. 金敏俊 would
// pass for a holder of a permit by name and number: only the entered passport, looked up before
// the form of the number, decides otherwise.
test.each([
  ['an identity card', '李岚', IDENTITY_CARD, undefined],
  ['a permit for 香港', 'Jason Chan', 'H12345678', '港澳居民来往内地通行证'],
  ['a permit for 澳门', '何家豪', 'M1234567801', '港澳居民来往内地通行证'],
  ['a passport of Korea', '김민준', 'M12345678', '护照'],
  ['the same, where it stands among the papers', '金敏俊', 'M87654321', '护照'],
  ['a permit for 台湾', '林怡君', '12345678', '台湾居民来往大陆通行证'],
  ['any other number', 'Suharto', 'C1234567', '护照'],
])('who has %s by now travels by it', async (_, userCnName, idNumber, idTypeName) => {
  today.mockResolvedValue({ code: 0, data: { idNumber } } as never)
  const passport = { idType: '3', idTypeName: '护照', idNumber: 'M87654321' }
  papers.mockResolvedValue({ code: 200, data: { identificationInfo: [passport] } } as never)
  const applied = { userId: '2', userCnName, idNumber: 'EA7654321', mobilePhone: '13800002001' }
  const form = { travelApplyUsers: [applied] }
  await namePapers(form)
  expect(form.travelApplyUsers).toMatchObject([{ ...applied, idNumber, idTypeName }])
})

test('a paper known by its code will do without the list of types, but not for an order that names it', async () => {
  today.mockResolvedValue({ code: 0, data: { idNumber: 'H12345678' } } as never)
  const permit = { idType: '4', idTypeName: '', idNumber: 'H12345678' }
  papers.mockResolvedValue({ code: 200, data: { identificationInfo: [permit] } } as never)
  const form = { travelApplyUsers: [{ userId: '2' }] }
  const busy = { status: 500 }
  types.mockRejectedValueOnce(busy)
  // The form gets its new travellers only after `complete` has resolved, so this failure leaves
  // them as they were and the same form can be used again below.
  await expect(namePapers(form, false, withTypeNames)).rejects.toBe(busy)
  await namePapers(form)
  expect(form.travelApplyUsers).toMatchObject([permit])
  // Where the platform has no such list, nobody asks for what stands there.
  types.mockRejectedValueOnce({ status: 501 })
  await namePapers(form, false, withTypeNames)
  expect(form.travelApplyUsers).toMatchObject([permit])
  // The refusal counted for one call only. Now the list answers, and code '4' of the paper finds
  // the entry whose `enumid` is the number 4.
  await namePapers(form, false, withTypeNames)
  expect(form.travelApplyUsers).toMatchObject([{ ...permit, idTypeName: '港澳居民来往内地通行证' }])
})

// With `isTicket` today's number is never merged in; otherwise H12345678 would replace the
// identity card here.
test('a ticket that is changed keeps the paper on which it was bought', async () => {
  today.mockResolvedValue({ code: 0, data: { idNumber: 'H12345678' } } as never)
  const form = { travelApplyUsers: [{ userId: '2', idNumber: IDENTITY_CARD }] }
  await namePapers(form, true)
  expect(form.travelApplyUsers).toMatchObject([{ idNumber: IDENTITY_CARD }])
})

test('somebody from outside, of whom the platform knows nothing, travels by what the application says', async () => {
  const unknown = { code: 1, data: null, message: '用户不存在' }
  today.mockResolvedValue(unknown as never)
  papers.mockResolvedValue(unknown as never)
  const form = { travelApplyUsers: [{ userId: '2', personType: 2, idNumber: 'EA7654321' }] }
  await namePapers(form)
  expect(form.travelApplyUsers).toMatchObject([{ idNumber: 'EA7654321', idTypeName: '护照' }])
  // The same refusals that are taken for "nothing known" with `personType` 2 have to fail with 0.
  await expect(namePapers({ travelApplyUsers: [{ userId: '2', personType: 0 }] })).rejects.toBeDefined()
})
