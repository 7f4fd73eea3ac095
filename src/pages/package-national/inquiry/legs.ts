/*
 * Makes the legs of an inquiry and the form rows in which they are filled in. Flights and stays
 * share one record type and are told apart by their typeId. The row builders take the position of
 * a leg in its list and work it into the names and messages of its rows. A row gets the leg handed
 * in with each call, and choosing writes into that same object; a day is held against the other
 * day of the leg while it is being chosen.
 */
import type { InquiryLeg } from '@/api/records/inquiry'
import { chooseCityAnywhere, cityKind } from '@/components/city/city'
import { chooseDay } from '@/components/date/choose-days'
import type { FormRow } from '@/components/form/rows'
import { format, lazyTextsOf, textsOf } from '@/locales'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { dayAndWeekday } from '@/utils/day-text'

/** The flights and stays of an inquiry: what there is to say of each. */

/** Sent and compared as they stand, whatever language the app speaks. */
export const flightTypes = { single: '单程', round: '往返', multiple: '多程' } as const
const kindOfLeg = { flight: '0', stay: '1' } as const

/**
 * Fields start as empty strings, which the date limits and checks take for "not chosen yet". The
 * given values come last and win, even a key that is present but undefined.
 */
const leg = (values: Partial<InquiryLeg>): InquiryLeg => ({
  typeId: kindOfLeg.flight,
  flightType: '',
  departureLocation: '',
  destination: '',
  departureDate: '',
  returnDate: '',
  checkInDate: '',
  checkOutDate: '',
  ...values,
})
export const newFlight = (flightType: string, values: Partial<InquiryLeg> = {}): InquiryLeg =>
  leg({ flightType, ...values })
export const newStay = (values: Partial<InquiryLeg> = {}): InquiryLeg =>
  leg({ typeId: kindOfLeg.stay, ...values })

/**
 * The typeId is made a string first, so the number 0 counts as a flight just as '0' does.
 */
export const isFlight = ({ typeId }: InquiryLeg): boolean => String(typeId) === kindOfLeg.flight
export const isStay = ({ typeId }: InquiryLeg): boolean => String(typeId) === kindOfLeg.stay

/** Nobody asks for the price of a day that is over: the journey then begins today. */
export function validDates(first = '', second = ''): [first: string, second: string] {
  // Days are compared as text, which puts them in the right order only because year, month and day
  // come in this order with leading zeros.
  const today = getNowFormatDate()
  const [start, end] = [first.slice(0, 10), second.slice(0, 10)]
  // A start that is over replaces the end as well: on 2026-05-10, the days 2026-05-09 and
  // 2026-06-01 become 2026-05-10 and 2026-05-11. An empty end stays empty, and without a start the
  // end is kept.
  return start && start < today ? [today, end && addDay(today)] : [start, end]
}

// ---- rows ----

type Row = FormRow<InquiryLeg>
/**
 * These two fields decide which rows a leg has, so no row edits them.
 */
type Field = Exclude<keyof InquiryLeg, 'typeId' | 'flightType'>

const text = textsOf('nationalInquiry')
const label = lazyTextsOf('nationalInquiry')
const ofTrip = lazyTextsOf('travel_apply')

/**
 * The name, such as flight-0-returnDate, is also put together by hand in the date checks of the
 * sheet, which point at a row with it. Change both together.
 */
const row = (
  field: Field,
  name: string,
  missing: () => string,
  rest: Pick<Row, 'label' | 'choose'>,
): Row => ({
  name: `${name}-${field}`,
  isRequired: true,
  missing,
  text: (leg) => leg[field],
  ...rest,
})

const chooseCityFor = (field: Field) => async (leg: InquiryLeg) => {
  const city = await chooseCityAnywhere({ typeId: cityKind.any })
  // An answer without a named city leaves the leg as it was.
  if (city?.name) leg[field] = city.name
}

/** Only a journey there and back has one; what was chosen before stays, in case it becomes one again. */
export const returnDateOf = ({ flightType, returnDate }: InquiryLeg): string =>
  flightType === flightTypes.round ? returnDate : ''

/** Of two days, the first can't be after the second; one that is still missing is in nobody's way. */
const dayRow = (
  field: Field,
  limit: { before: (leg: InquiryLeg) => string } | { after: (leg: InquiryLeg) => string },
  name: string,
  missing: () => string,
  rest: Pick<Row, 'label' | 'isShown'>,
): Row => ({
  ...row(field, name, missing, rest),
  text: (leg) => dayAndWeekday(leg[field]),
  choose: async (leg) => {
    const objection = ({ start: day }: { start: string }) => {
      // No text sorts before an empty one, so a first day that is still missing raises no
      // objection here. In the other direction every day sorts after an empty one, hence the extra
      // test of the last day below. Equal days pass both ways.
      if ('after' in limit) return day < limit.after(leg) ? text('endDateError') : undefined
      const last = limit.before(leg)
      return last && day > last ? text('startDateError') : undefined
    }
    // If no day comes back, the old one stays.
    leg[field] = (await chooseDay(leg[field], { objection })) ?? leg[field]
  },
})

/** Whoever is told what is missing counts from 1. */
const tips = (at: number) => (key: Parameters<typeof text>[0]) => () => format(text(key), [String(at + 1)])

/**
 * The position counts from 0: for 1, the names begin with flight-1 and the messages speak of
 * flight 2. The departure is limited through returnDateOf, so a return day left over from another
 * type of journey doesn't get in its way.
 */
export function flightRows(at: number): Row[] {
  const name = `flight-${at}`
  const tip = tips(at)
  return [
    row('departureLocation', name, tip('flightDepartureLocation'), {
      label: ofTrip('startCityLabel'),
      choose: chooseCityFor('departureLocation'),
    }),
    row('destination', name, tip('flightDestination'), {
      label: ofTrip('endCityLabel'),
      choose: chooseCityFor('destination'),
    }),
    dayRow('departureDate', { before: returnDateOf }, name, tip('flightDepartureDate'), {
      label: label('departureDateLabel'),
    }),
    dayRow('returnDate', { after: (leg) => leg.departureDate }, name, tip('flightReturnDate'), {
      label: label('arrivalDateLabel'),
      isShown: ({ flightType }) => flightType === flightTypes.round,
    }),
  ]
}

export function stayRows(at: number): Row[] {
  const name = `stay-${at}`
  const tip = tips(at)
  return [
    row('destination', name, tip('hotelDestination'), {
      label: label('stayCity'),
      choose: chooseCityFor('destination'),
    }),
    dayRow('checkInDate', { before: (leg) => leg.checkOutDate }, name, tip('hotelCheckInDate'), {
      label: label('checkInDateLabel'),
    }),
    dayRow('checkOutDate', { after: (leg) => leg.checkInDate }, name, tip('hotelCheckOutDate'), {
      label: label('checkOutDateLabel'),
    }),
  ]
}
