/*
 * Checks that a marked hotel opens with the people and days of the current wish and not with those
 * stored beside it, that a broken record still gives a usable hotel, and that cities keep their
 * order.
 */
import { expect, test, vi } from 'vitest'
import { byCity, entryTo, type Wish } from './favourites'

vi.mock('@/session', () => ({ loginContext: () => ({ userId: '1', loginOrgId: '9' }) }))

const owner = { userId: '1', cid: '9' }
const wish: Wish = {
  checkinDate: '2027-03-01',
  checkoutDate: '2027-03-03',
  personList: [{ userId: '2', userCnName: '王宁', rankId: '31' }],
  isHotelBook: true,
  isEmergencyQuery: true,
}

test('a hotel is opened in its own city, for the people and days of now', () => {
  // lowestPrice and isSaleOut were true only when the hotel was marked and must be gone
  // afterwards, while source has to come through.
  const stored = {
    hotelId: '7',
    hotelName: '江畔酒店',
    source: 'diz',
    lowestPrice: 99,
    isSaleOut: 1,
  }
  const entry = entryTo(
    {
      ...owner,
      objectId: '7',
      cityId: '610100',
      cityName: '西安',
      objectDetail: JSON.stringify(stored),
      objectFilter: JSON.stringify({ checkinDate: '2025-01-01', keyword: '机场' }),
    },
    wish,
  )
  expect(entry).toMatchObject({
    hotelObjToDetail: { hotelId: '7', source: 'diz', cityRealId: '610100', sellChannels: 0 },
    hotelFilterParamToDetail: { cityId: '610100', checkinDate: '2027-03-01', personList: wish.personList },
    isEmergencyQuery: true,
  })
  for (const field of ['lowestPrice', 'isSaleOut']) expect(entry.hotelObjToDetail).not.toHaveProperty(field)
  expect(entry.hotelFilterParamToDetail).not.toHaveProperty('keyword')
})

test('one whose record is broken still has its name', () => {
  // The JSON breaks off, so parse gives an empty object, and id and name come from the record
  // itself.
  const broken = { ...owner, objectId: '8', objectName: '云栖酒店', objectDetail: '{"hotelId":' }
  expect(entryTo(broken, wish).hotelObjToDetail).toMatchObject({ hotelId: '8', hotelName: '云栖酒店' })
})

test('cities stand in the order of their newest', () => {
  // 西安 stands first by its first entry; its second joins that group and doesn't move the city
  // behind 北京.
  const marked = ['西安', '北京', '西安'].map((cityName, id) => ({ ...owner, id, objectId: id, cityName }))
  expect(byCity(marked).map(({ cityName, hotels }) => [cityName, hotels.length])).toEqual([
    ['西安', 2],
    ['北京', 1],
  ])
})
