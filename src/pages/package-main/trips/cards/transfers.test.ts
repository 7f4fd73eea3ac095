/*
 * Feeds transfersOf the same journey in the shapes a record may have, and damaged or single-leg
 * records, which give an empty list.
 */
import { expect, test } from 'vitest'
import { transfersOf } from './transfers'

/**
 * From 23:00 to 01:10 is 130 minutes across midnight, hence 2时10分. The second stop states its own
 * time, which is used as given.
 */
const legs = [
  { toCityName: '首尔', landingTime: '23:00' },
  { toCityName: '东京', takeoffTime: '01:10', landingTime: '03:00', transferTime: '1h5min' },
  { toCityName: '大阪', takeoffTime: '04:05', landingTime: '05:00' },
]
const expected = ['首尔 2时10分', '东京 1时5分']

test.each([
  ['a list', { flightInfos: legs }, expected],
  ['its text', { flightInfos: JSON.stringify(legs) }, expected],
  [
    'a text that names what it lacks',
    { flightInfos: JSON.stringify([{ toCityName: '首尔', landingTime: null, transferTime: '1h5min' }, {}]) },
    ['首尔 1时5分'],
  ],
  [
    'an extra entry',
    {
      flightInfos: '',
      extra: JSON.stringify([{ key: 'flightInfoItem', value: JSON.stringify({ flightInfos: legs }) }]),
    },
    expected,
  ],
  ['a damaged record', { flightInfos: '[{', extra: '{' }, []],
  ['a single leg', { flightInfos: legs.slice(2) }, []],
])('changes of planes are read from %s', (_, data, transfers) => expect(transfersOf(data)).toEqual(transfers))
