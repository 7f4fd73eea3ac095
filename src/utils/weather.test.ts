/*
 * Checks how a picture's address becomes a sky: a code inside a range gives its name, while 0 lies
 * below the first range and an empty address has no code.
 */
import { expect, test } from 'vitest'
import { degrees, skyOf } from './weather'

test.each([
  ['https://weather.example.com/weather/d/1.gif', 'sun'],
  ['/weather/d/7.gif', 'yin'],
  ['/weather/d/41.gif', 'rain'],
  ['/weather/d/57.gif', 'dust'],
  ['/weather/d/67.gif', 'snow'],
  ['/weather/d/0.gif', undefined],
  ['', undefined],
])('%s is %s', (icon, sky) => expect(skyOf(icon)).toBe(sky))

test('a temperature has one unit, whether it came with one or not', () =>
  expect([degrees('12℃'), degrees('-3~4'), degrees()]).toEqual(['12', '-3~4', '']))
