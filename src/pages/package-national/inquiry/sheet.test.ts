/*
 * Follows an inquiry from its days and flights to the request: how past days move, what a change
 * of the journey's type does, how document numbers are masked, and which objection stops the
 * sending. The clock is fixed for each test, because the date rules and the checks both ask for
 * today.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { InquiryTraveller } from '@/api/records/inquiry'
import { setClock } from '@/platform/clock'
import { maskedNumber } from './documents'
import { flightTypes, newFlight, newStay, validDates } from './legs'
import { emptySheet, inquirySteps, toInquiry, withFlightType, type Sheet } from './sheet'

// Months count from 0 here, so this is 10 May 2026.
beforeEach(() => setClock(new Date(2026, 4, 10, 15, 30)))
afterEach(() => setClock())

// Times are cut off, not converted: 24:00 on 3 June stays 3 June.
test.each([
  ['a journey that began yesterday', ['2026-05-09', '2026-06-01'], ['2026-05-10', '2026-05-11']],
  ['one that begins today', ['2026-05-10', '2026-05-15'], ['2026-05-10', '2026-05-15']],
  ['times', ['2026-06-01 08:00', '2026-06-03 24:00'], ['2026-06-01', '2026-06-03']],
  ['a day without another', ['2026-05-01', ''], ['2026-05-10', '']],
  ['no days', [undefined, undefined], ['', '']],
])('prices are asked from today on: %s', (_, [first, second], dates) => {
  expect(validDates(first, second)).toEqual(dates)
})

const traveller = (documentNumber: string): InquiryTraveller => ({
  userId: 1,
  documentType: '护照',
  documentNumber,
})

const { single, round, multiple } = flightTypes
const toTokyo = newFlight(round, {
  departureLocation: '北京',
  destination: '东京',
  departureDate: '2026-05-31',
  returnDate: '2026-06-04',
})

test('an inquiry names one document of each traveller, by whichever name it is read', () => {
  // The identity card sits under idTypeName and idNumber here. Both must be overwritten with the
  // chosen passport, or the request would name two documents for one person.
  const travellers = [{ ...traveller('E1'), idTypeName: '二代身份证', idNumber: '110101199003072009' }]
  expect(toInquiry({ ...emptySheet(), travellers }).checkPriceOrderUserVOList).toMatchObject([
    { documentType: '护照', documentNumber: 'E1', idTypeName: '护照', idNumber: 'E1' },
  ])
})

test('the type of a journey decides how many flights it has, and which dates', () => {
  const sheet: Sheet = { ...emptySheet(), flights: [toTokyo] }
  // withFlightType returns only the fields that change, so the test writes them back into the
  // sheet itself.
  Object.assign(sheet, withFlightType(sheet, multiple))
  expect(sheet.flights).toMatchObject([
    { destination: '东京', flightType: multiple },
    { departureLocation: '东京', destination: '', departureDate: '2026-06-01', flightType: multiple },
  ])
  // Only the request loses the return day. The sheet still holds 2026-06-04, which is why going
  // back to a round journey below yields the first flight unchanged.
  expect(toInquiry(sheet).checkPriceOrderCityVOList).toMatchObject([{ returnDate: '' }, { returnDate: '' }])
  Object.assign(sheet, withFlightType(sheet, round))
  expect(toInquiry(sheet).checkPriceOrderCityVOList).toEqual([toTokyo])
  // Without a flight to continue from, one blank leg is added, not two.
  expect(withFlightType(emptySheet(), multiple).flights).toEqual([newFlight(multiple)])
})

// Five or more digits in a row are masked: of 12345678 the first three and the last two stay, and
// the letter before them is untouched. 1234 is too short for that.
test.each([
  ['护照', 'E12345678', 'E123****78'],
  ['护照', '1234', '1234'],
  ['护照', '', '-'],
  ['二代身份证', '110101199003072009', '11**************09'],
])('of a %s "%s" others see %s', (documentType, documentNumber, shown) => {
  expect(maskedNumber({ documentType, documentNumber })).toBe(shown)
})

/**
 * Passes all steps as it stands, which the first case below confirms; the other cases replace some
 * of its fields. The stay begins and ends on the same day, which is allowed.
 */
const whole: Sheet = {
  ...emptySheet(),
  travellers: [traveller('E1')],
  flights: [toTokyo],
  stays: [newStay({ destination: '东京', checkInDate: '2026-05-31', checkOutDate: '2026-05-31' })],
  contactPhone: '13800002001',
}

// Where a case has two defects, the text of the earlier step is expected: a missing document comes
// before a blank flight, and a missing city before a missing phone number.
test.each<[objection: string | undefined, values: Partial<Sheet>]>([
  [undefined, {}],
  [undefined, { flights: [], contactEmail: ' li@example.com ' }],
  [undefined, { flights: [{ ...toTokyo, flightType: single, returnDate: '' }] }],
  ['结束时间需晚于开始时间', { flights: [{ ...toTokyo, returnDate: '2026-05-30' }] }],
  [undefined, { flights: [{ ...toTokyo, flightType: single, returnDate: '2026-05-30' }] }],
  ['出差日期不符合要求，需在今天之后', { flights: [{ ...toTokyo, departureDate: '2026-05-09' }] }],
  ['请选择出行人', { travellers: [] }],
  [
    '出行人证件信息不完善，请补充',
    { travellers: [traveller('E1'), traveller('')], flights: [newFlight(round)] },
  ],
  ['请添加机票或酒店行程', { flights: [], stays: [] }],
  ['请选择机票行程1的返程日期', { flights: [{ ...toTokyo, returnDate: '' }] }],
  ['请选择机票行程2的目的城市', { flights: [toTokyo, { ...toTokyo, destination: '' }], contactPhone: '' }],
  ['请选择酒店行程1的入住城市', { stays: [newStay()] }],
  ['请输入联系电话', { contactPhone: ' ' }],
  ['请输入正确的手机号码', { contactPhone: '12800002001' }],
  ['请输入正确的邮箱', { contactEmail: 'li@' }],
])('an inquiry is refused with "%s"', async (objection, values) => {
  let refusal
  // Once there is a refusal, ||= no longer evaluates its right side, so later steps don't run.
  for (const step of inquirySteps) refusal ||= await step({ ...whole, ...values })
  expect(refusal ? (refusal as { text: string }).text : undefined).toBe(objection)
})
