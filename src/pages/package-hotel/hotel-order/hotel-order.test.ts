/*
 * Checks the way of a hotel order from the filled form to what its guest sees after booking.
 * `formOf` builds a form from one sample stay, `toBooking` turns it into the record that is sent,
 * and the tests compare amounts, payer, approval and the page that opens. Others run the steps
 * that come before a booking. Server calls are replaced test by test, and switches of the shared
 * configuration are put back after each test.
 */
import { sysConfigTravel } from '@env/index'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import httpService from '@/api'
import type { HotelOrderEntry } from '@/api/records/hotel-booking'
import { firstObjection } from '@/components/form/checks'
import type { Outcome } from '@/components/order/result/outcome'
import { payKinds } from '@/components/payment/kinds'
import { globalData } from '@/global-data'
import { pageNav } from '@/platform/navigation'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { showBooked } from './booked'
import { hotelBooking } from './kind'
import { readTripType } from './load'
import { isAsked, newOrderForm, payerOf, priceOfAll, type HotelOrderForm } from './order-form'
import { toBooking } from './record'
import { bookingSteps, hasCheaperRoom, isForFamilyVisit, isRefusedBeforehand } from './steps'

vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))
// Only the login is replaced; the rest of the session module stays real.
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', loginOrgName: '晨岭科技', userId: '1', rankId: 'r1' }),
}))
/**
 * Read while the module loads, before a test can change them, as `afterEach` restores from these
 * values.
 */
const { tripTypeDecidesPayer, hasFamilyTripType } = sysConfigTravel
beforeEach(() => void (globalData.startFlowSource = 'travel'))
afterEach(() => void Object.assign(sysConfigTravel, { tripTypeDecidesPayer, hasFamilyTripType }))

const guest = (userId: string) => ({ userId, userCnName: `人${userId}`, mobilePhone: '13800002001' })
/**
 * The price serves as the id too, so products of different prices are different products.
 */
const product = (avgPrice: number) => ({ productId: avgPrice, avgPrice, dailyPrices: [] })

/** Two nights at 600 and 620.5, where 500 a night is the standard. */
const entry = (special: Partial<HotelOrderEntry> = {}): HotelOrderEntry => ({
  hotelRoom: {
    room: { roomName: '标准大床房', products: [] },
    product: { ...product(610.25), dailyPrices: [{ price: 600 }, { price: '620.5' }] },
    isOverStandar: true,
    isOverStandarSelfPay: true,
  },
  hotelDetail: { hotelId: 'h', hotelName: '江畔酒店', firstCheckInDesc: '入住时间：14:00后' },
  filterParams: {
    checkinDate: getNowFormatDate(),
    checkoutDate: addDay(getNowFormatDate(), 2),
    cityName: '上海',
    personList: [guest('1')],
    checkiner: { userId: '1', chaibiaodiscount: 500 },
  },
  applyOrder: { id: '9', reason: '巡检' },
  ...special,
})
const formOf = (changes: Partial<HotelOrderForm> = {}, special: Partial<HotelOrderEntry> = {}) => {
  const form = newOrderForm(entry(special))
  // `changes` come last and replace whole fields. Whoever passes `settings` has to spread the
  // existing ones, as one row below does, or the others are lost, along with
  // `isAuditsetTypeControl`.
  return Object.assign(form, { settings: { ...form.settings, isAuditsetTypeControl: true } }, changes)
}

// The columns are: who pays, changes to the form, the guest's own part, whether a reason is asked
// for, whether approval is needed. Two nights cost 600 + 620.5 = 1220.5, the standard allows 2 ×
// 500 = 1000, so a paying guest bears 220.5 and the company 1000. While no payer is chosen, the
// guest's part is 0.
it.each<[string, Partial<HotelOrderForm>, number, boolean, boolean]>([
  ['nobody has said who', {}, 0, false, false],
  ['the company', { payer: 'company', overReason: '会议指定' }, 0, true, true],
  ['the guest', { payer: 'guest', overReason: '会议指定' }, 220.5, false, false],
  [
    'the guest, who has to ask',
    { payer: 'guest', overReason: '会议指定', settings: { ...formOf().settings, selfPayRule: 1 } },
    220.5,
    true,
    true,
  ],
])('above the standard pays %s', async (_, changes, ownPart, isExplained, isApproved) => {
  const form = formOf(changes)
  const booking = toBooking(form)
  expect(booking.hotelOrderData).toMatchObject({
    totalAmount: 1220.5,
    personPayAmount: ownPart,
    comPayAmount: 1220.5 - ownPart,
    checkinTime: '14:00',
  })
  // A reason that is filled in but not asked for must not be sent: in the third row the form holds
  // one, and the booking carries an empty string.
  expect([isAsked.overReason(form), booking.orderCreate.overproofReason]).toEqual([
    isExplained,
    isExplained ? '会议指定' : '',
  ])
  expect(await hotelBooking(form).needsApproval(booking)).toBe(isApproved)
})

it.each([
  ['guest', 'company', '/self-pay'],
  ['company', 'guest', '/order-result'],
] as const)(
  'a room that was booked with the %s as payer goes on so, though the form says the %s by now',
  async (...all) => {
    const [payer, later, page] = all
    vi.spyOn(payKinds.hotel, 'load').mockResolvedValue({ state: 'due' } as never)
    const open = vi.spyOn(pageNav, 'redirectTo').mockResolvedValue()
    const form = formOf({ payer })
    // The booking has to be made before the payer changes. `showBooked` takes the guest's part
    // from it: 220.5 leads to payment, 0 to the result page, whatever the form says later.
    const booking = toBooking(form)
    await showBooked('7', booking, Object.assign(form, { payer: later }))
    expect(open.mock.lastCall![0].url).toContain(page)
  },
)

it.each([
  ['in review', '2', true],
  ['still to be reviewed', '1', true],
  ['only submitted so far', '0', true],
  ['confirmed at once', '5', false],
])('where nobody names approvers, a dear room is called %s by its order', async (_, orderStatus, waits) => {
  const open = vi.spyOn(pageNav, 'redirectTo').mockResolvedValue()
  const order = { code: 0, data: { id: '7', orderStatus } }
  vi.spyOn(httpService, 'queryOrderDetails').mockResolvedValue(order as never)
  // The names of employees can't be read here, and the tip must come out all the same.
  vi.spyOn(httpService, 'getEmployeeListByIds').mockRejectedValue(undefined)
  const form = formOf({ payer: 'company', overReason: '会议指定' })
  // The order is read back only if this is off and there is a single room. `formOf` has copied the
  // settings, so the change stays within this form.
  form.settings.isAuditsetTypeControl = false
  await showBooked('7', toBooking(form), form)
  const { outcome } = open.mock.lastCall![0].params as { outcome: Outcome }
  // The tip is a function, and the order's state is read when it is called. Status 5 is neither in
  // review nor merely submitted, so the tip says that the room is booked and doesn't speak of
  // approval.
  expect((await outcome.tip!()).includes('审批')).toBe(waits)
})

it('a guest who pays the difference still asks for another city', async () => {
  // With the guest as payer alone, no approval was needed in the table above; here the other city
  // calls for it.
  const form = formOf({ payer: 'guest', cityLimit: 2 })
  expect(await hotelBooking(form).needsApproval(toBooking(form))).toBe(true)
})

// The form names no payer, so the result can only come from the trip's type. Without a type code
// it stays open.
it.each([
  ['008', 1, 'company'],
  ['001', 1, 'guest'],
  [undefined, 2, undefined],
] as const)('one edition has the kind of trip decide: %s, %i guests', (travelTypeCode, count, expected) => {
  sysConfigTravel.tripTypeDecidesPayer = true
  const form = formOf({
    tripType: { id: 1, paramValue: '', travelTypeCode },
    travelApplyUsers: [guest('1'), guest('2')].slice(0, count),
  })
  expect(payerOf(form)).toBe(expected)
})

it('lists leave out who pays for a kind of trip: the whole type tells it, also of one that was just chosen', async () => {
  sysConfigTravel.tripTypeDecidesPayer = true
  const type = { id: 3, paramValue: '项目实施' }
  const rows = [{ ...type, travelTypeCode: '008' }]
  const whole = vi.spyOn(httpService, 'getTravelTypeByApply')
  whole.mockResolvedValue({ code: 0, data: { data: { rows } } } as never)
  // With no application, the type has to come from the one chosen in the form. That one lacks
  // `travelTypeCode`, which the mocked answer supplies: 008 makes the company pay.
  const form = formOf({ application: undefined, tripSelectItem: type })
  await readTripType(form)
  expect([payerOf(form), whole.mock.lastCall]).toMatchObject(['company', [{ id: 3, paramValue: '项目实施' }]])
})

// The form still holds the application with type 3, which has the company pay, while the server by
// now answers with type 4, which has the guest pay. The steps must take over the new type before
// anybody asks for the payer.
it('the payer follows the kind of trip, also if that is changed while the form is open', async () => {
  sysConfigTravel.tripTypeDecidesPayer = true
  const server = httpService as unknown as Record<string, (question: { id: number }) => unknown>
  // Returns the spy, so that a call whose answer depends on its question can be given another
  // implementation.
  const answer = (name: string, data?: unknown) =>
    vi.spyOn(server, name).mockImplementation(async () => ({ code: 0, data }))
  const trip = {
    id: '9',
    reason: '巡检',
    state: 1,
    isCanceledTrip: 0,
    travelType: '项目实施',
    travelTypeId: 3,
  }
  answer('getTravelApply', { ...trip, travelType: '培训', travelTypeId: 4 })
  answer('getBatchParamSetting', [])
  for (const name of ['getBalanceForPay', 'getOverBudgetStatusByCostCenterIds', 'createBeforeCheck'])
    answer(name)
  answer('getTravelTypeByApply').mockImplementation(async ({ id }) => ({
    code: 0,
    data: { data: { rows: [{ id, travelTypeCode: id === 3 ? '008' : '001' }] } },
  }))
  const form = formOf({
    application: trip,
    route: { kind: 'hotel' },
    rank: { id: 1, isApplyRelation: 1 },
    overReason: '会议指定',
    travelApplyUsers: [{ ...guest('1'), idNumber: '1' }],
  })
  // The order within the array matters: the steps run to their end first, and only then is the
  // payer read from the form they have changed.
  expect([await firstObjection(form, bookingSteps()), payerOf(form)]).toEqual([undefined, 'guest'])
})

it('two who share a room pay for one, and the platform says who sleeps there', () => {
  // Applications know their people by what they may spend on flights.
  const mate = (userId: string) => ({ userId, chaibiaoDiscount: '经济舱', costPercentage: 50 })
  // Only a checked room counts. The first of the two below is unchecked, so guests 3 and 4 are
  // left out and the second gets number 0.
  const room = (p1: string, p2: string, checked: boolean) => ({
    key: p1,
    p1: mate(p1),
    p2: mate(p2),
    totalStandard: 0,
    checked,
  })
  // The same field holds 400 here and a flight class in the rooms. The booking must take the
  // standard from this list, and the share of the cost from the room.
  const filterParams = {
    ...entry().filterParams,
    personList: ['1', '2', '3', '4'].map((id) => ({ ...guest(id), chaibiaoDiscount: 400 })),
    isOpenCohabitation: true,
    cohabitationInfo: [room('3', '4', false), room('1', '2', true)],
  }
  const shared = formOf({}, { filterParams })
  expect(priceOfAll(shared)).toBe(1220.5)
  expect(toBooking(shared)).toMatchObject({
    hotelOrderData: { isChummage: 1, checkiners: [] },
    orderCreate: {
      passengerList: [
        { userId: '1', userCnName: '人1', roomNo: '0', chaibiaoDiscount: 400, costPercentage: 50 },
        { userId: '2', roomNo: '0' },
      ],
    },
  })
  // With sharing switched off the rooms are ignored: four guests take a room each, 4 × 1220.5 =
  // 4882.
  const apart = formOf({}, { filterParams: { ...filterParams, isOpenCohabitation: false } })
  expect(priceOfAll(apart)).toBe(4882)
})

// Alone, 610.25 is within 700, above 500, and free of any limit at 0. Sharing, the first two have
// 700 + 500 = 1200 together, which covers the room; the third is in no room and so not among the
// passengers.
it.each([
  ['each alone', false, [false, true, false]],
  ['two in a room, where their standards add up', true, [false, false]],
])('who has to be agreed to above a standard: %s', (_, isOpenCohabitation, expected) => {
  // At 610.25 a night. 0 sets no limit.
  const personList = [700, 500, 0].map((chaibiaoDiscount, at) => ({
    ...guest(String(at)),
    chaibiaoDiscount,
  }))
  const [p1, p2] = [{ userId: '0' }, { userId: '1' }]
  const cohabitationInfo = [{ key: '0', p1, p2, totalStandard: 1200, checked: true }]
  const filterParams = { ...entry().filterParams, personList, isOpenCohabitation, cohabitationInfo }
  const { passengerList } = toBooking(formOf({}, { filterParams })).orderCreate
  expect(passengerList!.map(({ isOver }) => isOver)).toEqual(expected)
})

// The standard is 500 a night. A room at 450 counts unless `hadRoom` is 0; one at 520 never does.
it.each([
  ['that can be had', { products: [product(450)] }, true],
  ['that is full', { products: [product(450)], hadRoom: 0 }, false],
  ['above it, too', { products: [product(520)] }, false],
])('people are asked about another room within the standard: one %s', (_, room, expected) => {
  expect(hasCheaperRoom(formOf({}, { hotelDetail: { rooms: [room] } }))).toBe(expected)
})

// It takes both: an edition with a type of its own for family visits, and an application whose
// type is such a visit.
it.each([
  [true, '探亲（配偶）', true],
  [true, '项目实施', false],
  [false, '探亲（配偶）', false],
])('where families have a type of trip (%s), %s is refused: %s', async (hasType, travelType, expected) => {
  sysConfigTravel.hasFamilyTripType = hasType
  expect(!!(await isForFamilyVisit(formOf({ application: { id: '9', travelType } })))).toBe(expected)
})

// The placeholder in the message must have become a phone number, hence the digit in the pattern.
// Where the message is null, a general text stands in.
it.each([
  ['满房，请致电@customerServiceMobile', /^满房，请致电\d/],
  [null, /^请求服务出现异常$/],
])('who may not book reads why, also where the platform says %j', async (message, read) => {
  vi.spyOn(httpService, 'createBeforeCheck').mockResolvedValue({ code: 500, data: null, message } as never)
  vi.spyOn(httpService, 'hotelOrderCheck').mockResolvedValue({ code: 200, data: null, message: '' } as never)
  expect(await isRefusedBeforehand(formOf())).toMatchObject({ text: expect.stringMatching(read) })
})
