/*
 * Turns the figures of a year into pages of text, into badges, and into pieces that can be typed
 * out one character at a time. pageNames picks the pages, contentsOf supplies the values for each,
 * and reportPages puts them into the locale's texts and drops the lines that lack a value. The
 * inserted values go along as keywords, by which piecesOf later finds them again in the finished
 * line; typed then cuts those pieces to a length. Nothing is kept between calls.
 */
import type { YearReport } from '@/api/records/year-report'
import { format, getLan, textFor, textsOf } from '@/locales'
import { orderTypeId } from '@/utils/common'
import { codeIs } from '@/api/result'
import { formatDate, isValidDate, readDate } from '@/utils/date-format'

/** One page of the story: what is typed out, which figures stand out in it, and the quotation that closes it. */
export interface ReportPage {
  name: string
  lines: string[]
  /** Longest first, so that a name isn't taken for a shorter one with which it begins. */
  keywords: string[]
  lastLine: string
  /** Where its lines speak of something else than the pages of its place do. */
  icon?: string
}

type Value = string | number | null | undefined
const text = textsOf('year_report')
/**
 * Zero counts as missing, also as the text '0'; a name passes, because Number gives NaN for it,
 * which isn't 0.
 */
const isSet = (value: unknown): boolean => !!value && Number(value) !== 0
/**
 * Counts may come as texts, and pageNames compares them with !==, so '3' must become 3 first.
 * Whatever isn't a number becomes 0.
 */
const number = (value: unknown): number => Number(value ?? 0) || 0
/**
 * Null and an empty array both give '', which isSet rejects, so the line or badge goes.
 */
const list = (names: readonly string[] | string | null | undefined): string =>
  typeof names === 'string' ? names : (names ?? []).join('、')

/** Which pages somebody's year gives, in their order; none without an order. */
export function pageNames(year: YearReport): string[] {
  if (!(number(year.orderTotalCount) > 0)) return []
  const [flights, trains] = [number(year.flightTotalCount), number(year.trainTotalCount)]
  // The order here must match the names on the left, since map keeps positions.
  const [isSame, isLong, isFlown] = [
    year.hotelSameName,
    year.hotelLiveCountMax,
    year.flightSameAirlineName,
  ].map(isSet)
  // A page that doesn't apply is false here and is filtered out at the end. The third place stays
  // empty if only one of the two hotel figures is there, because its texts need both or neither.
  return [
    '-one',
    !flights && !trains ? '-two-one' : flights !== trains ? '-two-two' : '-two-three',
    isSame === isLong &&
      (isSame ? (isFlown ? '-three-four' : '-three-one') : isFlown ? '-three-two' : '-three-three'),
    isSet(year.travelDayCountLastYear) && isSet(year.applyTravelCityCountLastYear) && '-four',
    isSet(year.flightTogetherName) || isSet(year.travelDayMaxTogetherName) ? '-five-two' : '-five-one',
    '-six',
    '-seven',
  ].filter((name) => name !== false)
}

/**
 * Fills each page's texts. The locale's list holds the lines first and the quotation last, and
 * values[place] belongs to the line at the same place.
 */
export const reportPages = (year: YearReport): ReportPage[] =>
  pageNames(year).map((name) => {
    const given = getLan<readonly string[]>(`year_report.allText.${name}` as 'year_report.allText.-one', [])
    // A page without an entry, such as '-five-one', has no gaps to fill, and its lines pass the
    // filter because every() is true for an empty list.
    const { values, first, last, icon } = contentsOf[name]?.(year) ?? { values: [] }
    // The lines are numbered before the filter runs; otherwise a dropped line would shift the
    // values of those after it.
    const lines = [first ?? given[0] ?? '', ...given.slice(1, -1)]
      .map((line, place) => ({ line, filled: values[place] ?? [] }))
      // A sentence without its figure says nothing.
      .filter(({ filled }) => filled.every(isSet))
    return {
      name,
      lines: lines.map(({ line, filled }) => format(line, filled)),
      keywords: lines.flatMap(({ filled }) => filled.map(String)).toSorted((a, b) => b.length - a.length),
      lastLine: last ?? given.at(-1) ?? '',
      icon,
    }
  })

interface Contents {
  /** What fills the gaps of each line. */
  values: Value[][]
  /** In place of the first line, or of the last. */
  first?: string
  /**
   * An empty text counts as a replacement and leaves the page without a quotation; only undefined
   * keeps the locale's own.
   */
  last?: string
  icon?: string
}

/**
 * One entry per page with gaps, its values in the order of the locale's lines. A line is taken out
 * by giving it [''], as '-five-two' does when one person is both companions and a single sentence
 * names them.
 */
const contentsOf: Record<string, (year: YearReport) => Contents> = {
  '-one': (year) => ({ values: [[], [dayOf(year.firstTravelDate), year.firstTravelCity]] }),
  '-two-one': () => ({ values: [['机票', '火车票']] }),
  '-two-two': (year) => {
    // Equal counts never get here, as pageNames sends them to '-two-three'.
    const isFlying = number(year.flightTotalCount) > number(year.trainTotalCount)
    return {
      values: [[timeOf(year), isFlying ? '飞机' : '火车'], longestOf(year)],
      icon: isFlying ? 'plane' : undefined,
    }
  },
  '-two-three': (year) => ({ values: [['飞机', '火车'], [timeOf(year)], longestOf(year)] }),
  '-three-one': (year) => ({ values: [[year.hotelSameName], [year.hotelLiveMaxName]] }),
  '-three-two': (year) => ({ values: [[year.flightSameAirlineName]], icon: 'plane' }),
  '-three-three': () => ({ values: [['酒店', '机票']] }),
  '-three-four': (year) => ({
    values: [[year.hotelSameName], [year.hotelLiveMaxName], [year.flightSameAirlineName]],
  }),
  '-four': comparedToLastYear,
  '-five-two': ({ flightTogetherName: flown, travelDayMaxTogetherName: spent }) =>
    flown === spent
      ? { values: [[flown], ['']], first: text('pageFiveFirstLine'), last: text('pageFiveLastLine') }
      : { values: [[flown], [spent]] },
  '-six': (year) => ({
    values: [
      [year.applyTravelCityCount],
      [year.flightTotalCount],
      [year.trainTotalCount],
      [year.hotelTotalCount],
    ],
    icon: isSet(year.flightTotalCount) ? undefined : isSet(year.trainTotalCount) ? 'train' : 'hotel',
  }),
  '-seven': (year) => ({
    values: [
      [year.travelUserCount],
      [list(year.hotCityNameList)],
      [list(year.hotAirlineNameList)],
      [list(year.hotHotelNameList)],
    ],
    last: comparedToOthers(year),
  }),
}

/**
 * Picks the quotation by whether there are applied trips to mention beside the percentage. Without
 * a percentage it is '', not undefined, so that reportPages doesn't fall back on the locale's text
 * with its gap unfilled.
 */
function comparedToOthers({ applyTravelCount, exceedPercent }: YearReport): string {
  if (!isSet(exceedPercent)) return ''
  return isSet(applyTravelCount)
    ? format(text('pageSevenLastLine'), [applyTravelCount, exceedPercent])
    : format(text('pageSevenNotApplyLastLine'), [exceedPercent])
}

const timeOf = ({ usualTime }: YearReport): string | undefined =>
  textFor('year_report.timeDistribution', usualTime ?? '')

/** Platforms write it out, or give the date with a time. */
const dayOf = (date: string | null | undefined): string =>
  date && isValidDate(readDate(date)) ? formatDate(date, 'MM月dd日') : (date ?? '')

/**
 * The four values fill one line, so a trip that lacks a city or its duration loses the whole
 * sentence. Any type but the train's is told as a flight.
 */
const longestOf = ({ longestTrip: trip }: YearReport): Value[] => [
  trip && (codeIs(trip.typeId, orderTypeId.train) ? '火车' : '飞机'),
  trip?.startCity,
  trip?.endCity,
  trip?.duration,
]

/**
 * Tells the difference from last year in words. It has to remain a function declaration:
 * contentsOf refers to it while the module loads, before this place is reached, and a const would
 * throw there.
 */
function comparedToLastYear(year: YearReport): Contents {
  const cities = number(year.applyTravelCityCount) - number(year.applyTravelCityCountLastYear)
  // A missing figure counts as 0 here, so 27 days last year would give -27; areDaysKnown keeps
  // that out of the text.
  const days = number(year.travelDayCount) - number(year.travelDayCountLastYear)
  // The sign goes into the word and the amount into the gap: 3 with '去了#座城市' gives '多去了3座城市', -2
  // gives '少去了2座城市'.
  const more = (difference: number, unit: string) =>
    `${difference > 0 ? '多' : '少'}${unit.replace('#', String(Math.abs(difference)))}`
  // A year whose figure is missing was not one without a journey.
  const areCitiesKnown = isSet(year.applyTravelCityCount)
  const areDaysKnown = isSet(year.travelDayCount)
  const citiesText = cities ? more(cities, '去了#座城市') : '去了同样多的城市'
  const daysText = days ? more(days, '了#天') : '不变'
  return {
    values: [
      [areCitiesKnown ? citiesText : ''],
      areDaysKnown ? [daysText, `共${number(year.travelDayCount)}天`] : [''],
    ],
    last:
      days > 0 || !areDaysKnown ? undefined : text(days ? 'pageFourLastLine' : 'pageFourNoChangeLastLine'),
  }
}

/** A badge of the last page: what it stands for, and its figure. */
export interface YearBadge {
  icon: string
  label: string
  value: string
}

/** The year in four badges: the person's own, or the company's for whoever hasn't travelled. */
export function badgesOf(year: YearReport, isOwn: boolean): YearBadge[] {
  // These labels have a gap for the figure, unlike the company's, so label and figure become one
  // text below.
  const own: [string, string, Value][] = [
    ['luggage', text('applyTravelCountLabel'), year.applyTravelCount],
    ['calendar', text('travelDayCountLabel'), year.travelDayCount],
    ['map-pin', text('travelEndCityMoreLabel'), year.travelEndCityMore],
    ['star', text('exceedPercentLabel'), year.exceedPercent],
  ]
  // The unit is added only to a figure that is set; 'undefined人次' would count as set and pass the
  // filter.
  const company: [string, string, Value][] = [
    [
      'luggage',
      text('travelUserCountLabel'),
      isSet(year.travelUserCount) ? `${year.travelUserCount}人次` : '',
    ],
    ['map-pin', text('hotCityNameListLabel'), list(year.hotCityNameList)],
    ['plane', text('hotAirlineNameListLabel'), list(year.hotAirlineNameList)],
    ['hotel', text('hotHotelNameListLabel'), list(year.hotHotelNameList)],
  ]
  // Figures that are missing or zero are dropped before formatting, so there may be fewer than
  // four badges, or none.
  return (isOwn ? own : company)
    .filter(([, , value]) => isSet(value))
    .map(([icon, label, value]) =>
      isOwn ? { icon, label: '', value: format(label, [value]) } : { icon, label, value: String(value) },
    )
}

export interface Piece {
  text: string
  isKeyword: boolean
}

/** A line in pieces, the figures apart. */
export function piecesOf(line: string, keywords: readonly string[]): Piece[] {
  const pieces: Piece[] = []
  for (let at = 0; at < line.length;) {
    // The first match wins, hence the order of the keywords: with '西安' ahead of '西安北', the last
    // character would be left outside. An empty keyword would match everywhere without moving on,
    // and the loop would never end.
    const keyword = keywords.find((one) => one && line.startsWith(one, at))
    const piece = keyword ?? line[at]!
    const before = pieces.at(-1)
    // Plain characters join the plain piece before them. Keywords stay separate even when they
    // touch.
    if (!keyword && before && !before.isKeyword) before.text += piece
    else pieces.push({ text: piece, isKeyword: !!keyword })
    at += piece.length
  }
  return pieces
}

/** So much of the pieces as has been typed. */
export function typed(pieces: readonly Piece[], count: number): Piece[] {
  // The count runs on across pieces. The line must be split whole and cut afterwards, or a figure
  // would stand out only once its last character had appeared.
  let left = count
  return pieces.flatMap((piece) => {
    // Once the count is used up, left turns negative, and slice would then count from the end and
    // show text too early.
    const text = piece.text.slice(0, Math.max(0, left))
    left -= piece.text.length
    return text ? [{ ...piece, text }] : []
  })
}
