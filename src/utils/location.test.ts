/*
 * Replaces the phone's position and the vendor's frame with mocks, and checks what locate and
 * findPoint return and which dialog they open. Dialogs and the chosen vendor are shared state,
 * reset after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { globalData } from '@/global-data'
import { askFrame } from '@/platform/ask-frame'
import { dialogState, dismissDialog } from '@/platform/dialogs'
import { getLocation } from '@/platform/location'
import { findPoint, locate } from './location'

vi.mock('@/platform/ask-frame')
vi.mock('@/platform/location')

const here = { latitude: 24.9, longitude: 102.8 }
const found = { text: '云南省昆明市', address: { city: '昆明市' } }

afterEach(() => {
  // Closes dialogs one by one until dismissDialog reports that none is left.
  while (dismissDialog());
  globalData.location_plat_form = 'gaode'
})

test.each([
  ['the phone refuses', () => vi.mocked(getLocation).mockRejectedValue('denied'), '无法获取位置信息'],
  [
    'no vendor answers',
    () => vi.mocked(askFrame).mockRejectedValue('timeout'),
    '当前应用不支持获取位置信息，无法使用此功能。',
  ],
  [
    'the vendor knows nothing',
    () => vi.mocked(askFrame).mockResolvedValue({}),
    '当前应用不支持获取位置信息，无法使用此功能。',
  ],
])('%s: whoever asked is told, nobody else', async (_, fail, text) => {
  vi.mocked(getLocation).mockResolvedValue(here)
  // Runs after the working position is set, so that each case overrides just the step that it
  // wants to fail.
  fail()
  expect(await locate({ isQuiet: true })).toBeUndefined()
  // The quiet call comes first: the single dialog found at the end must then stem from the second
  // call.
  expect(dialogState.modals).toEqual([])
  expect(await locate()).toBeUndefined()
  expect(dialogState.modals.map(({ options }) => options.content)).toEqual([text])
})

test('each vendor is asked in its own system', async () => {
  vi.mocked(getLocation).mockResolvedValue(here)
  vi.mocked(askFrame).mockResolvedValue({ found })
  expect(await locate()).toEqual({ ...found, location: here })
  // The same position now comes back shifted, 24.9 to about 24.906 and 102.8 to about 102.807,
  // whereas the first vendor's result keeps it unchanged.
  globalData.location_plat_form = 'baidu'
  const { location } = (await locate())!
  expect([location.latitude, location.longitude].map((degrees) => degrees.toFixed(3))).toEqual([
    '24.906',
    '102.807',
  ])
})

test('an address that the vendor doesn’t know ends with a word, not with a wait', async () => {
  vi.mocked(askFrame).mockResolvedValue({})
  expect(await findPoint('火星路1号', { isQuiet: true })).toBeUndefined()
  expect(dialogState.modals).toEqual([])
  expect(await findPoint('火星路1号')).toBeUndefined()
  expect(dialogState.modals.map(({ options }) => options.content)).toEqual(['定位地址解析失败。'])
})
