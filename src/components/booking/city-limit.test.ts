/*
 * Runs `objectionToCities` over a table of kinds and limits, comparing the text with what is
 * expected and whether the booking may go on, then checks what `readCityLimit` sends to a mocked
 * service. The alert is a spy that answers at once, so a text is found either in the verdict or in
 * the spy's calls.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import httpService from '@/api'
import type { TravelApply } from '@/api/records/application'
import { modal } from '@/utils/ModalsManager'
import { objectionToCities, readCityLimit } from './city-limit'

vi.mock('@/api', () => ({ default: { isLimitCityForSubmitOrder: vi.fn() } }))
const says = vi.spyOn(modal, 'showAlert')
// Without the reset, `says.mock.calls[0]` would still hold the text of an earlier row.
// `isDismissed: false` plays a person who has read the alert and goes on.
beforeEach(() => says.mockReset().mockResolvedValue({ isDismissed: false } as never))

const stay = { applyType: 4 } as TravelApply
it.each([
  ['flight', 1, undefined, '不可预订非申请单起止城市、途经城市的机票', false],
  ['train', 2, undefined, '非申请单城市范围内的火车票', true],
  ['train', 2, stay, '经审批通过后方可预订非申请单起止城市的火车票', true],
  ['hotel', 1, undefined, '不可预订非申请单起止城市、途经城市的酒店', false],
  ['hotel', 2, stay, '审批人审批通过后方可预订非申请单起止城市、途经城市的酒店', true],
  ['hotel', 0, undefined, '', true],
] as const)('a %s elsewhere, under limit %s', async (kind, limit, application, text, mayGoOn) => {
  const objection = await objectionToCities(kind, limit, application)
  expect(objection === undefined).toBe(mayGoOn)
  // Limit 1 returns its text; 2 and 3 pass it to the alert as second argument. Limit 0 does
  // neither, hence the `''` below.
  const read = typeof objection === 'object' ? objection.text : says.mock.calls[0]?.[1]
  expect(read ?? '').toContain(text)
})

it('a hotel is compared by its destination alone; without an application nothing is asked', async () => {
  const ask = vi.mocked(httpService.isLimitCityForSubmitOrder)
  ask.mockResolvedValue(2 as never)
  const to = { name: '杭州', code: '12' }
  expect(await readCityLimit(undefined, { kind: 'hotel', to })).toBe(0)
  expect(ask).not.toHaveBeenCalled()
  await readCityLimit({ id: 9, billType: '1' } as TravelApply, { kind: 'hotel', to })
  expect(ask.mock.calls[0]![0]).toMatchObject({ aCityName: '杭州', aCityId: '12', typeId: 1 })
  expect(ask.mock.calls[0]![0]).not.toHaveProperty('dCityName')
})
