/*
 * Checks what the cabin list makes of the platform's answers and of the clock. `checkPrice` is
 * mocked, so each test decides what the platform says; dialogs are read from `dialogState` instead
 * of a screen.
 */
import { expect, it, vi } from 'vitest'
import httpService from '@/api'
import type { Cabin, Flight } from '@/api/records/flight'
import type { ChosenFlight } from '@/api/records/flight-booking'
import { setClock } from '@/platform/clock'
import { dialogState } from '@/platform/dialogs'
import { isOnSale, readPolicy, warnOfTakeoff } from './business'

vi.mock('@/api', () => ({ default: { checkPrice: vi.fn() } }))

it.each([
  [true, true],
  ['true', true],
  [1, true],
  [false, false],
  ['0', false],
  [undefined, false],
])('a seat whose price check says %j is on sale: %j', async (status, expected) => {
  vi.mocked(httpService.checkPrice).mockResolvedValue({ code: 0, message: '', data: { status } } as never)
  expect(await isOnSale({} as Cabin, {} as Flight)).toBe(expected)
})

it('rules that come with a seat tell their percentages as amounts, too', async () => {
  // Structured fees must come back untouched, while the plain words beside them gain the sum: 10%
  // of 800 is 80.
  const fees = '[{"text":"起飞前","fee":"10%"}]'
  const seat = {
    signPolicy: '不可签转',
    isLuggage: 1,
    finallyPrice: 800,
    backPolicy: '收取10%',
    changePolicy: fees,
  }
  const told = await readPolicy(seat as never, {} as Flight)
  expect(told).toMatchObject({ backPolicy: '收取10%(￥80)', changePolicy: fees })
})

it('a platform that is too busy to look has not said that a seat is gone', async () => {
  const busy = { code: 500, message: '服务繁忙' }
  vi.mocked(httpService.checkPrice).mockResolvedValue({ code: 0, message: '', data: busy } as never)
  await expect(isOnSale({} as Cabin, {} as Flight)).rejects.toMatchObject({ reason: '服务繁忙' })
})

it.each([
  ['China', false, '2026-05-10T08:30+08:00', 1],
  ['China', false, '2026-05-10T08:30-07:00', 0],
  ['Los Angeles', true, '2026-05-10T08:30-07:00', 1],
])(
  'on a phone in Los Angeles, a flight from %s that leaves at ten (abroad: %s) is near at %s: %i',
  (...row) => {
    // The first two rows differ only in the zone of the present: 08:30-07:00 is already 23:30 in
    // China, long after a takeoff at ten, so no warning is due.
    const [, isNationalCity, time, warnings] = row
    vi.stubEnv('TZ', 'America/Los_Angeles')
    setClock(new Date(time))
    const flight = { takeoffTime: '20260510100000' }
    warnOfTakeoff({ flight, searchCondition: { from: { isNationalCity } } } as ChosenFlight)
    expect(dialogState.modals).toHaveLength(warnings)
    // The dialog of one row has to be settled before the next counts its own; the second row has
    // none, hence the `?.`.
    dialogState.modals[0]?.settle({ confirm: true, cancel: false })
    setClock()
    vi.unstubAllEnvs()
  },
)
