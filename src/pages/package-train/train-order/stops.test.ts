/*
 * Checks which stops toStops marks as ends of the journey or as outside it, and how it writes
 * their times.
 */
import { expect, it } from 'vitest'
import { toStops } from './stops'

const stops = ['天津', '北京', '济南', '南京', '上海'].map((stationName, at) => ({
  stationName,
  stationNo: at + 1,
  arriveTime: at ? `0${at}30` : '----',
  startTime: `0${at}35`,
}))
/**
 * Draws each stop as one character; the reversed input shows that toStops sorts by stationNo.
 */
const shape = (from: string, to: string) =>
  toStops(stops.toReversed(), from, to)
    .map(({ isEnd, isOutside }) => (isEnd ? '|' : isOutside ? '.' : '-'))
    .join('')

it.each([
  ['北京', '南京', '.|-|.'],
  ['南京', '北京', '.|-|.'],
  ['北京南', '南京', '|--|.'],
  ['北京', '上海虹桥', '.|--|'],
])('from %s to %s', (from, to, expected) => expect(shape(from, to)).toBe(expected))

it('digits are a time, dashes stay', () => {
  expect(toStops(stops, '北京', '上海')[0]).toMatchObject({ arrives: '----', leaves: '00:35' })
})
