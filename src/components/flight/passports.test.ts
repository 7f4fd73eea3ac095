/*
 * Runs travellers with various papers through `readPassports` and then `lackPassportData`, as an
 * order abroad does. Each case checks what the user is told, whether the order stops, and which
 * number ends up in the form. Every dialog is answered with yes, so a mere question lets the order
 * go on, while missing data still stops it.
 */
import { expect, test, vi } from 'vitest'
import httpService from '@/api'
import { modal } from '@/utils/ModalsManager'
import { lackPassportData, readPassports } from './passports'
import type { SeatForm } from './seat'

// The factory imports for itself because vi.mock runs before the imports at the top.
vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))
const papers = vi.spyOn(httpService, 'getIdentificationByUserId')
// Only the phone number of this answer may reach the form; 'ID of today' turns up in no expected
// result.
vi.spyOn(httpService, 'getInfoByUserIdAndCid').mockResolvedValue({
  code: 0,
  data: { idNumber: 'ID of today', mobilePhone: '13800002001' },
} as never)
// Needed where a paper comes without the name of its type: type 6 is recognised as a permit by the
// word 通行证 found here.
vi.spyOn(httpService, 'getIdentificationEnum').mockResolvedValue({
  code: 200,
  data: [{ enumid: 6, enumvalue: '往来港澳通行证' }],
} as never)
const confirmed = vi.spyOn(modal, 'showConfirm').mockResolvedValue({ confirm: true, cancel: false })
const told = vi.spyOn(modal, 'showAlert').mockResolvedValue({ confirm: true, cancel: false })

/**
 * The number tells the type, so 'N3' in a result means the passport was taken and 'N6' the permit.
 * The default expiry is a word, not a day.
 */
const paper = (idType: string, idTypeName: string, expirationDate = '长期有效') => ({
  idType,
  idTypeName,
  idNumber: `N${idType}`,
  expirationDate,
  userId: '2',
  cid: '1',
})
const passport = (expirationDate?: string) => paper('3', '护照', expirationDate)
const permit = paper('6', '往来港澳通行证')
const TOKYO = 'NRT'
const HONG_KONG = 'HKG'

// Columns: title, airport of landing, changes to the person, papers, part of the expected text,
// number kept. The landing is on 20270106: a passport until 2027-1-6 still serves, one until
// 2027-1-5 doesn't, yet its number is kept when there is no better paper.
test.each<[string, string, object, object[], string | undefined, string]>([
  ['a passport that ends on the day of the landing', TOKYO, {}, [passport('2027-1-6')], undefined, 'N3'],
  ['one that ends the day before', TOKYO, {}, [passport('2027-1-5')], '【甲】的【有效期内的护照】', 'N3'],
  ['no passport', TOKYO, {}, [permit], '【甲】的【护照】', 'ID'],
  ['one name', TOKYO, { cardEnglishName: 'SUKARNO/' }, [passport()], '甲（SUKARNO）的英文姓名只有一项', 'N3'],
  ['no name', TOKYO, { cardEnglishName: '/' }, [passport()], '【英文姓、英文名】', 'N3'],
  ['a permit where it serves', HONG_KONG, {}, [passport('2027-1-5'), permit], undefined, 'N6'],
  ['one that only the list of types names', HONG_KONG, {}, [paper('6', '')], undefined, 'N6'],
  ['nothing where a permit serves', HONG_KONG, {}, [], '甲没有有效期内的护照', 'ID'],
  ['no number at all', HONG_KONG, { idNumber: '' }, [], '【甲】的【护照或通行证】', ''],
  ['a permit from who knows where', HONG_KONG, { isChange: true }, [permit], '前往其他地方须持护照', 'N6'],
])('%s, to %s', async (_, landingPort, person, identificationInfo, said, number) => {
  const userInfo = { userCnName: '甲', cardEnglishName: 'A/B', nationalityName: '中国', birthday: '1990-1-1' }
  const data = { userInfo: { ...userInfo, ...person }, identificationInfo }
  papers.mockResolvedValue({ code: 200, data } as never)
  // `isChange` makes both ends count as abroad, so a permit alone no longer settles the matter.
  // The application's idType '3' has to be cleared by `readPassports`, or the case without a
  // passport would seem to have one.
  const form = {
    isInter: true,
    search: {
      from: { city: '', isNationalCity: 'isChange' in person },
      to: { city: '', isNationalCity: true },
    },
    flight: { takeoffPort: 'PEK', landingPort, landingTime: '20270106011000' },
    // Applications tell of a passport beside the number of the identity card.
    travelApplyUsers: [{ userId: '2', idNumber: 'ID', idType: '3', mobilePhone: '13800000000' }],
  } as unknown as SeatForm
  await readPassports(form)
  const verdict = await lackPassportData(form)
  // Splicing empties the records of both mocks, so the second try below and the next case start
  // from none.
  const texts = [...told.mock.calls.splice(0), ...confirmed.mock.calls.splice(0)].map(([, text]) => text)
  // At most one message appears per try, even where several things could be said.
  expect(texts).toEqual(said ? [expect.stringContaining(said)] : [])
  // Where a permit serves, or the passport shows one name, the traveller decides.
  expect(verdict).toBe(said?.includes('【') ? 'told' : undefined)
  // Another try, as for something else that was missing, asks nothing again.
  if (!verdict) expect([await lackPassportData(form), confirmed.mock.calls]).toEqual([undefined, []])
  // 'ID' remains where no paper was found, as the person's record brings no number of its own.
  expect(form.travelApplyUsers[0]).toMatchObject({ idNumber: number, mobilePhone: '13800002001' })
})
