/*
 * Calls the service with the request module replaced, and checks both directions: what each call
 * sends, and what it makes of the platform's answer. The replacement notes every request in `sent`
 * and answers with whatever `reply` holds at that moment. A test therefore sets `reply` before it
 * calls, and both are reset before each test. Two tables cover the plain cases; the tests after
 * them deal with failures, with settings that change a call, and with values that are restored or
 * decrypted.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { globalData } from '@/global-data'
import { dialogState } from '@/platform/dialogs'
import { writeStorage } from '@/platform/storage'
import { SmCrypto } from '@/request'
import httpService from '@/api'

/**
 * One entry for each request, in order: method, path and, for POST alone, the body. Index 2 is
 * thus the body text.
 */
const sent: unknown[][] = []
let reply: unknown

// Vitest moves this call above the imports, so the factory runs before `sent` and `reply` have
// values. It may mention them only inside functions that run later.
vi.mock('@/request', () => ({
  // The comma notes the request first and then gives the reply, so a request is on record even
  // when its answer makes the call fail.
  doPost: async (path: string, body?: string) => (sent.push(['POST', path, body]), reply),
  doGet: async (path: string) => (sent.push(['GET', path]), reply),
  getTravelServiceUrl: () => '/travel',
  SmCrypto: { sm2Decrypt: vi.fn<(text: string) => Promise<string>>() },
}))

beforeEach(() => {
  // Emptied in place, because the replaced functions keep pushing to this same array.
  sent.length = 0
  // An empty text is the answer wherever a test sets no other.
  reply = ''
})

/**
 * An envelope without any members: each one that is missing is read as null, not left undefined.
 */
const nothing = { code: null, data: null, message: null }
/**
 * The form of a success: code 0 and an empty message, even where the platform sent its answer
 * bare. Rows that expect another code or a null message show calls that keep the envelope's own
 * members.
 */
const done = (data: unknown) => ({ code: 0, data, message: '' })

// Each row has a name, a call, the platform's answer and the expected result. Requests are often
// cast from an empty object, since only the answer counts here. Blanks show the rule best: of `{
// name: null, limitTimes: null }` only `limitTimes` is left, because null has a meaning there. The
// number 12345678901234567 stays a text, as it lies above 9007199254740991, the largest integer
// that a number holds exactly.
test.each<[name: string, call: () => Promise<unknown>, answer: unknown, result: unknown]>([
  [
    'null is no value, but where it means 0 or tells that there is no record',
    () => httpService.getTravelApply({ id: 1 }),
    { id: null, reason: null, rules: [{ name: null, limitTimes: null }], users: null },
    done({ id: null, rules: [{ limitTimes: null }] }),
  ],
  [
    'nor is an empty text, but where it says that the company pays',
    () => httpService.queryFlightOrderDetails({ id: 1 }),
    { id: 7, reason: '', corpPersonType: '' },
    done({ id: 7, corpPersonType: '' }),
  ],
  ['the whole answer', () => httpService.getTravelApply({ id: 1 }), { id: 7 }, done({ id: 7 })],
  ['text is parsed', () => httpService.getTravelApply({ id: 1 }), '{"id":7}', done({ id: 7 })],
  ['an empty text has the value of its row', () => httpService.getRecentWbsList({ userId: 1 }), '', done([])],
  ['nothing is null', () => httpService.getTravelApply({ id: 1 }), undefined, done(null)],
  [
    'an envelope loses what does not belong',
    () => httpService.qarnComplete(),
    { code: '200', data: 1, message: 'ok', more: 1 },
    { code: '200', data: 1, message: 'ok' },
  ],
  ['an empty envelope', () => httpService.qarnComplete(), '', nothing],
  [
    'result and msg',
    () => httpService.getNoPushApplyPage({} as never),
    { code: 200, result: { total: 0 } },
    { code: 200, data: { total: 0 }, message: null },
  ],
  [
    'a list that travels as its text',
    () => httpService.getNoPushApplyPage({} as never),
    { code: 200, result: '{"total":1,"rows":[{"applyId":"1","userId":""}]}' },
    { code: 200, data: { total: 1, rows: [{ applyId: '1' }] }, message: null },
  ],
  [
    'the answer itself',
    () => httpService.cancelTrip({ id: 1, userId: 1 }),
    '{"code":"200"}',
    { code: '200' },
  ],
  [
    'legs of a journey abroad get what only the journey says',
    () => httpService.flightlistByIntair({} as never),
    [
      { flightNum: 'QK1', fromCityName: '北京', flightInfos: [{ toCityName: '东京' }] },
      { flightNum: 'QK2', landingPortName: '成田', flightInfos: [{ airline: 'QK' }, { airline: 'LM' }] },
    ],
    done([
      {
        flightNum: 'QK1',
        fromCityName: '北京',
        flightInfos: [{ flightNum: 'QK1', fromCityName: '北京', toCityName: '东京' }],
        cabinInfos: [],
      },
      {
        flightNum: 'QK2',
        landingPortName: '成田',
        flightInfos: [{ airline: 'QK' }, { airline: 'LM', landingPortName: '成田' }],
        cabinInfos: [],
      },
    ]),
  ],
  ['never parsed', () => httpService.aprvBill(), 'no', done('no')],
  [
    'the first of a list',
    () => httpService.getManagementParamValue({ paramName: 'A' }),
    [{ id: 1 }],
    done({ id: 1 }),
  ],
  [
    'the same as its text',
    () => httpService.getManagementParamValue({ paramName: 'A' }),
    ['{"id":1}'],
    done({ id: 1 }),
  ],
  [
    'a number too long for one',
    () => httpService.findControlId({}),
    '12345678901234567',
    done('12345678901234567'),
  ],
  [
    'a list with a message',
    () => httpService.getWaitApproverList({ cid: 1, aprvUser: 2 }),
    [1],
    {
      ...done([1]),
      message: null,
    },
  ],
  [
    'a list that is empty, in one form',
    () => httpService.queryAllTodoTasks({ cid: 1, aprvUser: 2 }),
    { code: '200', data: null },
    done([]),
  ],
  ['in another', () => httpService.getWaitApproverList({ cid: 1, aprvUser: 2 }), null, done([])],
  [
    'a refusal is no empty list',
    () => httpService.queryAllTodoTasks({ cid: 1, aprvUser: 2 }),
    { code: 500 },
    { ...nothing, code: 500 },
  ],
  [
    'none, by a code of its own and in words',
    () => httpService.getTravelApplyListForHomePage({} as never),
    { code: 201, message: '没有数据' },
    done([]),
  ],
  [
    'nobody whom the platform knows',
    () => httpService.getInfoByUserIdAndCid({} as never),
    { code: 201, message: '没有数据' },
    done(null),
  ],
  [
    'the end of a trip that nobody has confirmed, as a record without values',
    () => httpService.getConfirmedDetail({ id: 1 }),
    { code: 200, result: { applyInfo: { id: 1 }, applyConfirm: { id: null, startTime: null } }, msg: '' },
    { code: 200, data: { applyInfo: { id: 1 } }, message: '' },
  ],
  [
    'a railway account beside a code and a message',
    () => httpService.getTrainUserByUserId({ userId: 1 }),
    { code: 200, message: '', account: 'lilan', pwd: 'secret' },
    done({ trainuser: 'lilan', trainpassword: 'secret' }),
  ],
  [
    'none, with an empty page',
    () => httpService.getHbOrderList({} as never),
    { code: '204', data: { total: 0, rows: [] }, message: '没有数据' },
    done({ total: 0, rows: [] }),
  ],
  [
    'a record in an envelope',
    () => httpService.getHotelDetail({} as never),
    { code: 200, result: { hotelId: 7 }, msg: 'ok' },
    { code: 200, data: { hotelId: 7 }, message: 'ok' },
  ],
  [
    'the same without one, though it has a code',
    () => httpService.getHotelDetail({} as never),
    { code: 'BJS', hotelId: 7 },
    done({ code: 'BJS', hotelId: 7 }),
  ],
  ['a text without an envelope', () => httpService.getParamsEncode('1,2'), 'a+b=', done('a+b=')],
  [
    'a text in one',
    () => httpService.getParamsEncode('1,2'),
    { data: 'a+b=' },
    { ...done('a+b='), message: null },
  ],
  [
    'a yes that is a number',
    () => httpService.getUserForbiddenCondition({ cid: 1, userId: 2 }),
    1,
    done(true),
  ],
  ['a no that is a text', () => httpService.getAnnouncementIfNew({} as never), '0', done(false)],
  [
    'a page within an envelope',
    () => httpService.getConfirmOrderByLimitDay({} as never),
    { code: 0, data: { total: 2 } },
    done({ total: 2 }),
  ],
  [
    'a seat by the other names, without the smaller amounts',
    () => httpService.flightlist({} as never),
    [{ cabinInfo: [{ cabinName: '经济舱', finallyPrice: 800 }] }],
    done([
      expect.objectContaining({
        cabinInfos: [
          {
            cabinName: '经济舱',
            cabinGrade: '经济舱',
            finallyPrice: 800,
            originalPrice: 800,
            initTicketPrice: 800,
            serviceFee: 0,
          },
        ],
      }),
    ]),
  ],
  [
    'papers of which not all say what they are',
    () => httpService.getIdentificationByUserId({} as never),
    { identificationInfo: [{ idType: 3 }, { idType: 6 }, { idType: 3, idTypeName: '因公护照' }] },
    done({
      identificationInfo: [
        { idType: 3, idTypeName: '护照' },
        { idType: 6, idTypeName: '' },
        { idType: 3, idTypeName: '因公护照' },
      ],
    }),
  ],
  [
    'a verdict without its record',
    () => httpService.submitTrainOrder({} as never),
    { code: 0, data: {}, message: '' },
    done(null),
  ],
  ['an empty answer that says nothing', () => httpService.queryProductList({} as never), '', done(null)],
  [
    'a hotel order that was lost',
    () => httpService.submitOrderBatch({} as never),
    '',
    { code: -1, data: -1, message: '' },
  ],
  [
    'a time that bears one of two names',
    () => httpService.getApproverLogList({ billId: 1 }),
    [{ postDatetime: '2026-12-01' }, { aprvDate: '2026-12-02' }],
    done([{ postDatetime: '2026-12-01', aprvDate: '2026-12-01' }, { aprvDate: '2026-12-02' }]),
  ],
  ['a sentence in place of JSON', () => httpService.changeCancelBill(), 'too late', done('too late')],
])('%s', async (_, call, answer, result) => {
  // Must come before the call, as the reply is read at the time of the request.
  reply = answer
  // This comparison takes a member that is undefined for one that is absent, but tells null from
  // both. A blank that should have been dropped therefore fails here.
  expect(await call()).toEqual(result)
})

// The two failures arise at different places: the text breaks the parser, while null has no
// members from which an envelope could be read. The caller sees the same rejection for both, and
// only the toast differs.
test('what is no JSON, and an envelope that is null, end like a failed request', async () => {
  reply = 'abc'
  await expect(httpService.getTravelApply({ id: 1 })).rejects.toEqual({ status: 0 })
  // Checked before the second failure, which does show a toast. The dialog state is not reset
  // between tests.
  expect(dialogState.toast).toBeUndefined()
  reply = null
  await expect(httpService.qarnComplete()).rejects.toEqual({ status: 0 })
  expect(dialogState.toast?.title).toBe('网络出了问题，请稍后再试')
})

// The expected request leaves out the method, which is added below. Bodies are compared as text,
// so the order of members counts too. The long id is 2 to the power of 53 plus 1: turned into a
// number on its way, it would end in 2 instead of 3.
test.each<[name: string, call: () => unknown, request: unknown[]]>([
  [
    'a record',
    () => httpService.getTravelApply({ id: 1 }),
    ['/travel/travelApply/getTravelApply', '{"id":1}'],
  ],
  [
    'no argument',
    () => httpService.getTravelReimburseTypeList(),
    ['/travel/travelApply/getTravelReimburseTypeList', undefined],
  ],
  [
    'a long id as it is',
    () => httpService.deletePicture('9007199254740993'),
    ['/travel/base/deletePicture', '9007199254740993'],
  ],
  [
    'one question for each parameter',
    () => httpService.getBatchParamSetting({ cid: 3, paramNameList: ['A', 'B'] }),
    [
      '/travel/travelmanagement/getBatchParamSetting',
      '[{"cid":3,"paramName":"A"},{"cid":3,"paramName":"B"}]',
    ],
  ],
  [
    'values in the address, safely',
    () => httpService.reloginSessionForNew({ compId: '1', compName: 'A&B/C', orgType: '0' }),
    [
      '/member/nkvx/mapp/rtq/nkvx/login/reloginSessionForNew?loginUnitCode=1&loginUnitName=A%26B%2FC&orgType=0',
      '',
    ],
  ],
  [
    'one supplier apart',
    () => httpService.cabin({ source: '5-diz' }),
    ['/travel/flight/gcabin', '{"source":"5-diz"}'],
  ],
])('sends %s', async (_, call, request) => {
  // The reply is still the empty text from the reset, so each call listed above must also get
  // through an empty answer without failing.
  await call()
  // The whole record is compared, which also proves that the call made no second request.
  expect(sent).toEqual([['POST', ...request]])
})

// Runs twice, once with the page as an object and once as its JSON text, because platforms send it
// either way and both must keep the blanks.
test.each([(page: object) => page, JSON.stringify])(
  'orders are handed over as the platform has listed them, with what they lack',
  async (form) => {
    // Has a blank of each kind, null and empty text, and one inside a nested record, which has to
    // be restored on its own.
    const order = { id: 7, hotelName: null, costType: '', more: { note: null } }
    // A copy is sent, because cleaning writes into the objects it is given: `more` would be
    // emptied in `order` too, and the last comparison would prove nothing.
    const page = { rows: [{ applyId: 1, applyUserList: [{ orderList: [structuredClone(order)] }] }] }
    reply = { code: 200, result: form(page) }
    const { data } = await httpService.getNoPushApplyPage({} as never)
    // This very object has to be handed back. The blanks are remembered by object identity, so a
    // copy of it would go out without them.
    const [listed] = data!.rows![0]!.applyUserList![0]!.orderList!
    // The nested record loses its blank but stays as an empty object, since only null and empty
    // texts count as blanks.
    expect(listed).toEqual({ id: 7, more: {} })
    await httpService.callPushOrder({ expenseAccountDVDetail: [listed] } as never)
    // The second request is the one that hands the order over. It must hold all blanks again, at
    // both levels.
    expect(JSON.parse(sent[1]![2] as string)).toEqual({ expenseAccountDVDetail: [order] })
  },
)

// An entry of two members means that no body was passed. The slash in the user id has to be
// encoded, or it would split the path into one more part.
test('reads go out without a body', async () => {
  await httpService.logout({})
  await httpService.getUser('u/1')
  expect(sent).toEqual([
    ['GET', '/travel/base/logout'],
    ['GET', '/travel/base/getUser/u%2F1'],
  ])
})

test('with the workflow engine, bills are closed there', async () => {
  // This global setting alone switches the call to the engine, so it is taken back at the end of
  // the test; tests that follow would otherwise run with it.
  globalData.qarnMicroName = '/jt/qarn/engine'
  // The envelope's `data` is itself JSON text and has to be unpacked. On success the code '200'
  // becomes 0 and the message 'x' is dropped.
  reply = { code: '200', data: '{"message":"closed"}', message: 'x' }
  expect(await httpService.closeNoTicketOrExpireBill({ billId: 1 })).toEqual(done({ message: 'closed' }))
  expect(sent[0]?.[1]).toBe('/travel/api/qarn/closeNoTicketOrExpireBill')
  // A refusal is not evened out like a success: its code and message reach the caller, and the
  // missing data becomes null.
  reply = { code: 500, message: 'no' }
  expect(await httpService.closeNoTicketOrExpireBill({ billId: 1 })).toEqual({
    code: 500,
    data: null,
    message: 'no',
  })
  globalData.qarnMicroName = undefined
})

test('hotel standards follow the month for users of the user centre', async () => {
  // Has to run before the context is stored, since the stored user id is what makes the second
  // call differ.
  await httpService.getNewTerm({ checkinDate: '2024-05-01' })
  writeStorage('loginTallowenContext', { LoginContext: { rtqUserId: '8' } })
  await httpService.getNewTerm({ checkinDate: '2024-05-01' })
  // The first body has no month at all. The second carries the full check-in date in it, day
  // included, not just the year and month.
  expect(sent.map(([, , body]) => JSON.parse(body as string).month)).toEqual([undefined, '2024-05-01'])
})

test('encrypted fields become readable, and a damaged one spoils no other', async () => {
  // The two outcomes are used up in the order of the calls: the first row's phone number is
  // decrypted, the second row's fails.
  vi.mocked(SmCrypto.sm2Decrypt)
    .mockResolvedValueOnce('13800002001')
    .mockRejectedValueOnce(new Error('damaged'))
  // Only values with the prefix JT0004 count as encrypted. The number 110 has none and must come
  // through unchanged.
  reply = {
    rows: [
      { mobilePhone: 'JT0004ab', idNumber: null },
      { mobilePhone: 'JT0004cd', idNumber: '110' },
    ],
  }
  const { data } = await httpService.getEmployeeListByCondtion({ cid: 1, userId: 1, pageNum: 0, pageSize: 9 })
  // The damaged number becomes an empty text instead of failing the whole list, and its neighbour
  // 110 survives. The null of the first row is dropped as a blank.
  expect(data?.rows).toEqual([{ mobilePhone: '13800002001' }, { mobilePhone: '', idNumber: '110' }])
  // The prefix is cut off before decryption: of JT0004ab only ab is passed on.
  expect(SmCrypto.sm2Decrypt).toHaveBeenCalledWith('ab')
})
