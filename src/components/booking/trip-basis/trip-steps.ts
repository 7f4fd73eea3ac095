import { objectionToCities, readCityLimit, type Place } from '@/components/booking/city-limit'
import type { RankControl } from '@/components/booking/rank-control/use-rank-control'
import type { Step } from '@/components/form/checks'
import { getLan, type TextKey } from '@/locales'
import { loginContext } from '@/session'
import { orderTypeId } from '@/utils/common'
import type { DatedKind } from '@/utils/gates/booking-dates'
import { refuse } from '@/utils/gates/gate'
import {
  checkConsumptionConfirm,
  checkOverdueReimbursement,
  checkUserFinishApplyConfirm,
  countUnconfirmed,
} from '@/utils/gates/unfinished-business'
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

const lacksPassengers: Step<TripSearch> = ({ basis }) =>
  !basis.passengers.length && { text: getLan(texts[basis.kind].noPassengers) }

// ---- what the platform knows, asked at once and told in its order ----

/** Who hasn't confirmed what he or she has used, and so books nothing; '' when nobody. */
export async function unconfirmedText({ passengers, settings }: TripBasis): Promise<string> {
  if (!settings.isOrderConfirmed || !settings.isLockedUntilConfirmed) return ''
  const names = await Promise.all(
    passengers.map(async (one) => ((await countUnconfirmed(one)) ? (one.userCnName ?? '') : '')),
  )
  const who = names.filter(Boolean).join('、')
  return who && `${getLan('home.overTimeUserTip')}【${who}】${getLan('home.overTimeNoConfirmTip')}`
}

const isRefused: Step<TripSearch> = async ({ basis, rankControl, from, to }) => {
  const { kind, application } = basis
  const { loginOrgId: cid, mobilePhone, userId: ownId } = loginContext()
  const people = [...basis.passengers]
  const phones = people.flatMap((one) => one.mobilePhone || [])
  const [unconfirmed, overdue, limit, ...business] = await withLoading(
    // Nobody taps again and again because one of five answers is lost.
    Promise.all([
      retryOnce(() => unconfirmedText(basis)),
      retryOnce(() => checkOverdueReimbursement(phones, cid, mobilePhone, true)),
      retryOnce(() => readCityLimit(application, { kind, from, to })),
      retryOnce(() => checkUserFinishApplyConfirm.rule(people, cid, ownId)),
      retryOnce(() => checkConsumptionConfirm.rule(people, cid, ownId)),
    ]),
  )
  if (unconfirmed) return { text: unconfirmed }
  if (overdue) return { text: overdue }
  const unfinished = business.find((answer) => typeof answer === 'object')
  if (unfinished) return refuse(unfinished) || 'told'

  const userIds = people.map(({ userId }) => userId)
  if (userIds.length > 1 && !(await rankControl.passes(orderTypeId[kind], userIds))) return 'told'
  return objectionToCities(kind, limit, application)
}

export const tripSteps: Step<TripSearch>[] = [lacksGrounds, lacksPassengers, isRefused]

/** For whom and on what grounds, as the pages after the search read it. */
export const groundsOf = (basis: TripBasis) => ({
  passengers: [...basis.passengers],
  isBookOther: basis.isBookOther(),
  applyOrder: basis.application,
  ...(basis.way === 'emergency' && { isEmergencyQuery: true }),
  ...(basis.way === 'query' && { isOnlyQuery: true }),
})
