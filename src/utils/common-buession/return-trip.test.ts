/*
 * Checks the booking of a return trip, from an order and its application to the page opened and
 * its parameters. The helper book sets the platform's answers, runs goBookReturnTrip with a mock
 * navigator and returns what the navigator was given, or undefined if the trip was refused.
 * Refusals are then read from the dialogs, and the proposed date by calling setDate on the
 * parameters.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'

const server = vi.hoisted(() => ({
  getSystemParam: vi.fn(),
  getTravelApplyById: vi.fn(),
  // The functions written out here give every test the same empty answer, so no case has to set
  // them.
  getApplyUsersByRank: async () => ({ code: 0, data: [] }),
  getSystemParameters: vi.fn(),
  getBatchParamSetting: async () => ({ code: 0, data: [] }),
  getTravelApplyListWithParam: async () => ({ code: 0, data: { rows: [], total: 0 } }),
}))
vi.mock('@/api', () => ({ default: server }))

import { Refused } from '@/api/refusal'
import { setClock } from '@/platform/clock'
import { dialogState } from '@/platform/dialogs'
import { type BookedTrip, goBookReturnTrip } from './return-trip'

const user = { userId: 'me', loginOrgId: 'c' }
/**
 * The arrival city stands in the order alone, the departure city in both records with different
 * names, so a test can see which one is preferred.
 */
const order = (more: Partial<BookedTrip> = {}): BookedTrip => ({
  applyId: '7',
  typeId: 6,
  endDate: '2024-05-10',
  aCityName: '上海',
  aCityId: 'SHA',
  dCityName: '北京站',
  exDataMap: {
    userId: '1',
    dCityName: '北京',
    dCityId: 'BJS',
    passengerName: '甲',
    replaceRankId: 'r',
    isInternational: 0,
  },
  ...more,
})

async function book(trip: BookedTrip, application: object, creditControl = 'false') {
  server.getSystemParam.mockResolvedValue({ code: 0, data: { paramValue: creditControl } })
  // The same value is given as a single parameter and as a list, so both ways of reading the
  // setting agree.
  const data = [{ paramName: 'CREDIT_AUDIT_CONTROL', paramValue: creditControl }]
  server.getSystemParameters.mockResolvedValue({ code: 0, data })
  server.getTravelApplyById.mockResolvedValue({ code: 0, data: application, message: '' })
  const navigateTo = vi.fn()
  await goBookReturnTrip([trip, user, { navigateTo }])
  // The mock is new at each call, so undefined means that this very trip opened no page.
  return navigateTo.mock.lastCall?.[0]
}

afterEach(() => {
  setClock()
  dialogState.modals = []
})

describe('the way back', () => {
  it('is booked from the place of arrival, for the same traveller', async () => {
    const { url, params } = await book(order(), {
      state: 1,
      startCity: '北京',
      endCity: '上海',
      reason: '会议',
    })
    expect(url).toBe('/src/pages/package-train/book-train/book-train')
    // The way there went from 北京 to 上海, so the return starts in 上海. The end is 北京 from exDataMap,
    // not the order's own 北京站.
    expect(params.fastBook).toMatchObject({
      travelApply: {
        reason: '会议',
        startCity: '上海',
        startCityCode: 'SHA',
        endCity: '北京',
        endParentCityCode: 'BJS',
      },
      isNational: false,
      forbiddenPassenger: true,
    })
    // The application names no travellers here, so the one is built from the order, with
    // replaceRankId in place of the missing rankId.
    expect(params.fastBook.travelApply.travelApplyUsers).toMatchObject([{ userCnName: '甲', rankId: 'r' }])
  })

  // The order's traveller "1" matches the application's 1 although one is text. A passengerList
  // goes before the single traveller, so "1" and "3" keep the first and the third.
  it('is for nobody who only stands in the application', async () => {
    const travelApplyUsers = [{ userId: 1, costCenterId: 'a' }, { userId: 2 }, { userId: 3 }]
    const returning = async (exDataMap: object) =>
      (
        await book(order({ exDataMap: { ...order().exDataMap, ...exDataMap } }), {
          state: 1,
          travelApplyUsers,
        })
      ).params.fastBook.travelApply.travelApplyUsers
    expect(await returning({})).toEqual(travelApplyUsers.slice(0, 1))
    expect(await returning({ passengerList: [{ userId: '1' }, { userId: '3' }] })).toEqual([
      travelApplyUsers[0],
      travelApplyUsers[2],
    ])
  })

  // The later of two days is proposed: the day after the trip ends, or tomorrow. With the clock on
  // 8 May, a trip ending on the 13th gives the 14th, while one that ended on the 5th gives the 9th
  // instead of the 6th.
  it.each([
    ['2024-05-13', '2024-05-14'],
    ['2024-05-05', '2024-05-09'],
  ])('of a trip that ends on %s is proposed for %s', async (endDate, expected) => {
    setClock(new Date(2024, 4, 8, 12))
    const { params } = await book(order({ endDate }), { state: 1 })
    // The page's answer false doesn't stop setDate, which still returns the day's time.
    const checkInRange = vi.fn().mockResolvedValue(false)
    const time = await params.fastBook.setDate({ checkInRange }, 'page')
    expect(checkInRange).toHaveBeenCalledWith(expected, 'page')
    // Without a time zone the text means local midnight, which is what setDate has to return.
    expect(new Date(time)).toEqual(new Date(`${expected}T00:00:00`))
  })

  // A control value that can't be parsed counts as no credit control, so review isn't enough
  // there. A rejected application stays unusable even with control on. In the last row the
  // traveller 1 no longer matches anyone in the application.
  it.each([
    ['an order without application', { applyId: '' }, {}, 'true', '未关联出差申请单'],
    ['an application under review', {}, { state: 2 }, 'not JSON', '无法使用订返程功能'],
    ['a rejected one', {}, { state: 3 }, 'true', '无法使用订返程功能'],
    ['a cancelled trip', {}, { state: 1, isCanceledTrip: 1 }, 'true', '该申请单已取消'],
    [
      'who has left the trip',
      {},
      { state: 1, travelApplyUsers: [{ userId: 2 }] },
      'true',
      '已不在该申请单中',
    ],
  ])('is refused for %s', async (_, trip, application, control, text) => {
    expect(await book(order(trip), application, control)).toBeUndefined()
    expect(dialogState.modals[0]?.options.content).toContain(text)
  })

  // A failed lookup has to surface as an error; a dialog would tell the person that the
  // application can't be used.
  it('says nothing against an application that a busy platform has not looked up', async () => {
    await expect(book(order(), { code: 500, message: '服务繁忙' })).rejects.toEqual(new Refused('服务繁忙'))
    expect(dialogState.modals).toEqual([])
  })

  // State 2 is the one refused above; credit control set to "true" lets it through here.
  it('is open to an application under review where credit counts', async () => {
    const travelApplyUsers = [{ userId: 1, creditFraction: 5 }]
    expect(await book(order(), { state: 2, travelApplyUsers }, 'true')).toBeDefined()
  })
})
