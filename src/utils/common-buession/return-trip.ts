import { read } from '@/api/read'
import type { Passenger, TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import type { pageNav } from '@/platform/navigation'
import type { LoginContext } from '@/session'
import { completeToBook } from '@/utils/application-to-book'
import { applyState, newDate, orderTypeId } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { objectionToBooking, tripRules } from '@/utils/gates/booking-rules'
import { gate, refuse } from '@/utils/gates/gate'
import { withLoading } from '@/utils/ModalsManager'
import { creditControl, returnTrips } from '@/utils/company-settings/who-may-book'
import { readSettings } from '@/utils/settings'

/** Books the way back of a flight or a train, against the application of the way there. */

interface BookedPassenger extends Passenger {
  userName?: string
  email?: string
}

/** The cities stand in either record; `exDataMap` goes first. */
interface Cities {
  aCityName?: string
  aCityId?: Id
  dCityName?: string
  dCityId?: Id
}

export interface BookedTrip extends Cities {
  applyId?: Id
  typeId: Id
  orderStatus?: Id
  /** yyyy-MM-dd */
  endDate: string
  /** An order for one person describes the traveller here; an order for several has a list. */
  exDataMap: Cities &
    BookedPassenger & {
      isInternational?: Id
      passengerList?: BookedPassenger[]
      passengerName?: string
      passengerMobile?: string
      replaceRankId?: Id
    }
  /** What the check has found. */
  travelApply?: TravelApply
}

/** The booking page's rules. */
interface DateChecker<Page> {
  checkInRange(day: string, page: Page): unknown
}

/** Whether the platform offers return trips at all. */
export async function getOpenReturnOrder(): Promise<boolean> {
  return (await readSettings({ isOpen: returnTrips })).isOpen
}

/** Whether the order's application can still be booked against. The application found is put into the order. */
const checkRelatedApply = gate(async (order: BookedTrip, user: LoginContext) => {
  if (!order.applyId) return { text: getLan('notRelevanceTravleApplyTip') }
  const table = { isCreditControlled: creditControl } as const
  const { isCreditControlled } = await readSettings(table, { cid: user.loginOrgId, from: 'control' })

  const application = await read.getTravelApplyById({ id: order.applyId })
  const isUsable =
    codeIs(application?.state, applyState.inEffect) ||
    (isCreditControlled && codeIs(application?.state, applyState.inReview))
  if (!application || !isUsable) return { text: getLan('travelNotUseTip') }
  const kind = codeIs(order.typeId, orderTypeId.flight) ? 'flight' : 'train'
  order.travelApply = await completeToBook(application, kind)
  return true
})

export async function goBookReturnTrip([order, user, navigator, isForSeveral = false]: [
  order: BookedTrip,
  user: LoginContext,
  navigator: Pick<typeof pageNav, 'navigateTo'>,
  isForSeveral?: boolean,
]): Promise<void> {
  if (!(await withLoading(checkRelatedApply(order, user), getLan('loading')))) return
  const isFlight = codeIs(order.typeId, orderTypeId.flight)
  const travelApply = wayBack(order)
  const wish = {
    kind: isFlight ? ('flight' as const) : ('train' as const),
    application: travelApply,
    people: travelApply.travelApplyUsers ?? [],
  }
  const refused = wish.people.length
    ? await withLoading(objectionToBooking(wish, tripRules), getLan('loading'))
    : { text: '出行人已不在该申请单中，不能预订返程。' }
  if (refused) return void refuse(refused)
  const fastBook = {
    isFastBook: true,
    isReturnBtn: true,
    travelApply,
    isNational: codeIs(order.exDataMap.isInternational, 1),
    /** Milliseconds of the day proposed; the page's own rules may have asked the person about it. */
    async setDate<Page>(checker: DateChecker<Page>, page: Page): Promise<number> {
      const day = later(addDay(order.endDate, 1), addDay(getNowFormatDate(), 1))
      await checker.checkInRange(day, page)
      return newDate(day)!.getTime()
    },
    selectPassenger: isForSeveral,
    forbiddenPassenger: !isForSeveral,
  }
  const page = isFlight ? 'flight/book-flight/book-flight' : 'train/book-train/book-train'
  await navigator.navigateTo({ url: `/src/pages/package-${page}`, params: { fastBook } })
}

const later = (a: string, b: string): string => (a > b ? a : b)

/** The application with its cities exchanged. */
function wayBack(order: BookedTrip): TravelApply {
  const known = <Name extends keyof Cities>(name: Name): Cities[Name] => order.exDataMap[name] || order[name]
  const application: TravelApply = JSON.parse(JSON.stringify(order.travelApply))
  return {
    ...application,
    startCity: known('aCityName'),
    startCityCode: known('aCityId'),
    startParentCityCode: known('aCityId'),
    endCity: known('dCityName'),
    endCityCode: known('dCityId'),
    endParentCityCode: known('dCityId'),
    travelApplyUsers: whoReturns(order, application),
  }
}

/** Of those whom the application names, only who has a ticket there. The application knows more of them than the order. */
function whoReturns(order: BookedTrip, { travelApplyUsers: all = [] }: TravelApply): Passenger[] {
  const booked = travellersOf(order)
  if (!all.length) return booked
  const returning = all.filter((one) => booked.some(({ userId }) => looseEqual(userId, one.userId)))
  // Not every record says who is who.
  const areKnown = [booked, all].every((people) => people.some(({ userId }) => !isNullOrUndefined(userId)))
  return areKnown ? returning : all
}

function travellersOf({ exDataMap: known }: BookedTrip): BookedPassenger[] {
  if (known.passengerList) {
    return known.passengerList.map((person) => ({
      ...person,
      userCnName: person.userCnName || person.userName,
    }))
  }
  const { idNumber, costCenterName, costCenterId, rankName, userId, sex, compName, email } = known
  return [
    {
      userCnName: known.passengerName,
      mobilePhone: known.passengerMobile,
      rankId: known.rankId || known.replaceRankId,
      idNumber,
      costCenterName,
      costCenterId,
      rankName,
      userId,
      sex,
      compName,
      email,
    },
  ]
}
