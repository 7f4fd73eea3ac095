/*
 * Finds the applications that an order can go on with and examines the one that is picked.
 * `getApplyOrderList` fetches one list per traveller, keeps what they share and narrows that by
 * kind, recuperation and, for some flight changes, rank. `judge` then reads a single row afresh
 * and returns it with any objection. Both work from the same question and keep nothing between
 * calls.
 */
import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { existing } from '@/api/refusal'
import { asksForFlights, onlyTheir } from './bookable'
import { loginContext } from '@/session'
import { applicationKinds } from '@/utils/application-kinds'
import { readToBook } from '@/utils/application-to-book'
import { applyType, billTypeTravel } from '@/utils/common'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { isAllowOrderFlightNoAprv } from '@/utils/flight/flightUtil'
import { objectionToBooking, tripRules } from '@/utils/gates/booking-rules'
import type { Objection } from '@/utils/gates/gate'
import type { BookingKind } from '@/utils/gates/travel-tools'

/** What a hotel booking, or the change of a flight or train, says about itself. */
export interface ApplyQuestion {
  billTypeID?: Id
  /**
   * Without it `judge` returns the row unread and without an objection.
   */
  fromFlg?: BookingKind
  /** All of them have to travel on it. */
  passengers?: Traveller | Traveller[]
  applyInfo?: TravelApply
  /** The order that is changed. */
  orderId?: Id
  orderDate?: { startDate?: string; endDate?: string }
  /** Some ranks fly only if the application asked for it. */
  isOpenBookFlight?: unknown
}

const takers = applicationKinds.filter((kind) => kind.takesOrders).map((kind) => kind.applyType)

/** The applications that the order can go on with. One booked for recuperation stays with recuperation. */
export async function getApplyOrderList(question: ApplyQuestion): Promise<TravelApply[]> {
  const { billTypeID, fromFlg, orderId, orderDate, isOpenBookFlight } = question
  const { loginOrgId: cid, userId } = loginContext()
  // One traveller, several or none will do. With none the person logged in stands in, so there is
  // at least one list and `first!` holds.
  const named = [question.passengers ?? []].flat()
  const travellers = named.length ? named : [loginContext()]
  const isFlightChange = looseEqual(billTypeID, billTypeTravel.flightChange)
  // The lists are compared with each other, hence the large page: a shared application cut off
  // from one of them would drop out of the result.
  const applicationsOf = async ({ userId: travelerId }: { userId: Id }) =>
    existing(
      await read.getTravelApplyListForHomePage({
        cid,
        userId,
        travelerId,
        model: 'selected',
        applyTypeList: takers,
        pageNum: 0,
        pageSize: 10000,
        ...(fromFlg && { fromSource: fromFlg }),
        ...orderDate,
      }),
    )
  // None of the three needs another's answer, so they run side by side. The rank that counts is
  // the first traveller's.
  const [[first, ...others], isForRecuperation, isBoundRank] = await Promise.all([
    Promise.all(travellers.map(applicationsOf)),
    orderId && read.isRecuperationByOrderId({ cid, id: orderId }).then(isRecuperation),
    isFlightChange && isOn(isOpenBookFlight) && fliesOnlyIfAskedFor(travellers[0]!),
  ])

  // Without an `orderId` there is no answer on recuperation; `!!` makes that false, so a new order
  // is offered no recuperation applications.
  const suitable = first!.filter(
    ({ id, applyType: kind }) =>
      others.every((theirs) => theirs.some((one) => looseEqual(one.id, id))) &&
      codeIs(kind, ...takers) &&
      codeIs(kind, applyType.recuperation) === !!isForRecuperation,
  )
  // `filter` can't wait for promises, so the answers are collected first and matched by position.
  // `asksForFlights` may read a whole application, which is spared where no rank binds.
  const areOpen = await Promise.all(suitable.map((one) => !isBoundRank || asksForFlights(one)))
  return suitable
    .filter((_, at) => areOpen[at])
    .flatMap((application) =>
      looseEqual(billTypeID, billTypeTravel.hotel) ? (onlyTheir(application, travellers) ?? []) : application,
    )
}

/** The application as it stands now, and what speaks against it; the list tells neither its tools nor everybody's rank. */
export async function judge(
  row: TravelApply,
  { fromFlg: kind, passengers = [] }: ApplyQuestion,
): Promise<{ application: TravelApply; objection?: Objection }> {
  if (!kind) return { application: row }
  const application = await readToBook(row, kind)
  // Only those who are both on the application and among the passengers are judged; without
  // passengers that is nobody.
  const people = (application.travelApplyUsers ?? []).filter(({ userId }) =>
    [passengers].flat().some((one) => looseEqual(one.userId, userId)),
  )
  return { application, objection: await objectionToBooking({ kind, application, people }, tripRules) }
}

const isRecuperation = (order: { result?: Id } | null): boolean =>
  codeIs(order?.result, applyType.recuperation)

/**
 * Only an id without a name costs a request.
 */
async function fliesOnlyIfAskedFor({ rankId, rankName }: Partial<Traveller>): Promise<boolean> {
  // Guests have none.
  if (rankName || isNullOrUndefined(rankId)) return isAllowOrderFlightNoAprv({ rankName })
  const data = await read.getRankById({ cid: loginContext().loginOrgId, id: rankId })
  return isAllowOrderFlightNoAprv({ rankName: data?.name })
}
