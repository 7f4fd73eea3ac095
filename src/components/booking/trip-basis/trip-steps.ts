import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import type { RankControl } from '@/components/booking/rank-control/use-rank-control'
import type { Step } from '@/components/form/checks'
import { getLan, type TextKey } from '@/locales'
import { loginContext } from '@/session'
import { applyType } from '@/utils/common'
import { checkOverdueReimbursement } from '@/utils/gates/unfinished-business'
import { modal, withLoading } from '@/utils/ModalsManager'
import type { TripBasis } from './use-trip-basis'

/** What must be right before anything is looked for, whatever it is: who travels, on what grounds, and to where. */
export interface TripSearch {
  basis: TripBasis
  rankControl: RankControl
  /** See `orderTypeId`. */
  typeId: number
  route: readonly [from?: Place, to?: Place]
}

interface Place {
  city: string
  code?: Id
  cityCode?: Id
}

const hasGrounds: Step<TripSearch> = ({ basis }) =>
  basis.needsApplication && !basis.way && { text: getLan('book_flight.message.selectApply') }

const hasPassengers: Step<TripSearch> = ({ basis }) =>
  !basis.passengers.length && { text: getLan('book_flight.selectPassenger') }

// ---- what the platform knows, asked at once and told in its order ----

async function unconfirmedNames({ passengers, settings }: TripBasis): Promise<string> {
  if (!settings.isOrderConfirmed || !settings.isLockedUntilConfirmed) return ''
  const names = await Promise.all(
    passengers.map(async ({ userId, userCnName = '', mobilePhone: passengerMobile }) => {
      const query = { userId, cid: loginContext().loginOrgId, passengerMobile, pageNum: 1, pageSize: 10 }
      const data = await read.getConfirmOrderByLimitDay(query)
      return Number(data?.total) > 0 ? userCnName : ''
    }),
  )
  return names.filter(Boolean).join('、')
}

async function readCityLimit({
  basis: { application },
  route: [from, to],
  typeId,
}: TripSearch): Promise<number> {
  if (!codeIs(application?.billType, 1) || !from || !to) return 0
  const data = await read.isLimitCityForSubmitOrder({
    applyId: application!.id!,
    dCityName: from.city,
    dCityId: from.code || from.cityCode,
    aCityName: to.city,
    aCityId: to.code || to.cityCode,
    typeId,
    cid: loginContext().loginOrgId,
  })
  return Number(data) || 0
}

const limits: Record<number, TextKey> = {
  1: 'book_flight.message.approvalYudingApplyNoStartCityOrEndCityCompulsory',
  2: 'book_flight.message.approvalYudingApplyNoStartCityOrEndCity',
  3: 'book_flight.message.approvalYudingApplyNoStartCityOrEndCityWeak',
}

const isAllowed: Step<TripSearch> = async (search) => {
  const { passengers, application } = search.basis
  const { loginOrgId: cid, mobilePhone } = loginContext()
  const phones = passengers.flatMap((one) => one.mobilePhone || [])
  const [unconfirmed, overdue, limit] = await withLoading(
    Promise.all([
      unconfirmedNames(search.basis),
      checkOverdueReimbursement(phones, cid, mobilePhone, true),
      readCityLimit(search),
    ]),
  )
  if (unconfirmed) {
    const [who, why] = [getLan('home.overTimeUserTip'), getLan('home.overTimeNoConfirmTip')]
    return { text: `${who}【${unconfirmed}】${why}` }
  }
  if (overdue) return { text: overdue }

  const userIds = passengers.map(({ userId }) => userId)
  if (userIds.length > 1 && !(await search.rankControl.passes(search.typeId, userIds))) return 'told'

  // Other cities than the application's: forbidden, or only to be known.
  const key = limits[limit]
  if (!key || limit === 1) return key && { text: getLan(key) }
  const isStay = limit === 2 && codeIs(application?.applyType, applyType.recuperation)
  const text = getLan(isStay ? 'book_flight.message.limitCityRecuperationTip' : key)
  const { isDismissed } = await modal.showAlert(getLan('tips'), text, { confirmText: getLan('iKnow') })
  return isDismissed ? 'told' : undefined
}

export const tripSteps: Step<TripSearch>[] = [hasGrounds, hasPassengers, isAllowed]
