/*
 * Follows a changed flight ticket through `chargeOfTicket`: whether its application survives the
 * new day, what fills the form if it doesn't, and that the check of cities waits for the answer.
 * Each test sets what the platform says of the date range; the other answers come from the mocks.
 * The expectations look at the form itself, which is changed in place, partly after `keep` has
 * returned.
 */
import { expect, it, vi } from 'vitest'
import httpService from '@/api'
import { chargeOfTicket, type ChangedForm } from './changed-ticket'
import { hasOwnData } from './charged-form'

vi.mock('@/api', () => ({
  default: {
    travelApplyDateRange: vi.fn(),
    getTravelTypeByApply: async ({ id }: { id: string }) => ({
      code: 0,
      data: { data: { rows: [{ id, paramValue: '会议' }] } },
    }),
    getTravelApply: async ({ id }: { id: string }) => ({ code: 0, data: { id, billType: 1 } }),
    // Only application 8 to 上海 gives 1, so a limit of 1 in the form shows that the newly picked
    // application was asked about.
    isLimitCityForSubmitOrder: async ({ applyId, aCityName }: Record<string, string>) => ({
      code: 0,
      data: applyId === '8' && aCityName === '上海' ? 1 : 0,
    }),
  },
}))
vi.mock('@/platform/pick', () => ({ pick: async () => ({ id: '8' }) }))
// 'told' counts as not admitted, so here an application that doesn't cover the new day is taken
// from the form.
vi.mock('./steps', () => ({ isOutsideDates: () => async () => 'told' }))

it.each([
  [true, '9'],
  ['1', '9'],
  [false, undefined],
  ['0', undefined],
])(
  'a new day that the application covers (%s) leaves the ticket to it; any other takes it away',
  async (state, left) => {
    vi.mocked(httpService.travelApplyDateRange).mockResolvedValue({ data: { state } } as never)
    const order = { id: 1 }
    const rank = { isApplyRelation: 1 }
    // `linked` keeps `hasOwnData` false even once the application is gone, so nothing is filled in
    // from the ticket.
    const form = {
      application: { id: '9' },
      emergency: 'linked',
      rank,
      change: { order },
    } as never as ChangedForm
    const ticket = { kind: 'flight', billTypeID: '10005', newDay: () => '2027-01-09' } as const
    await chargeOfTicket(ticket).keep(form)
    await vi.waitFor(() => expect(httpService.travelApplyDateRange).toHaveResolved())
    // `keepApplication` changes the form only in the steps after the answer; the timer lets those
    // finish.
    await new Promise((done) => setTimeout(done))
    expect(form.application?.id).toBe(left)
    // It doesn't become one that belongs to none.
    expect(hasOwnData(form)).toBe(false)
  },
)

it('whoever needs no application finds in its place what the ticket says', async () => {
  vi.mocked(httpService.travelApplyDateRange).mockResolvedValue({ data: { state: false } } as never)
  const order = {
    id: 1,
    reason: '签约',
    travelTypeId: 5,
    orderCreateDetails: { wbsId: 'W-01', wbsName: '一期' },
  }
  // Relation 0 without an emergency makes `hasOwnData` true as soon as the application goes, which
  // leads on to `fillFromTicket`.
  const form = {
    application: { id: '9' },
    cityLimit: 2,
    rank: { isApplyRelation: 0 },
    change: { order },
  } as unknown as ChangedForm
  await chargeOfTicket({ kind: 'flight', billTypeID: '10005', newDay: () => '2027-01-09' }).keep(form)
  await vi.waitFor(() => expect(form.tripSelectItem?.name).toBe('会议'))
  const currFormData = { selectedWbs: { wbsName: '一期' } }
  expect(form).toMatchObject({ travelReason: '签约', currFormData, cityLimit: 0 })
})

it.each(['keep', 'chooseApplication'] as const)(
  'an order that is sent before the platform says whether the application holds waits for that (%s)',
  async (begin) => {
    let answer: (given: unknown) => void = () => {}
    const late = new Promise((resolve) => (answer = resolve))
    // Calls from earlier tests are cleared, or the wait for `toHaveBeenCalled` would end at once.
    const asked = vi
      .mocked(httpService.travelApplyDateRange)
      .mockClear()
      .mockReturnValue(late as never)
    const form = {
      application: { id: '9' },
      cityLimit: 0,
      travelApplyUsers: [],
      rank: { isApplyRelation: 1 },
      change: { order: { id: 1 } },
    } as never as ChangedForm
    const charge = chargeOfTicket({ kind: 'flight', billTypeID: '10005', newDay: () => '2027-01-09' })
    // Not awaited, since `chooseApplication` ends only after the answer that is given further
    // down.
    void charge[begin](form)
    await vi.waitFor(() => expect(asked).toHaveBeenCalled())
    const checked = Promise.resolve(charge.areCitiesNoted(form)).then(() => form.application)
    // Time for `areCitiesNoted` to run ahead: if it didn't wait, the application would be read
    // while still in the form.
    await new Promise((done) => setTimeout(done))
    answer({ data: { state: false } })
    expect(await checked).toBeUndefined()
  },
)

it('another application for a changed ticket brings its own word on cities', async () => {
  vi.mocked(httpService.travelApplyDateRange).mockResolvedValue({ data: { state: true } } as never)
  const form = {
    application: { id: '9' },
    cityLimit: 0,
    travelApplyUsers: [],
    route: { kind: 'flight', from: { name: '北京' }, to: { name: '上海' } },
    change: { order: { id: 1 } },
  } as unknown as ChangedForm
  const ticket = { kind: 'flight', billTypeID: '10005', newDay: () => '2027-01-09' } as const
  const { chooseApplication } = chargeOfTicket(ticket)
  // Without its costs it doesn't come at all.
  vi.spyOn(httpService, 'isLimitCityForSubmitOrder')
    .mockRejectedValueOnce('lost')
    .mockRejectedValueOnce('lost')
  await expect(chooseApplication(form)).rejects.toBe('lost')
  expect([form.application?.id, form.cityLimit]).toEqual(['9', 0])
  await chooseApplication(form)
  expect([form.application?.id, form.cityLimit]).toEqual(['8', 1])
})
