/*
 * Tests the flight order from the filled form to the sent booking: what toOrder makes of the form,
 * when approvers are chosen, what the workflow engine learns, how a booking with a lost answer is
 * found again, and how loadOrder copes with failed or late answers. formOf builds the common form,
 * and the tests vary it through its argument or directly. The API mocks without a fixed answer get
 * theirs from each test that needs them.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import httpService from '@/api'
import { globalData } from '@/global-data'
import { sendOnce } from '@/utils/sending-once'
import { unsure } from '@/utils/tell-failure'
import { engineModelOf } from './engine-model'
import { flightBooking } from './kind'
import { loadOrder } from './load'
import { newOrderForm, type FlightOrderForm } from './order-form'
import { toOrder } from './record'

/**
 * The envelope of an answer that went well; tests spread or replace it where a call has to fail.
 */
const answer = (data: unknown) => ({ code: 0, data, message: '' })
// The known calls are spread first, so that the functions below take their place. A bare vi.fn()
// gives undefined until a test sets its answer.
vi.mock('@/api', async () => ({
  default: {
    ...(await import('@/api/all-calls')).allCalls,
    checkFilghtCityBeforeSubmitOrder: vi.fn(),
    checkFilghtDateBeforeSubmitOrder: vi.fn(),
    getFlightOrderList: vi.fn(),
    queryFlightOrderDetails: async ({ id }: object & { id: string }) => answer({ id, userId: '1' }),
    getTravelApply: vi.fn(),
    getSystemParameters: vi.fn(),
    getUserByIdUser: async () => answer({ userId: '1' }),
    getInfoByUserIdAndCid: async () => answer({ userId: '1' }),
    getRankById: async () => answer({ id: '1', isApplyRelation: 1 }),
  },
}))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  // The compId comes back as orgId0 in the test of the engine's model.
  loginContext: () => ({ loginOrgId: '1001', loginOrgName: '晨岭科技', userId: '1', compId: '77' }),
}))
// The approval cases switch the source, which is global, so it is set anew before each test.
beforeEach(() => void (globalData.startFlowSource = 'travel'))

/**
 * Rank id and rank name share one text, which is enough to tell the two travellers apart.
 */
const traveller = (userId: string, rankName: string) => ({
  userId,
  userCnName: `人${userId}`,
  rankId: rankName,
  rankName,
})

/** Two travellers, each charged to a cost centre, and a third row for somebody who doesn't fly. */
function formOf(changes: Partial<FlightOrderForm> = {}): FlightOrderForm {
  const form = newOrderForm(
    {
      selectedCabin: {
        cabin: 'M',
        baseCabin: 'Y',
        cabinGrade: '经济舱',
        discount: 75,
        finallyPrice: 800.1,
        standardPrice: 1066,
        isVipCabin: 1,
        isOver: false,
        trianPrice: 0,
      },
      selectedFlightInfo: {
        flightNum: 'QK1',
        takeoffTime: '20270105233000',
        landingTime: '20270106011000',
        takeoffPort: 'PEK',
        landingPort: 'SHA',
        fromCityName: '北京',
        toCityName: '上海',
        adultAirportPrice: 50,
        adultFuelPrice: '20.2',
      },
      searchCondition: {
        from: { city: '北京' },
        to: { city: '上海' },
        date: '2027-01-05',
        isBookOther: true,
        passengers: [traveller('1', '经理'), traveller('2', '员工')],
        applyOrder: { id: '9', reason: '巡检' },
      },
    },
    false,
  )
  // A row may name several users, as '1,5' does. The user '12' contains both 1 and 2 and still
  // must not match either, so ids have to be compared whole.
  form.costShareList = [
    { costCenterId: 'a', costCenterName: '研发', percentage: 100, userId: '1,5' },
    { costCenterId: 'b', costCenterName: '财务', percentage: 100, userId: '2' },
    { costCenterId: 'c', costCenterName: '市场', percentage: 100, userId: '12' },
  ]
  return Object.assign(form, changes)
}

it('an order holds one traveller’s price, local days and times, and the rows of those who fly', () => {
  // 800.1 for the seat, 50 and the text '20.2' make 870.3, once, although two people fly. A
  // discount of 75 is written as 7.50, and the landing at 01:10 falls on the day after the
  // departure.
  expect(toOrder(formOf({ isInsured: true }))).toMatchObject({
    totalAmount: 870.3,
    isBuyInsure: 1,
    flightDate: '2027-01-05',
    landingDate: '2027-01-06',
    takeoffTime: '23:30',
    landingTime: '01:10',
    discount: '7.50',
    originPrice: 800.1,
    standardPrice: 1066,
    vipFlight: 1,
    alipayType: '公司支付',
    applyId: '9',
    reason: '巡检',
    billCostCenters: [{ costCenterId: 'a' }, { costCenterId: 'b' }],
  })
  // Given travellers of its own, toOrder keeps their rows alone: b for traveller 2.
  expect(toOrder(formOf(), [traveller('2', '员工')]).billCostCenters).toMatchObject([{ costCenterId: 'b' }])
})

it('an order abroad names its tax where its pages look for it', () => {
  const form = formOf({ isInter: true })
  // The tax is a number on the cabin but a text in extInfo, where it follows the entries that are
  // already there.
  Object.assign(form.cabin, { tax: 120, extInfo: [{ key: 'route', value: 'A' }] })
  expect(toOrder(form).extInfo).toEqual([
    { key: 'route', value: 'A' },
    { key: 'tax', value: '120' },
  ])
})

/**
 * Lays the changes over a full set of settings, since Object.assign in formOf replaces the
 * settings as a whole.
 */
const settings = (changes: Partial<FlightOrderForm['settings']>) => ({
  settings: { ...formOf().settings, ...changes },
})
// From 'travel', approvers are chosen where isAuditsetTypeControl is on and the seat is above the
// standard or the city limit is 2; a limit of 3 is no cause. From 'qarn', an emergency or
// areBookingsApproved is enough without that setting.
it.each<[string, Partial<FlightOrderForm>, object, 'travel' | 'qarn', boolean]>([
  ['within the standard', settings({ isAuditsetTypeControl: true }), {}, 'travel', false],
  ['above it', settings({ isAuditsetTypeControl: true }), { passengerList: [{ isOver: 1 }] }, 'travel', true],
  ['above it, where nobody names approvers', {}, { passengerList: [{ isOver: 1 }] }, 'travel', false],
  ['to other cities', { ...settings({ isAuditsetTypeControl: true }), cityLimit: 2 }, {}, 'travel', true],
  [
    'to other cities, which is only noted',
    { ...settings({ isAuditsetTypeControl: true }), cityLimit: 3 },
    {},
    'travel',
    false,
  ],
  ['in an emergency', {}, { emergencyResaon: '抢修' }, 'qarn', true],
  ['always', settings({ areBookingsApproved: true }), {}, 'qarn', true],
  ['always, which only the engine knows', settings({ areBookingsApproved: true }), {}, 'travel', false],
])('a booking %s: whether approvers are chosen', (_, form, order, source, expected) => {
  globalData.startFlowSource = source
  const made = formOf(form)
  // The row's fields are laid over the finished order, so needsApproval sees them whatever toOrder
  // made of the form.
  expect(flightBooking(made).needsApproval({ ...toOrder(made), ...order })).toBe(expected)
})

it('the workflow engine learns who is above the standard, and whose money it is', () => {
  const form = formOf()
  const [first, second] = form.travelApplyUsers
  // One traveller of two is above the standard, marked by the text 'true' and not by a boolean.
  const order = { ...toOrder(form), passengerList: [first!, { ...second!, isOver: 'true' }] }
  // Both travellers are listed by id, but the cost centre b and the rank are those of the second,
  // who is above the standard.
  expect(engineModelOf(order, form)).toMatchObject({
    billTypeId: '10003',
    orgId0: '77',
    orgId1: 'b',
    rankName1: '员工',
    userRankName1: '员工',
    userOrgId1: 'b',
    userId1: '1',
    userId2: '2',
    isCostShare: 0,
  })
  // The first traveller's cost centre must not turn up as a further one.
  expect(engineModelOf(order, form)).not.toHaveProperty('orgId2')
})

/** As the check for collisions lists orders: without their number. */
const row = { typeId: 0, dCityName: '北京', aCityName: '上海', startDate: '2027-01-05 00:00:00' }
/**
 * The time of departure lies inside a JSON text, as the orders carry it.
 */
const at = (takeoffTime: string) => ({ orderData: JSON.stringify({ takeoffTime }) })
/**
 * Order 7 names no time and order 8 names 23:30, the departure of the form's flight.
 */
const both = [
  { ...row, id: 7 },
  { ...row, id: 8, ...at('23:30') },
]
const nowhere = { returnCode: '0000' }
// The columns are the title, the answer of the date check, the outcome, the answer of the city
// check and the rows of the order list. The last two may be left out: then no city collides and
// the list is empty.
it.each<[string, unknown, string, there?: unknown, listed?: object[]]>([
  ['stands where only the list of orders knows it yet', { code: '0000' }, 'stands', nowhere, both.slice(1)],
  ['stands where each traveller has an order', { code: '0001', data: both }, 'stands'],
  ['stands where one order is for both', { code: '0001', data: both.slice(1) }, 'stands'],
  [
    'is missing where they fly at another time',
    { code: '0001', data: [{ ...both[1], ...at('07:10') }] },
    'is missing',
  ],
  ['is missing where nothing collides', { code: '0000' }, 'is missing'],
  ['can’t be told from a refusal', { code: 500, message: '服务繁忙' }, 'is unknown'],
  ['can’t be told from a code that isn’t its own', { code: 1, message: '服务繁忙' }, 'is unknown'],
  [
    'stands where it collides by its place only',
    { code: '0000' },
    'stands',
    { returnCode: '0001', data: both },
  ],
  [
    'is missing where another one can’t be had',
    { code: '0000' },
    'is missing',
    { returnCode: '5001', message: '已订三张' },
  ],
])('a booking whose answer was lost %s', async (_, then, expected, there = nowhere, rows = []) => {
  vi.mocked(httpService.getFlightOrderList).mockResolvedValue(answer({ rows, total: rows.length }) as never)
  vi.mocked(httpService.checkFilghtCityBeforeSubmitOrder).mockResolvedValue(answer(there) as never)
  vi.mocked(httpService.checkFilghtDateBeforeSubmitOrder).mockResolvedValue(answer(then) as never)
  // Order 6 was there before the booking. Orders 7 and 8 are not among the known ones and so may
  // be the booking itself.
  const form = formOf({ knownOrders: [6] })
  const order = toOrder(form)
  vi.useFakeTimers()
  // Rejecting with undefined is how a lost answer looks, unlike a refusal with its reason. The
  // handlers are attached before the timers run, so that no rejection goes unhandled meanwhile.
  const found = sendOnce(() => Promise.reject(undefined), flightBooking(form).arrival(order)).then(
    () => 'stands',
    (failure) => (failure === unsure ? 'is unknown' : 'is missing'),
  )
  // Runs through the waits of the search at once instead of in real time.
  await vi.runAllTimersAsync()
  // Comes before the expectation, so that a failed one doesn't leave the fake clock to the next
  // tests.
  vi.useRealTimers()
  expect(await found).toBe(expected)
})

it('whether costs are shared is the application’s affair, in whichever order the answers come', async () => {
  const application = { id: '9', isCostShare: 0, travelApplyDetail: [{ costCenterId: 'a', userId: '1' }] }
  // The first question for the application fails, and since the load below isn't caught, it has to
  // be asked again within loadOrder.
  vi.mocked(httpService.getTravelApply)
    .mockRejectedValueOnce(undefined)
    .mockResolvedValue(answer(application) as never)
  // The company's setting says that costs are shared, the application says 0. The delay of 5 ms
  // lets the answers arrive in another order, and the application has to win regardless.
  vi.mocked(httpService.getSystemParameters).mockImplementation(async () => {
    await new Promise((resolve) => setTimeout(resolve, 5))
    return answer([{ paramName: 'IS_COST_SHARE_CONTROL', paramValue: 'true' }]) as never
  })
  const form = formOf()
  await loadOrder(form)
  expect([form.isShareCost, toOrder(form).billCostCenters]).toMatchObject([false, [{ costCenterId: 'a' }]])
})

it('an order opens without the reasons that the company lists: people can say their own', async () => {
  vi.mocked(httpService.getTravelApply).mockResolvedValue(answer({ id: 9 }) as never)
  vi.mocked(httpService.getSystemParameters).mockResolvedValue(answer([]) as never)
  // The list fails while the rest of the load succeeds.
  vi.spyOn(httpService, 'getReasonList').mockResolvedValue({ code: 500, data: null, message: 'NO' } as never)
  const form = formOf()
  form.search.isAdvanceBook = true
  await loadOrder(form)
  // loadOrder has gone through by now; the failure shows when somebody asks for the list.
  await expect(form.reasonLists.tiqian!.known()).rejects.toBeDefined()
})

it('whoever has chosen an insurance keeps it when an earlier question for it is answered late', async () => {
  const offer = answer([{ totalAmount: 30 }]) as never
  // The promise below puts its resolver here as soon as it is made, so the test decides when the
  // first offer arrives.
  let answerLate: (given: never) => void = () => {}
  vi.spyOn(httpService, 'getInsureInfoList')
    .mockReturnValueOnce(new Promise<never>((resolve) => (answerLate = resolve)))
    .mockResolvedValue(offer)
  const settings = [{ paramName: 'ENABLE_INSURE_OPTION', paramValue: 'true' }]
  vi.mocked(httpService.getSystemParameters).mockResolvedValue(answer(settings) as never)
  // Two failures use up the question and its repetition, so the first load fails as a whole; the
  // second one gets the application.
  vi.mocked(httpService.getTravelApply)
    .mockRejectedValueOnce(undefined)
    .mockRejectedValueOnce(undefined)
    .mockResolvedValue(answer({ id: 9 }) as never)
  const form = formOf()
  await loadOrder(form).catch(() => {})
  await loadOrder(form)
  // The offer must come from the second question, as the first is still open.
  await vi.waitFor(() => expect(form.insurance).toBeDefined())
  form.isInsured = true
  answerLate(offer)
  // Lets the callbacks of the late answer run first; without this pause the check would pass
  // before they could undo the choice.
  await new Promise((resolve) => setTimeout(resolve))
  expect(form.isInsured).toBe(true)
})
