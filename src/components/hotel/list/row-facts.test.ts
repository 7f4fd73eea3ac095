/*
 * Checks the short texts on a hotel's card: agreement, tags, score and stars. The agreement
 * depends on a setting in the shared sysConfigTravel, which the tests change and must put back.
 */
import { afterEach, expect, test } from 'vitest'
import { sysConfigTravel } from '@env/index'
import { channelOf, scoreOf, starsOf, tagsOf, type CardScreen } from './row-facts'

const { hasGroupAgreements, customerName } = sysConfigTravel
afterEach(() => void (sysConfigTravel.hasGroupAgreements = hasGroupAgreements))

// A "1" wins over a "2" in the same list, and a hotel with neither gets no text on any screen.
test.each<[string, CardScreen, boolean, string]>([
  ['1,2', 'search', false, '协议酒店'],
  ['2', 'search', false, '平台优选'],
  ['2', 'near', false, ''],
  ['2', 'near', true, '协议酒店集团'],
  ['0', 'map', true, ''],
  ['1,2', 'map', true, `${customerName}协议酒店`],
  ['2', 'map', false, '直连酒店'],
])('sold by the agreement %s, on the screen "%s"', (vipHotel, screen, isGroup, expected) => {
  sysConfigTravel.hasGroupAgreements = isGroup
  expect(channelOf({ vipHotel }, screen)).toBe(expected)
})

// Facilities only fill up to four: three tags leave room for one, a single tag for three.
test('a quiet house says so beside another one; tags stay four', () => {
  const hotel = {
    hotelId: 1,
    hotelName: '',
    isPeaceRoom: '1',
    instantConfirmation: 1,
    commonFacilities: '100,101,102',
  }
  expect(tagsOf(hotel, true, 'near')).toEqual(['安心房', '立即确认', '符合差标', '免费WIFI'])
  expect(tagsOf(hotel, false, 'search')).toEqual(['立即确认', '免费WIFI', '宽带', '停车场'])
})

// Above 5 a score is taken for per cent and divided by 20: 92 / 20 = 4.6.
test.each([
  ['92%', '4.6分'],
  ['4.6分', '4.6分'],
  ['0%', ''],
])('a score of %s reads %j', (told, expected) => expect(scoreOf(told)).toBe(expected))

// 0 falls under the level "0,1,2"; the level with an empty value is skipped, so unknown stars give
// no text.
test.each([
  [0, '经济'],
  ['4', '四星'],
  [7, ''],
  [undefined, ''],
])('%s stars', (stars, expected) => expect(starsOf({ stars })).toBe(expected))
