/*
 * Checks which pages a year gives, what their lines say once filled in, and how a line is split
 * and typed out. The first test looks at page names alone; the later ones go through the real
 * locale texts, so a change of wording there can fail them. The figures are chosen so that each
 * expected difference can be worked out by hand.
 */
import { expect, test } from 'vitest'
import { badgesOf, pageNames, piecesOf, reportPages, typed } from './report-pages'

test.each([
  ['no order', { orderTotalCount: 0 }, ''],
  [
    'neither flights nor trains',
    { flightTotalCount: 0, trainTotalCount: '0' },
    '-two-one -three-three -five-one',
  ],
  ['as many of both', { flightTotalCount: 3, trainTotalCount: '3' }, '-two-three -three-three -five-one'],
  [
    'a hotel without its longest stay',
    { trainTotalCount: 2, hotelSameName: '江畔酒店' },
    '-two-two -five-one',
  ],
  [
    'all of it',
    {
      flightTotalCount: 4,
      hotelSameName: '江畔酒店',
      hotelLiveCountMax: 5,
      flightSameAirlineName: '晴空航空',
      travelDayCountLastYear: 27,
      applyTravelCityCountLastYear: 4,
      flightTogetherName: '何琳',
    },
    '-two-two -three-four -four -five-two',
  ],
])('the pages of a year with %s', (_, year, expected) => {
  // A row's own orderTotalCount comes later in the spread and wins, which is how the first row
  // gets no pages.
  const names = pageNames({ orderTotalCount: 1, ...year }).join(' ')
  expect(names).toBe(expected && `-one ${expected} -six -seven`)
})

/**
 * Trains, hotels and applyTravelCount are left out on purpose: lines and badges that need them
 * have to disappear.
 */
const year = {
  orderTotalCount: 9,
  flightTotalCount: 4,
  travelDayCount: 32,
  travelDayCountLastYear: 27,
  applyTravelCityCount: 7,
  applyTravelCityCountLastYear: 4,
  flightTogetherName: '何琳',
  travelDayMaxTogetherName: '何琳',
  exceedPercent: 81,
}
/**
 * A change given as undefined still overwrites the figure, so a test can take one away.
 */
const pageOf = (name: string, changes = {}) =>
  reportPages({ ...year, ...changes }).find((one) => one.name === name)!

test('lines tell the figures that there are, and the quotation fits them', () => {
  // 7 - 4 cities gives 3 more, 32 - 27 days gives 5 more.
  expect(pageOf('-four').lines).toEqual(['与2023年相比，您在2024年多去了3座城市', '外出天数多了5天，共32天'])
  expect(pageOf('-four', { travelDayCount: undefined }).lines).toEqual([
    '与2023年相比，您在2024年多去了3座城市',
  ])
  expect(
    pageOf('-one', { firstTravelDate: '2024-01-08 00:00:00', firstTravelCity: '上海' }).lines[1],
  ).toContain('01月08日')
  // 27 days in both years is a difference of 0, which has a quotation of its own.
  expect(pageOf('-four', { travelDayCount: 27 }).lastLine).toContain('在熟悉的旅途')
  expect(pageOf('-five-two').lines).toEqual(['过去一年里，何琳是与您并肩最频繁、共度时光最长的旅伴'])
  expect(pageOf('-six').lines).toEqual(['您的足迹遍布7座魅力之城', '云端诗行中，您乘坐飞机划过4次天际'])
  expect(pageOf('-seven').lastLine).toBe('“您今年出差天数超全司81%的人”')
  expect(pageOf('-seven', { exceedPercent: undefined }).lastLine).toBe('')
  expect(badgesOf(year, true).map(({ value }) => value)).toEqual(['出差天数32天', '超过全司81%的人'])
})

test('figures stand out whole, the longer one first, also while they are typed', () => {
  const pieces = piecesOf('从西安北到西安', ['西安北', '西安'])
  expect(pieces.map(({ text, isKeyword }) => (isKeyword ? `[${text}]` : text)).join('')).toBe(
    '从[西安北]到[西安]',
  )
  // Three characters cover the first piece and two of the next one's three; the rest is dropped.
  expect(typed(pieces, 3).map(({ text }) => text)).toEqual(['从', '西安'])
})
