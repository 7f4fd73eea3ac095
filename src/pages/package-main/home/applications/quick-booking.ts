import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import { codeIs } from '@/api/result'
import { checkIsExistRecuperationOrder } from '@/components/booking/apply-select/bookable'
import { format, getLan, type TextKey } from '@/locales'
import { loginContext } from '@/session'
import { applicationKind, type Bookable } from '@/utils/application-kinds'
import { applyType } from '@/utils/common'
import { isHasAuthor } from '@/utils/common-buession/menu-access'
import { dateRules, datesAreBound } from '@/utils/company-settings/dates'
import { carsAreOpen, creditControl, userForbidden } from '@/utils/company-settings/who-may-book'
import { isTooLateToBook } from '@/utils/gates/booking-dates'
import { checkAllUsersCreditAuditControl } from '@/utils/gates/booking-rules'
import { refuse } from '@/utils/gates/gate'
import { isPursued } from '@/utils/gates/pursued'
import type { BookingKind } from '@/utils/gates/travel-tools'
import { withLoading } from '@/utils/ModalsManager'
import { startBooking } from '@/utils/start-booking'
import { readOwnRecord } from '@/utils/login/login-context'
import type { Home } from '../home'
import type { HomeInfo } from '../home-info'

/** The words by which a role's functions are known. */
const rights: Record<BookingKind, TextKey> = {
  flight: 'message_center.msgType.flight',
  hotel: 'message_center.msgType.hotel',
  train: 'message_center.msgType.train',
  useCar: 'message_center.msgType.useCar',
}

/** What can be booked for a trip from its card on the home page. */
export const bookablesOf = ({ applyType: kind }: TravelApply, { info, grants }: Home): Bookable[] =>
  applicationKind(kind)
    .bookings.filter(grants)
    .filter((name) => name !== 'useCar' || info.data?.setting(carsAreOpen) !== false)
    .filter((name) => name === 'recuperation' || isHasAuthor(getLan(rights[name])))

/** An application in review is only good for bookings where the company trusts its travellers. */
export const isOpenForBooking = (application: TravelApply, info?: HomeInfo): boolean =>
  isPursued(application) && checkAllUsersCreditAuditControl(!!info?.setting(creditControl), application)

/** Whoever owes the settlement of earlier trips may be barred from everything about new ones. */
export async function isBarred(info: HomeInfo): Promise<boolean> {
  if (!info.setting(userForbidden)) return false
  const { loginOrgId: cid, userId } = loginContext()
  // The finance system knows people by a number that only their own record has.
  const isForbidden = await withLoading(async () => {
    const dxid = (await readOwnRecord())?.dxid
    // Outsiders have none, and nobody can ask about them.
    return !!dxid && read.getUserForbiddenCondition({ cid, userId, dxid })
  })
  if (!isForbidden) return false
  const name = info.user?.userCnName
  refuse({ text: format(getLan('home.notReimbursedOnTwoMonth'), [name]), button: getLan('iKnow') })
  return true
}

/**
 * Only where bookings are bound to applications. Stays for recuperation have the days of hotels; where a kind has none of its
 * own, those of cars count.
 */
export async function isTooLate(application: TravelApply, kind: Bookable, info: HomeInfo): Promise<boolean> {
  if (!info.setting(datesAreBound)) return false
  const dated = kind === 'recuperation' ? 'hotel' : kind
  const daysAfter = info.setting(dateRules[dated].daysAfter) ?? info.setting(dateRules.useCar.daysAfter)
  return isTooLateToBook(dated, application, daysAfter)
}

export async function book(application: TravelApply, kind: Bookable, { info }: Home): Promise<void> {
  const known = await info.known()
  const object = (text: TextKey) => void refuse({ text: getLan(text), button: getLan('iKnow') })
  const isStayMissing =
    codeIs(application.applyType, applyType.recuperation) &&
    kind !== 'recuperation' &&
    !(await withLoading(checkIsExistRecuperationOrder(application)))
  if (isStayMissing) return object('recuperation.orderRecuperationOrderTip')
  if (await isBarred(known)) return
  if (await withLoading(isTooLate(application, kind, known))) return object('home.overTimeNoOrder')
  return startBooking(kind, { travelApply: application, passengers: known.user && [known.user] })
}
