import { expect, test, vi } from 'vitest'
import { allCalls } from './all-calls'
import { read, write } from './read'
import { existing, Missing, Refused, refusal, type CallName } from './refusal'

let reply: unknown
vi.mock('@/request', async (original) => ({
  ...(await original<object>()),
  doPost: async () => reply,
  doGet: async () => reply,
}))

const done = undefined

test.each<[call: CallName, answer: unknown, reason: string | undefined]>([
  ['submitTravelBill', { code: 0, data: { id: 5 } }, done],
  ['submitTravelBill', { code: 0, data: [] }, ''],
  ['submitTravelBill', { code: 0, data: { id: 5, message: '重复' } }, '重复'],
  ['changeCancelBill', { code: 0, data: [] }, done],
  ['changeCancelBill', { code: 0, data: 'too late' }, 'too late'],
  ['cancelBill', { code: 0, data: { msg: 'late' } }, 'late'],
  ['callCancelOrder', null, done],
  ['callCancelOrder', { code: '200', data: 1, message: null }, done],
  ['callCancelOrder', { code: 500, data: null, message: null }, ''],
  ['checkIsAllowChangeOrRefund', { code: 0, data: { code: '200', data: null } }, done],
  ['checkIsAllowChangeOrRefund', { code: 0, data: {} }, ''],
  ['updateConsumeModelOrder', { code: '200', data: null, message: '操作成功' }, done],
  ['updateConsumeModelOrder', null, ''],
  ['getFlightSubmitOrder', { code: 0, data: { returnCode: '9999', message: 'full' } }, 'full'],
  ['getFlightSubmitOrder', { code: 0, data: {} }, ''],
  ['submitOrderBatch', { code: 200, data: '81' }, done],
  ['submitOrderBatch', { code: -1, data: -1, message: '' }, ''],
  ['submitOrderBatch', { code: 200, data: null, message: '' }, ''],
  ['bookCar', { code: 0, data: { code: '500', message: 'no car' } }, 'no car'],
  ['bookCar', { code: 0, data: { data: 'https://cars' } }, done],
  ['bookCar', { code: 0, data: { message: 'busy' } }, 'busy'],
  ['bookCar', { code: 0, data: {} }, ''],
  ['createApplyNew', { code: 0, data: {} }, done],
  ['createApplyNew', { code: 0, data: { code: 1, message: 'heard' } }, done],
  ['createApplyNew', { code: 0, data: { message: 'busy' } }, 'busy'],
  ['judgeEvectionCarApply', { code: 0, data: null, message: '' }, done],
  ['judgeEvectionCarApply', { code: 0, data: null, message: 'no car at night' }, 'no car at night'],
  ['judgeEvectionCarApply', { code: 0, data: null, message: null }, ''],
  ['createRecuperationOrder', { code: 200, data: null, message: null }, done],
  ['createRecuperationOrder', { code: 0, data: null, message: '' }, ''],
  ['withdrawPushedOrder', { code: 0, data: '1', message: 'ok' }, done],
  ['saveOrderJz', { code: 2, data: null, message: 'x' }, 'x'],
  ['saveOrderJz', { code: null, data: null, message: null }, ''],
  ['getSaveOrderJzVerify', { code: 200, data: { msg: '校验通过' }, message: '' }, done],
  ['getSaveOrderJzVerify', { code: 1, data: null, message: 'busy' }, 'busy'],
  ['saveCheckPrice', { code: 0, data: { message: '成功' }, message: '' }, done],
  ['modifyUserCostCenter', { code: 0, data: [] }, done],
  ['updateUserDepart', { code: '200', data: null, message: '' }, done],
  ['updateUserDepart', { code: null, data: null, message: null }, done],
  ['updateUserDepart', { code: 0, data: null, message: '部门不存在' }, '部门不存在'],
  ['updateUserDepart', { code: 1, data: null, message: '' }, ''],
  ['subjectFeedback', { code: 0, data: { msg: '[{"FLGID":"1"}]' } }, done],
  ['subjectFeedback', { code: 0, data: { msg: '科目[差旅费]没有预算' } }, '科目[差旅费]没有预算'],
  ['subjectFeedback', { code: 0, data: { msg: '[ ]' } }, done],
  ['subjectFeedback', { code: 0, data: { msg: '[差旅费]没有预算' } }, '[差旅费]没有预算'],
  ['modifyUserGender', { code: 0, data: '操作成功' }, done],
  ['modifyUserGender', { code: 0, data: '操作不成功' }, '操作不成功'],
  ['cancelBill', { code: 0, data: '该申请单已审批成功' }, '该申请单已审批成功'],
  ['editOthersUser', { code: 0, data: '该身份证号码已存在' }, '该身份证号码已存在'],
  ['editOthersUser', { code: 0, data: '修改未成功' }, '修改未成功'],
  ['editOthersUser', { code: 0, data: '保存成功' }, done],
  ['editOthersUser', { code: 0, data: 'success' }, done],
  ['editOthersUser', { code: 0, data: { code: 1, message: 'stopped' } }, 'stopped'],
  ['payOrderForTmc', { code: 0, data: { code: '200', data: '{"status":"0"}' } }, done],
  ['payOrderForTmc', { code: 0, data: { code: '200', data: '{"status":"1"}', message: 'no' } }, 'no'],
  ['payOrderForTmc', { code: 0, data: { code: '200', data: 'busy' } }, ''],
  ['callPushOrder', { code: 200, data: null, message: '单据生成中，请稍等几分钟后查看结果' }, done],
  ['callPushOrder', { code: 200, data: null, message: '账期已关闭' }, '账期已关闭'],
])('%s %j: %j', (call, answer, reason) => {
  expect(refusal(call, answer as never)).toBe(reason)
})

/** They show a picture, and answer nothing. */
const pictures = ['getGraphicValidteCode', 'builderverifcode']

const asked = Object.keys(allCalls).filter((one) => !pictures.includes(one)) as CallName[]

async function verdictOf(call: CallName, answer: object): Promise<string | undefined> {
  reply = structuredClone(answer)
  const ask = allCalls[call] as (query: object) => Promise<never>
  return refusal(call, await ask({}))
}

test.each<[answer: object, reason: string]>([
  [{ code: 500, message: 'NO' }, 'NO'],
  [{ code: '404' }, ''],
  [{ code: 500, timestamp: 1767000000000, traceId: 'a81f' }, ''],
  [{ code: 500, message: null, data: { message: 'NO' } }, 'NO'],
])('no call takes %j for success', async (answer, reason) => {
  const taken: string[] = []
  for (const call of asked) if ((await verdictOf(call, answer)) !== reason) taken.push(call)
  expect(taken).toEqual([])
})

test.each([
  [{ code: 500, message: 'NO' }],
  [{ code: 1, message: 'NO', data: null }],
  [{ code: 201, msg: '没有查询到数据', data: null }],
  [{ code: 200, message: '', data: [] }],
])('when a platform answered, and for its logs, makes no difference: %j', async (answer) => {
  const misread: string[] = []
  for (const call of asked) {
    const traced = { ...answer, timestamp: 1767000000000, traceId: 'a81f' }
    if ((await verdictOf(call, answer)) !== (await verdictOf(call, traced))) misread.push(call)
  }
  expect(misread).toEqual([])
})

test.each<[answer: unknown, reason: string | undefined]>([
  [{}, done],
  [{ id: 5, code: 'BJS', message: 'a greeting' }, done],
  [{ code: '200', message: 'well done' }, done],
  [{ message: '该申请单不可删除' }, '该申请单不可删除'],
  [{ code: '1', msg: 'NO' }, 'NO'],
])('by the usual signs, %j is %j', async (answer, reason) => {
  reply = answer
  expect(refusal('deleteTravelApplyById', await allCalls.deleteTravelApplyById({}))).toBe(reason)
})

test.each<CallName>([
  'hotelOrderCheck',
  'refundHotel',
  'idVerification',
  'refundOrder',
  'createHbOrder',
  'cancelHbOrder',
  'payHbOrder',
  'refundHbOrder',
  'updateHbOrderRealizeLimitTime',
  'convertCorpPayType',
  'startOfficialToPrivateFlow',
  'startTourismOrderToPrivateFlow',
  'startWithFlightRefund',
  'cancelInquiry',
  'submitLeaveWord',
  'saveCommentaryInformation',
  'saveInteraction',
])('%s is done by 200 alone, whatever is said beside it', async (call) => {
  expect(await verdictOf(call, { code: '200', data: { message: '成功' } })).toBe(done)
  expect(await verdictOf(call, { code: 0, data: null, message: 'NO' })).toBe('NO')
})

test('an answer is judged as that of its own call only', async () => {
  reply = {}
  const answer = await allCalls.revokeBill({})
  // @ts-expect-error: another call's answer
  expect(refusal('deleteTravelApplyById', answer)).toBe(done)
})

test('a refused question ends with the reason, and never as an empty list', async () => {
  reply = [{ id: 1 }]
  expect(await read.getOrderListByApplyId({ cid: 1, applyId: 2 })).toEqual([{ id: 1 }])
  reply = { code: 500, message: 'busy' }
  await expect(read.getOrderListByApplyId({ cid: 1, applyId: 2 })).rejects.toEqual(new Refused('busy'))
  await expect(read.getTravelApplyUserList({ cid: 1 })).rejects.toEqual(new Refused('busy'))
  // Who has no words for it hasn't looked either: nothing is missing yet.
  reply = { code: 500, timestamp: 1767000000000 }
  for (const ask of [read.getTravelApplyUserList, read.getTravelApply])
    await expect(ask({} as never)).rejects.toSatisfy((failure) => !(failure instanceof Missing))
})

test.each<[name: string, answer: unknown, ask: () => Promise<unknown>]>([
  ['words without a code', { message: 'busy' }, () => read.getTravelApplyListForHomePage({} as never)],
  ['a failure', { code: 503, message: 'busy' }, () => read.findAllByMobilePhones([])],
  [
    'another code, where the company would lose its controls',
    { code: 1, message: 'busy' },
    () => read.getSystemParameters({ cid: 1, paramNameList: ['A'] }).then((found) => found!.map(String)),
  ],
  [
    'another code, and an empty page,',
    { code: 1, data: { rows: [], total: 0 }, message: 'busy' },
    () => read.getHbOrderList({} as never),
  ],
])('%s never counts as "there is none"', async (_, answer, ask) => {
  reply = answer
  await expect(ask()).rejects.toEqual(new Refused('busy'))
})

const none = { code: 201, message: '没有查询到数据' }

test.each<[name: string, call: keyof typeof read, found: unknown]>([
  ['what ranks without a standard may spend', 'getNewHotelTerm', []],
  ['hotels', 'searchHotel', { hotels: [] }],
  ['flights to change to', 'flightChangeList', []],
  ['the days of a site where nobody has clocked in', 'travelOnsiteList', null],
  ['a travel type that was deleted', 'getTravelTypeByApply', null],
  ['partners’ activities', 'getPersonalOrderList', { rows: [], total: 0 }],
  ['announcements', 'getAnnouncementList', { rows: [] }],
  ['days for recuperation', 'findHealingRecuperation', { rows: [], total: 0 }],
  ['trips', 'getUserTripPage', { success: true }],
  ['a railway account', 'getTrainUserByUserId', null],
  ['fees of a ticket that is given back', 'checkTicketRefund', null],
  ['facts about a new cost', 'getOrderCreateAdditionalForJz', null],
  ['a cost that was deleted', 'findByIdAndCidAndTypeIdAndUserID', null],
  ['applications', 'getTravelApplyCount', 0],
  ['orders under way', 'getOrderingCountByApplyId', 0],
])('%s: however a platform says that there are none, it has answered', async (_, call, found) => {
  const ask = read[call] as (query: object) => Promise<unknown>
  for (reply of [structuredClone(none), { code: 200, data: null, message: '' }, ''])
    expect(await ask({})).toEqual(found && typeof found === 'object' ? expect.objectContaining(found) : found)
})

test.each([{ id: null }, { code: 200, data: null, message: '' }])(
  '%j is no record to go by',
  async (answer) => {
    reply = answer
    await expect(read.getTravelApply({ id: 1 }).then((found) => existing(found))).rejects.toEqual(
      new Missing(),
    )
  },
)

test.each<keyof typeof read>([
  'getSystemParam',
  'getSystemParameters',
  'getBatchParamSetting',
  'getManagementParamValue',
  // People without a rank book freely, orders without an approver need none, and who isn't barred may travel.
  'getRankById',
  'getFirstNodeInfo',
  'getUserForbiddenCondition',
])('no code switches off what a company controls by %s', async (call) => {
  reply = structuredClone(none)
  await expect((read[call] as (query: object) => Promise<unknown>)({})).rejects.toEqual(
    new Refused(none.message),
  )
})

test('what codes say of orders that collide is no refusal, but a failure is', async () => {
  reply = { code: '0001', data: [{ id: 1 }] }
  expect(await read.checkFilghtDateBeforeSubmitOrder({} as never)).toEqual(reply)
  reply = { code: 503, message: 'busy' }
  for (const ask of [
    read.checkFilghtCityBeforeSubmitOrder,
    read.checkTrainDateBeforeSubmitOrder,
    read.getOverTimeApplyByUserId,
    read.judgeEditApply,
  ])
    await expect(ask({} as never)).rejects.toEqual(new Refused('busy'))
})

test('where people go on without data, only a failure stops them', async () => {
  reply = { code: 1, message: 'busy' }
  expect(await read.findAllByMobilePhones([])).toEqual([])
})

test('a refused change ends, too, and never without a word', async () => {
  reply = { id: 7 }
  expect(await write.submitTravelBill({} as never)).toEqual({ id: 7 })
  reply = { message: '已有申请' }
  await expect(write.submitTravelBill({} as never)).rejects.toEqual(new Refused('已有申请'))
  reply = { code: 500 }
  await expect(write.revokeBill({})).rejects.toEqual(new Refused('操作失败'))
})

test('a search for hotels tells why it has failed, which is written among its results', async () => {
  reply = { code: 200, data: { hotels: [], message: '会话已过期' } }
  await expect(read.searchHotel({} as never)).rejects.toEqual(new Refused('会话已过期'))
  reply = { code: 200, data: { hotels: [], totalPage: 0 } }
  expect(await read.searchHotel({} as never)).toEqual({ hotels: [], totalPage: 0 })
})
