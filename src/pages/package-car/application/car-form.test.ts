import { expect, test, vi } from 'vitest'
import { chooseAddress } from '@/components/map/choose-address'
import { findPlace, newCarForm } from './car-form'

vi.mock('@/components/map/choose-address', () => ({ chooseAddress: vi.fn<typeof chooseAddress>() }))

test.each([
  ['tapped on the map', '地图选点', '北京市海淀区学院路28号', '北京市海淀区学院路28号'],
  ['without an address', '北京南站', '', '北京南站'],
])('who drives learns where a place %s is', async (_, name, address, shown) => {
  const location = { lng: 116.35, lat: 39.99 }
  vi.mocked(chooseAddress).mockResolvedValueOnce({ name, address, location })
  const form = newCarForm()
  await findPlace(form, 'start')
  expect(form).toMatchObject({ startPlace: shown, startPoint: location })
})
