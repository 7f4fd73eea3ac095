/*
 * Tests the search form for flights and trains together with its `basis`, which holds the
 * application, the travellers and the way somebody books. Most cases are about timing: answers on
 * the rank, the person or the cities come late, fail or never come, while somebody is already
 * using the form. The mocked calls are therefore held back or refused by hand, and the test acts
 * in between. The last case covers the list of recent searches alone.
 */
import { expect, it, vi } from 'vitest'
import httpService from '@/api'
import type { TravelApply } from '@/api/records/application'
import { dialogState } from '@/platform/dialogs'
import { writeStorage } from '@/platform/storage'
import { applyType } from '@/utils/common'
import { getNowFormatDate } from '@/utils/DateUtil'
import type { QuickBooking } from '@/utils/start-booking'
import { isTooLate } from '../trip-basis/trip-steps'
import { recentSearches } from './recent-searches'
import { useRouteSearch, type RoutePlace } from './use-route-search'

vi.mock('@/api', () => ({
  default: {
    getRankById: vi.fn(),
    getUserByIdUser: vi.fn(async (): Promise<unknown> => null),
    getSystemParameters: async () => ({
      code: 0,
      data: [
        { paramName: 'APPLY_STRONGLY_RELATE', paramValue: 'true' },
        { paramName: 'APPLY_STRONGLY_RELATE_CONTROL_FLIGHT', paramValue: '2' },
      ],
    }),
  },
}))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  // The user's id stands in front of the storage keys, hence `1-last` and `1-ways` further down.
  loginContext: () => ({ loginOrgId: '1001', userId: '1', rankId: '1' }),
}))

const city = (name: string, code = ''): RoutePlace => ({ city: name, code })
/**
 * The endings give the names under which a way is kept: `from` and `fromCode`, `to` and `toCode`.
 */
const recent = () => recentSearches<RoutePlace>({ key: '-ways', fields: { '': 'city', Code: 'code' } })
const searchFor = (kind: 'flight' | 'train') =>
  useRouteSearch<RoutePlace>({
    kind,
    recent: recent(),
    lastKey: '-last',
    findPlace: async (name) => city(name),
  })

it('a city chosen by hand stays when those of the application arrive late', async () => {
  let arrive = () => {}
  const late = new Promise<void>((resolve) => (arrive = resolve))
  const { form, basis, setRoute } = useRouteSearch<RoutePlace>({
    kind: 'flight',
    recent: recent(),
    lastKey: '-last',
    findPlace: (name) => late.then(() => city(name)),
  })
  setRoute({ from: city('昆明'), to: city('广州') })
  // Not awaited yet: `findPlace` hangs until `arrive()`, and 杭州 is chosen in that gap. 北京 still
  // replaces 昆明, because nobody touched that end after the binding had begun.
  const bound = basis.bind({ startCity: '北京', endCity: '上海' } as TravelApply)
  form.to = city('杭州')
  arrive()
  await bound
  expect([form.from?.city, form.to?.city]).toEqual(['北京', '杭州'])
})

it.each([
  ['', 0],
  [', however late that is', 1100],
])('what was chosen before the platform had answered is not taken for an empty form%s', async (_, wait) => {
  vi.mocked(httpService.getRankById).mockImplementation(async () => {
    await new Promise((done) => setTimeout(done, wait))
    return { data: { isApplyRelation: 0 } } as never
  })
  writeStorage('1-last', { cityInfo: [city('北京'), city('上海')], date: '2099-01-01' })
  const [slow, quick] = [searchFor('train'), searchFor('train')]
  const started = [slow.start(), quick.start()]
  // Both forms have started and wait for the rank. The touched one must not be filled from the
  // last search, not even at the end that is still empty; the untouched one takes 北京 from it.
  quick.setRoute({ from: city('昆明') })
  await Promise.all(started)
  expect([slow.form.from?.city, quick.form.from?.city, quick.form.to]).toEqual(['北京', '昆明', undefined])
})

it.each([
  ['with all that the own record says', undefined, [{ userId: '1', idNumber: '11' }]],
  ['unless others were chosen meanwhile', { userId: '2' }, [{ userId: '2' }]],
])(
  'while the own record is late, the applications are offered, and their traveller is filled in later, %s',
  async (_, chosen, expected) => {
    vi.mocked(httpService.getRankById).mockResolvedValue({ data: { isApplyRelation: 1 } } as never)
    let answer: (given: unknown) => void = () => {}
    const late = new Promise((resolve) => (answer = resolve))
    // Holds back just the next answer on the own record, until `answer` is called.
    vi.mocked(httpService.getUserByIdUser).mockReturnValueOnce(late as never)
    const { basis } = searchFor('flight')
    void basis.start()
    // The choice of applications has to open while that record is still on its way.
    await vi.waitFor(() => expect(basis.isChoosing).toBe(true), { timeout: 2000 })
    const bound = basis.bind({ id: '9', travelApplyUsers: [{ userId: '1' }] } as never)
    // Travellers set by hand before the record arrives must outlast it; otherwise its `idNumber`
    // is added to the one from the application.
    if (chosen) basis.passengers = [chosen as never]
    answer({ code: 0, data: { userId: '1', idNumber: '11' } })
    await bound
    expect(basis.passengers).toEqual(expected.map((one) => expect.objectContaining(one)))
  },
)

it('while nobody knows whether the rank needs an application, nothing is looked for without one', async () => {
  const rank = vi.mocked(httpService.getRankById).mockRejectedValue('lost')
  const { basis } = searchFor('train')
  await basis.start()
  // An unknown rank is a failure and not a "no": the caller gets the very error, and the next call
  // asks again and can answer.
  await expect(basis.hasGrounds()).rejects.toBe('lost')
  rank.mockResolvedValue({ data: { isApplyRelation: 1 } } as never)
  expect(await basis.hasGrounds()).toBe(false)
  basis.onlyQuery()
  expect(await basis.hasGrounds()).toBe(true)
})

it('whoever is free to book doesn’t only look round, though the rank was refused when the form opened', async () => {
  const rank = vi.mocked(httpService.getRankById).mockRejectedValue('lost')
  const { basis } = searchFor('train')
  await basis.start()
  basis.onlyQuery()
  await basis.filledIn()
  // The rank is still refused, so the choice of only looking round stands. It is dropped below,
  // once the rank is known to need no application.
  expect(basis.way).toBe('query')
  rank.mockResolvedValue({ data: { isApplyRelation: 0 } } as never)
  await basis.filledIn()
  expect(basis.way).toBeUndefined()
})

it('whoever only looks round goes on though the rank hangs', async () => {
  vi.useFakeTimers()
  // This promise never settles, so just a limit of time inside the code can let `filledIn` go on.
  vi.mocked(httpService.getRankById).mockReturnValue(new Promise(() => {}))
  const { basis } = searchFor('train')
  void basis.start()
  await vi.advanceTimersByTimeAsync(1000)
  basis.onlyQuery()
  const goOn = vi.fn()
  void basis.filledIn().then(goOn)
  await vi.advanceTimersByTimeAsync(5000)
  // Real timers come back before the expectations, so that a failing one doesn't leave the faked
  // clock to later tests.
  vi.useRealTimers()
  expect(goOn).toHaveBeenCalled()
  expect(basis.way).toBe('query')
})

it('nothing is looked for on a trip that is over, though nobody has tapped on its day', async () => {
  vi.mocked(httpService.getRankById).mockResolvedValue({ data: { isApplyRelation: 1 } } as never)
  const { basis, form, find } = searchFor('flight')
  await basis.start()
  Object.assign(form, { from: city('北京', 'BJS'), to: city('上海', 'SHA') })
  // The trip ended in 2020, and the application is put in directly, without `bind`, as if nobody
  // had touched the date.
  Object.assign(basis, { way: 'application', application: { id: '1', endDate: '2020-01-02' } })
  expect(await find()).toBeUndefined()
  expect(dialogState.toast?.title).toContain('申请单已过期')
  // Where other days aren't forbidden, whoever gets home late still finds a ticket.
  basis.settings = { ...basis.settings, control: '1' }
  expect(isTooLate({ basis })).toBe(false)
  // Cleared, so that the last expectation proves that binding raises no new toast.
  dialogState.toast = undefined
  // Takes the day only if the page's own check allows it, and answers 0 otherwise. 2099 lies far
  // behind the trip's end, so the date reaches the form only under the looser setting.
  const setDate: QuickBooking['setDate'] = async ({ checkInRange }, page) =>
    (await checkInRange('2099-01-02', page)) ? Date.parse('2099-01-02') : 0
  await basis.bind({ id: '1', endDate: '2020-01-02' }, { setDate })
  expect([form.date, dialogState.toast]).toEqual(['2099-01-02', undefined])
})

it.each([
  ['within the country leads between the same places', applyType.business, true],
  ['from abroad begins where the person says', applyType.international, false],
])('the way back %s', async (_, type, isFixed) => {
  const { basis, isRouteFixed } = searchFor('flight')
  await basis.start({
    isFastBook: true,
    isReturnBtn: true,
    travelApply: { id: '1', applyType: type },
  } as never)
  expect(isRouteFixed()).toBe(isFixed)
})

// The form starts on a day in 2099: for a flight the emergency moves it to today, for a train it
// stays.
it.each([
  ['flight', getNowFormatDate()],
  ['train', '2099-01-02'],
] as const)('in an emergency a %s is looked for on %s', async (kind, expected) => {
  const { basis, form } = searchFor(kind)
  form.date = '2099-01-02'
  basis.emergencyQuery()
  expect(form.date).toBe(expected)
})

it('ways are the same whose cities have the same names, whatever their codes are', () => {
  const ways = recent()
  ways.add(city('北京', 'BJS'), city('上海', 'SHA'))
  // Adds nothing: its name is 北京-上海 like that of the way before, though the code differs and the
  // other is empty.
  ways.add(city('北京', 'PEK'), city('上海'))
  ways.add(city('大理'), city('丽江'))
  ways.add(city('腾冲'), city('丽江'))
  expect(ways.read().map(({ from, to }) => `${from.city}${to.city}`)).toEqual([
    '腾冲丽江',
    '大理丽江',
    '北京上海',
  ])

  // Older ones stand there twice.
  const kept = (fromCode: string) => ({ from: '北京', fromCode, to: '上海', ckey: fromCode })
  // Written straight into the storage, since `add` would refuse the second. Reading merges the two
  // by their names.
  writeStorage('1-ways', [kept('BJS'), kept('PEK')])
  expect(ways.read()).toHaveLength(1)
})
