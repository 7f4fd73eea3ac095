/*
 * Checks who may book without an application, about whom the platform is asked, which ranks lead,
 * and when an order above the standard needs no approver. The platform is one object of mock
 * functions; a case puts its answers there, calls the function and compares the result or the
 * arguments that were sent. The object is shared by the whole file and nothing resets it, so a
 * case has to set every answer that it depends on.
 */
import { describe, expect, it, vi } from 'vitest'

/**
 * The call to vi.mock is moved above the imports, so an ordinary constant would not exist yet when
 * the factory needs it.
 */
const server = vi.hoisted(() => ({
  getRankById: vi.fn(),
  getSystemParam: vi.fn(),
  getCreditStandard: vi.fn(),
  getTravelApplyCount: vi.fn(),
  getEmployeeListByIds: vi.fn(),
  getFirstNodeInfo: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))

import { applyIsValid, type Booking, isLeader, isSkipAprv } from './booking-rights'

const user = { userId: 'me', rankId: 'own', loginOrgId: 'c' }
/**
 * Makes a new mock at each call, so the calls recorded in one case don't show up in another.
 */
const answer = (data: unknown) => vi.fn().mockResolvedValue({ code: 0, data, message: '' })

describe('a traveller', () => {
  // The parameters stand in the order in which applyIsValid asks: rank, credit control, credit,
  // applications. An earlier answer can make the later ones irrelevant.
  const services = (isApplyRelation: unknown, control: string, credit: number, applications: number) => ({
    getRankById: answer({ isApplyRelation }),
    getSystemParam: answer({ paramValue: control }),
    getCreditStandard: answer(credit),
    getTravelApplyCount: answer(applications),
  })

  // The last row has a credit of 1, but control is "false", so the credit isn't counted, and with
  // 0 applications the answer is false. With credit 0 and one application it is true.
  it.each([
    ['of a loosely bound rank books', services('2', 'true', 0, 0), {}, true],
    ['books in an emergency', services(1, 'true', 0, 0), { isEmergencyQuery: true }, true],
    ['with credit books', services(1, 'true', 1, 0), {}, true],
    ['without credit needs an application', services(1, 'true', 0, 0), {}, false],
    ['without credit but with an application books', services(1, 'true', 0, 1), {}, true],
    [
      'of a rank that says nothing of applications books, as the search lets him',
      services(null, '', 0, 0),
      {},
      true,
    ],
    [
      'of whom the platform counts none books on the chosen one',
      services(1, '', 0, 0),
      { applyOrder: { id: 5 } },
      true,
    ],
    ['gets no credit without credit control', services(1, 'false', 1, 0), {}, false],
  ])('%s', async (_, given, booking, expected) => {
    // Replaces the functions on the same object, because the module under test has already been
    // imported with it.
    Object.assign(server, given)
    expect(await applyIsValid('1', booking, user)).toBe(expected)
  })

  // Without a passenger, or without isBookOther, the user's own id and rank are asked about. In
  // the fourth row just the rank is empty: the id stays "other" while the rank falls back to
  // "own".
  const other = { userId: 'other', rankId: 'high' }
  it.each<['1' | '2' | '3', Booking, string, string]>([
    ['1', { isBookOther: true, passengers: [other] }, 'other', 'high'],
    ['1', { isBookOther: true, passengers: [] }, 'me', 'own'],
    ['2', { isHotelBook: true, checkiner: other }, 'other', 'high'],
    ['3', { isBookOther: true, passengerUserId: 'other', passengerRankId: '' }, 'other', 'own'],
    ['3', { passengerUserId: 'other' }, 'me', 'own'],
  ])('of booking kind %s with %j is %s, rank %s', async (kind, booking, userId, rankId) => {
    // Relation 1 without credit control leads on to the count of applications. A looser rank would
    // return earlier, and getTravelApplyCount would have no call to check.
    const given = services(1, 'false', 0, 1)
    Object.assign(server, given)
    await applyIsValid(kind, booking, user)
    expect(given.getRankById).toHaveBeenCalledWith({ id: rankId, cid: 'c' })
    expect(given.getTravelApplyCount).toHaveBeenCalledWith({ cid: 'c', userId })
  })
})

// A relation has to be present and be neither 1 nor 2, as number or as text. A rank without one,
// or no rank at all, makes no leader.
it.each([
  [{ isApplyRelation: 3 }, true],
  [{ isApplyRelation: '2' }, false],
  [{}, false],
  [null, false],
])('rank %j is a leader: %s', async (rank, expected) => {
  server.getRankById.mockResolvedValue({ code: 0, data: rank })
  expect(await isLeader(user)).toBe(expected)
})

describe('an order above the standard', () => {
  const own = [{ cid: 'c', costCenterId: 'shared', costCenterName: '', billTypeID: '10003' }]
  // The mark comes as text or as number. Travellers 1 and 3 count as above the standard, traveller
  // 2 doesn't.
  const passengers = [
    { userId: '1', isOver: 'true' },
    { userId: '2', isOver: 0 },
    { userId: '3', isOver: 1 },
  ]

  // An empty list of nodes means that nobody approves, so approval is skipped. In the last row
  // nobody is above the standard, and the function returns false before it asks for nodes.
  it.each([
    ['has an approver', passengers, false, [{}], false, 'travellers'],
    ['has none', passengers, false, [], true, 'travellers'],
    ['is paid by its own cost centres', passengers, true, [], true, 'shared'],
    ['is none', [{ userId: '2' }], false, [], false, undefined],
  ])('%s', async (_, travellers, isCostShare, nodes, isSkipped, costCenterId) => {
    Object.assign(server, {
      getEmployeeListByIds: answer([{ costCenterId: 'travellers', costCenterName: '' }]),
      getFirstNodeInfo: answer(nodes),
    })
    expect(await isSkipAprv(own, travellers, isCostShare, 'c', '10003')).toBe(isSkipped)
    // The first cost centre sent tells whether the order's own or the travellers' were used. It is
    // undefined where nothing was asked.
    expect(server.getFirstNodeInfo.mock.lastCall?.[0][0].costCenterId).toBe(costCenterId)
    if (costCenterId === 'travellers') {
      expect(server.getEmployeeListByIds).toHaveBeenCalledWith({ cid: 'c', userId: '1,3' })
    }
  })
})
