/*
 * Checks that `locate` takes over the platform's city when the map's name leads to one, and
 * otherwise tells the person and leaves the chosen city alone.
 */
import { expect, test, vi } from 'vitest'

vi.mock('@/api', () => ({
  default: {
    getCityInfoByName: async ({ name }: { name: string }) => ({
      data: name === '昆明' ? [{ city: '昆明', code: '530100' }] : [],
    }),
    queryWorkcircle: async () => ({ data: [] }),
  },
}))
vi.mock('@/utils/location')

import { dialogState, dismissDialog } from '@/platform/dialogs'
import { locate } from '@/utils/location'
import { useStaySearch } from './use-stay-search'

test.each([
  ['昆明市', '昆明', []],
  ['香港特别行政区', '北京', [expect.stringContaining('香港特别行政区')]],
])('who stands in %s looks for hotels in %s', async (city, found, told) => {
  const location = { latitude: 25, longitude: 102 }
  vi.mocked(locate).mockResolvedValue({ address: { city }, text: city, location })
  const search = useStaySearch(() => '')
  search.setCity({ cityId: '110100', cityName: '北京' })
  await search.locate()
  expect(search.form.city?.cityName).toBe(found)
  expect(dialogState.modals.map(({ options }) => options.content)).toEqual(told)
  // Dialogs live in state that outlasts a row; one left open would be counted in the next row's
  // `told`.
  while (dismissDialog());
})
