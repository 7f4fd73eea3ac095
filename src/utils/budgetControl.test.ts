/*
 * Holds `BudgetControl` against a faked finance system and platform record, and compares its
 * answers with the calls sent and the texts shown. A check only asks; an occupation is written to
 * the finance system first and recorded afterwards, and a release goes in the same order. What a
 * form holds is kept in its instance and under `heldBudget` in storage, where a new instance finds
 * what an earlier one left behind.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'

const server = vi.hoisted(() => ({
  checkYsppzxForThrid: vi.fn(),
  writeYszxsForThrid: vi.fn(),
  delYszxByBillidForThird: vi.fn(),
  existsBudgetControl: vi.fn(),
  saveOneBudgetControl: vi.fn(),
  deleteOneBudgetControl: vi.fn(),
}))
// The other calls come from `allCalls`; `server` is spread last so that its fakes win.
vi.mock('@/api', async () => ({ default: { ...(await import('@/api/all-calls')).allCalls, ...server } }))

import { dialogState } from '@/platform/dialogs'
import { readStorage, writeStorage } from '@/platform/storage'
import { storeLoginContext } from '@/session'
import { BudgetControl } from './budgetControl'

/**
 * Without a `travelApplyNum` it goes by the shared number '100100'. `state` 1 lets `deleteBudget`
 * act, and `cid` matches the company logged in before each test.
 */
const bill = { flgid: 'line', fszNum: '500', cid: 'c', fail: 'scheme', state: 1 }
const replies = (data: unknown) => ({ code: 0, data })
const logInFor = (loginOrgId: string) => storeLoginContext({ LoginContext: { userId: '7', loginOrgId } })
const told = () => dialogState.modals.map(({ options }) => options.content).join()

beforeEach(() => {
  logInFor('c')
  dialogState.modals = []
  vi.resetAllMocks()
  // The reset has dropped earlier answers, so the usual ones, a yes from both systems, are set
  // after it.
  server.writeYszxsForThrid.mockResolvedValue(replies({ state: '1' }))
  server.delYszxByBillidForThird.mockResolvedValue(replies({ state: '1' }))
  server.saveOneBudgetControl.mockResolvedValue(replies({ code: '1' }))
  server.deleteOneBudgetControl.mockResolvedValue(replies({ code: '1' }))
})

describe('a check', () => {
  // The line is looked at first, then the amount. '0' counts as none, while -1 gets past that test
  // and fails the one for its sign.
  it.each([
    ['without a line', { flgid: '' }, '请选择预算科目'],
    ['without an amount', { fszNum: '0' }, '预算预估值未填'],
    ['of a negative amount', { fszNum: -1 }, '预算预估值不能为0或负数'],
  ])('%s asks nobody', async (_, change, text) => {
    expect(await new BudgetControl().checkBudget(true, { ...bill, ...change })).toBe(false)
    expect(told()).toBe(text)
    expect(server.checkYsppzxForThrid).not.toHaveBeenCalled()
  })

  // After the reply come what `checkBudget` returns, what `isConnRun()` says and the text shown. 1
  // and 2 are a clear yes; 9 passes without being one; 3 and 4 refuse. '{broken' gets as far as
  // `JSON.parse`, which throws, and ends like a lost call.
  it.each([
    [{ state: '1', msg: '{"CHECKRESULT":"1"}' }, true, true, ''],
    [{ state: 1, msg: '{"CHECKRESULT":2}' }, true, true, ''],
    [{ state: '1', msg: '{"CHECKRESULT":"9"}' }, true, false, ''],
    [{ state: '1', msg: '{"CHECKRESULT":"3"}' }, false, false, '费用预估金额超出预算，请调整费用预估金额'],
    [{ state: '1', msg: '{"CHECKRESULT":"4"}' }, false, false, '控制方案不可用 ,本次调整用预算检查无效'],
    [{ state: '0', msg: '科目已关闭' }, false, false, '科目已关闭'],
    [{ state: '1', msg: '{broken' }, false, false, '调用接口失败，请检查配置。'],
    [undefined, false, false, '调用接口失败，请检查配置。'],
  ])('answered with %j', async (reply, passes, isClear, text) => {
    if (reply) server.checkYsppzxForThrid.mockResolvedValue(replies(reply))
    else server.checkYsppzxForThrid.mockRejectedValue(new Error('offline'))
    const control = new BudgetControl()
    const whenPassed = vi.fn()
    expect(await control.checkBudget(true, bill, whenPassed)).toBe(passes)
    expect([control.isConnRun(), whenPassed.mock.calls.length, told()]).toEqual([
      isClear,
      Number(passes),
      text,
    ])
  })
})

describe('an occupation', () => {
  const exists = (code: string) => server.existsBudgetControl.mockResolvedValue(replies({ code }))

  it('is written once, and recorded', async () => {
    exists('0')
    expect(await new BudgetControl().writeBudget(true, bill)).toBe(true)
    expect(server.saveOneBudgetControl.mock.lastCall?.[0]).toMatchObject({ applyid: '100100', flgid: 'line' })
    // With a record in place `writeBudget` stops before the finance system, and its false comes
    // without a dialog.
    exists('1')
    expect(await new BudgetControl().writeBudget(true, bill)).toBe(false)
    expect(server.writeYszxsForThrid).toHaveBeenCalledTimes(1)
    expect(told()).toBe('')
  })

  it('whose record fails is recorded at the second try, or reported', async () => {
    exists('0')
    server.saveOneBudgetControl.mockRejectedValueOnce(new Error('offline'))
    expect(await new BudgetControl().writeBudget(true, bill)).toBe(true)
    expect(server.saveOneBudgetControl).toHaveBeenCalledTimes(2)
    expect(readStorage('jsError')).toBeUndefined()

    // Now both tries fail. The budget is occupied all the same, so the answer stays true and the
    // failure is stored with the application's number.
    server.saveOneBudgetControl.mockResolvedValue(replies({ code: '0' }))
    expect(await new BudgetControl().writeBudget(true, { ...bill, travelApplyNum: 'SQ7' })).toBe(true)
    expect(JSON.stringify(readStorage('jsError'))).toContain('SQ7')
  })

  // The last two columns count writes and releases: 500 again is the same budget, while 700 first
  // gives back the 500 and then writes anew.
  it.each([
    ['the same again', bill, 1, 0],
    ['another amount', { ...bill, fszNum: '700' }, 2, 1],
  ])('belongs to a form, which sends %s', async (_, next, written, givenBack) => {
    exists('0')
    const control = new BudgetControl()
    expect(await control.occupy(true, bill)).toBe(true)
    expect(await control.occupy(true, next)).toBe(true)
    expect(
      [server.writeYszxsForThrid, server.delYszxByBillidForThird].map((call) => call.mock.calls.length),
    ).toEqual([written, givenBack])
  })

  it('of which nobody has heard is given back before the next', async () => {
    exists('0')
    const control = new BudgetControl()
    // Lost, so the form holds the bill without being sure. The busy answer then stops the second
    // try before it writes; state '0' may mean that nothing was there, which is enough to go on.
    // That makes two writes, the lost one and the last.
    server.writeYszxsForThrid.mockRejectedValueOnce(undefined)
    expect(await control.occupy(true, bill)).toBe(false)
    server.delYszxByBillidForThird.mockResolvedValue(replies({ code: 503 }))
    expect(await control.occupy(true, bill)).toBe(false)
    server.delYszxByBillidForThird.mockResolvedValue(replies({ state: '0' }))
    expect(await control.occupy(true, bill)).toBe(true)
    expect(server.writeYszxsForThrid).toHaveBeenCalledTimes(2)
  })

  it.each([
    ['whose form was closed over a broken line is given back by the next form', false, 1],
    ['whose application has arrived stays', true, 0],
  ])('%s', async (_, hasArrived, givenBack) => {
    exists('0')
    const control = new BudgetControl()
    await control.occupy(true, bill)
    if (hasArrived) control.settle()
    await new BudgetControl().giveBackForgotten()
    // The first call has forgotten what it gave back, so this one finds nothing.
    await new BudgetControl().giveBackForgotten()
    expect(server.delYszxByBillidForThird).toHaveBeenCalledTimes(givenBack)
  })

  it('of one company waits while its owner works for another', async () => {
    exists('0')
    await new BudgetControl().occupy(true, bill)
    logInFor('other')
    await new BudgetControl().giveBackForgotten()
    // The bill belongs to 'c', so it is skipped but stays in storage.
    expect(server.delYszxByBillidForThird).not.toHaveBeenCalled()
    logInFor('c')
    await new BudgetControl().giveBackForgotten()
    expect(server.delYszxByBillidForThird).toHaveBeenCalledTimes(1)
  })

  it('is not forgotten for that of another form', async () => {
    exists('0')
    // A single record instead of a list; `heldBills` takes both. The numbers have to differ, since
    // `heldBut` drops an entry with the number of the new one.
    writeStorage('heldBudget', { ...bill, travelApplyNum: 'SQ6' })
    for (const travelApplyNum of ['SQ7', 'SQ8'])
      await new BudgetControl().occupy(true, { ...bill, travelApplyNum })
    await new BudgetControl().giveBackForgotten()
    const givenBack = server.delYszxByBillidForThird.mock.calls.map(([{ travelApplyNum }]) => travelApplyNum)
    expect(givenBack).toEqual(['SQ6', 'SQ7', 'SQ8'])
  })

  it('is released once, though the answer is lost', async () => {
    exists('1')
    // The first release may have worked, so after a lost answer a refusal of the second counts as
    // done.
    server.delYszxByBillidForThird.mockRejectedValueOnce(undefined).mockResolvedValue(replies({ state: '0' }))
    expect(await new BudgetControl().deleteBudget(true, bill)).toBe(true)
    expect(told()).toBe('')
  })

  it('is released together with its record', async () => {
    exists('1')
    expect(await new BudgetControl().deleteBudget(true, bill)).toBe(true)
    expect(server.deleteOneBudgetControl).toHaveBeenCalledWith({
      applyid: '100100',
      cid: 'c',
      fail: 'scheme',
    })
  })

  // A busy reply makes `release` throw at both tries, hence a text other than that of a refusal.
  // In the last row the finance system isn't asked: without a record there is nothing to release.
  it.each([
    ['when the finance system refuses', '1', { state: '0' }, false, '作废预算失败'],
    ['when it is busy', '1', { code: 503, message: 'busy' }, false, '调用接口失败，请检查配置。'],
    ['when there is none', '0', { state: '0' }, true, ''],
  ])('%s', async (_, code, reply, expected, text) => {
    exists(code)
    server.delYszxByBillidForThird.mockResolvedValue(replies(reply))
    expect(await new BudgetControl().deleteBudget(true, bill)).toBe(expected)
    expect(told()).toBe(text)
  })

  it('is not taken for released when the platform can’t be asked', async () => {
    // `findBudgetInfo` would turn this failure into a no; `deleteBudget` asks `hasRecord` itself,
    // so an unknown record isn't taken for a missing one.
    server.existsBudgetControl.mockRejectedValue(new Error('offline'))
    expect(await new BudgetControl().deleteBudget(true, bill)).toBe(false)
    expect(told()).toBe('调用接口失败，请检查配置。')
  })
})

it('does nothing for an application without budget control, or before it is effective', async () => {
  const control = new BudgetControl()
  expect(await control.checkBudget(false, {})).toBe(true)
  expect(await control.writeBudget(false, {})).toBe(true)
  expect(await control.findBudgetInfo(false, bill)).toBe(false)
  // Only state 1 has a budget to release; another returns true before the record is looked up.
  expect(await control.deleteBudget(true, { ...bill, state: 2 })).toBe(true)
  expect(server.existsBudgetControl).not.toHaveBeenCalled()
})
