/*
 * Checks that a late answer about cities doesn't overwrite what was chosen by hand in the
 * meantime.
 */
import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import httpService from '@/api'
import type { TripBasis } from '@/components/booking/trip-basis/use-trip-basis'
import { fillFrom } from './business'
import type { FlightForm } from './form'

vi.mock('@/api', () => ({ default: { getCityInfo: vi.fn() } }))

const city = (name: string) => ({ city: name, cityName: name, cityCode: '', code: '' })

it('a city chosen by hand stays when those of the application arrive late', async () => {
  let arrive = () => {}
  // The promise stays open until `arrive()` is called, so the test decides when the answer comes.
  const answer = new Promise((resolve) => (arrive = () => resolve({ code: 0, data: [], message: '' })))
  vi.mocked(httpService.getCityInfo).mockReturnValue(answer as never)
  const application = { startCity: '北京', endCity: '上海' }
  const form = reactive<FlightForm>({ from: city('昆明'), to: city('广州'), date: '' })
  // Not awaited yet: the call runs up to its wait for the cities, and has noted the old ones by
  // then.
  const filled = fillFrom(form, application, { application } as TripBasis, {})
  form.to = city('杭州')
  arrive()
  await filled
  // The start was left alone and is filled in; the destination was changed and stays.
  expect([form.from?.city, form.to?.city]).toEqual(['北京', '杭州'])
})
