import { codeIs } from '@/api/result'
import { objectionToCities, readCityLimit, type Place } from '@/components/booking/city-limit'
import type { RankControl } from '@/components/booking/rank-control/use-rank-control'
import type { Step } from '@/components/form/checks'
import { getLan, type TextKey } from '@/locales'
import { orderTypeId } from '@/utils/common'
import type { DatedKind } from '@/utils/gates/booking-dates'
import { bookingRules, objectionToBooking } from '@/utils/gates/booking-rules'
import { refuse } from '@/utils/gates/gate'
import { withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import type { TripBasis } from './use-trip-basis'

/** What must be right before anything is looked for, whatever it is: who travels, on what grounds, and to where. */
export interface TripSearch {
  basis: TripBasis
  rankControl: RankControl
  /** A hotel has only a destination. */
  from?: Place
  to?: Place
}

const texts: Record<DatedKind, Record<'noGrounds' | 'noPassengers', TextKey>> = {
  flight: { noGrounds: 'book_flight.message.selectApply', noPassengers: 'book_flight.selectPassenger' },
  train: { noGrounds: 'book_train.selectApplyTip', noPassengers: 'book_train.selectPassenger' },
  hotel: { noGrounds: 'book_hotel.message.selectApply', noPassengers: 'book_hotel.selectPassenger' },
}

const lacksGrounds: Step<TripSearch> = async ({ basis }) =>
  !(await withLoading(basis.hasGrounds())) && { text: getLan(texts[basis.kind].noGrounds) }

export const lacksPassengers: Step<Pick<TripSearch, 'basis'>> = ({ basis }) =>
  !basis.passengers.length && { text: getLan(texts[basis.kind].noPassengers) }

/**
 * The day may have been filled in, so that nobody has tapped on it. Whoever gets home late books his ticket after the trip:
 * unless the company forbids other days, the order asks about it at most.
 */
export const isTooLate: Step<Pick<TripSearch, 'basis'>> = ({ basis }) =>
  (basis.kind === 'hotel' || codeIs(basis.settings.control, 2)) && !basis.isOpenToBook() && 'told'

/** What the platform knows is asked at once, and told in its order. */
export const isRefused: Step<TripSearch> = async ({ basis, rankControl, from, to }) => {
  const { kind, application, passengers: people } = basis
  const [objection, limit] = await withLoading(
    Promise.all([
      objectionToBooking({ kind, application, people }, bookingRules),
      retryOnce(() => readCityLimit(application, { kind, from, to })),
    ]),
  )
  if (objection) return refuse(objection) || 'told'

  const userIds = people.map(({ userId }) => userId)
  if (userIds.length > 1 && !(await rankControl.passes(orderTypeId[kind], userIds))) return 'told'
  return objectionToCities(kind, limit, application)
}

export const tripSteps: Step<TripSearch>[] = [lacksGrounds, isTooLate, lacksPassengers, isRefused]

/** For whom and on what grounds, as the pages after the search read it. */
export const groundsOf = (basis: TripBasis) => ({
  passengers: [...basis.passengers],
  isBookOther: basis.isBookOther(),
  applyOrder: basis.application,
  ...(basis.way === 'emergency' && { isEmergencyQuery: true }),
  ...(basis.way === 'query' && { isOnlyQuery: true }),
})
