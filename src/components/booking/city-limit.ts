/*
 * Asks the platform how strictly a company treats cities outside the travel application, and turns
 * the answer into what the person is told. `readCityLimit` yields a number, 0 where there is
 * nothing to compare; `objectionToCities` takes such a number, looks up the text for the kind of
 * booking, and either returns it as a refusal or shows it in an alert.
 */
import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import type { Verdict } from '@/components/form/checks'
import { getLan, type TextKey } from '@/locales'
import { loginContext } from '@/session'
import { applyType, orderTypeId } from '@/utils/common'
import type { DatedKind } from '@/utils/gates/booking-dates'
import { modal } from '@/utils/ModalsManager'

/** What a company says to a booking in other cities than the application's: when it's looked for, and when it's ordered. */

export interface Place {
  name: string
  code?: Id
}
/** A hotel has a destination only. */
export interface Route {
  kind: DatedKind
  from?: Place
  to?: Place
}

/**
 * These numbers are also the keys of `notices`. A limit without a text there counts as no
 * objection.
 */
export const cityLimit = { forbidden: 1, needsApproval: 2, noted: 3 } as const

export async function readCityLimit(
  application: TravelApply | undefined,
  { kind, from, to }: Route,
): Promise<number> {
  // The platform isn't asked without a saved application, for another `billType`, or before a
  // destination is chosen.
  if (!application?.id || !codeIs(application.billType, 1) || !to) return 0
  const limit = await read.isLimitCityForSubmitOrder({
    cid: loginContext().loginOrgId,
    applyId: application.id,
    ...(from && { dCityName: from.name, dCityId: from.code }),
    aCityName: to.name,
    aCityId: to.code,
    typeId: orderTypeId[kind],
  })
  // An answer that is no number gives NaN and so 0, which lets the booking go on like a company
  // without a limit.
  return Number(limit) || 0
}

/**
 * `recuperation` replaces the text of limit 2 for applications of that type. Hotels have none, so
 * they keep their ordinary one.
 */
const notices: Record<DatedKind, Record<number, TextKey> & { recuperation?: TextKey }> = {
  flight: {
    1: 'book_flight.message.approvalYudingApplyNoStartCityOrEndCityCompulsory',
    2: 'book_flight.message.approvalYudingApplyNoStartCityOrEndCity',
    3: 'book_flight.message.approvalYudingApplyNoStartCityOrEndCityWeak',
    recuperation: 'book_flight.message.limitCityRecuperationTip',
  },
  train: {
    1: 'book_train.approvalYudingApplyNoStartCityOrEndCityCompulsory',
    2: 'book_train.approvalYudingApplyNoStartCityOrEndCity',
    3: 'book_train.approvalYudingApplyNoStartCityOrEndCityWeak',
    recuperation: 'book_train.limitCityRecuperationTip',
  },
  hotel: {
    1: 'book_hotel.message.cityInconformityCompulsory',
    2: 'book_hotel.message.cityInconformity',
    3: 'book_hotel.message.cityInconformityWeak',
  },
}

/** Other cities are forbidden, or only to be known: then whoever has read it goes on. */
export async function objectionToCities(
  kind: DatedKind,
  limit: number,
  application: TravelApply | undefined,
): Promise<Verdict> {
  const key = notices[kind][limit]
  if (!key) return undefined
  if (limit === cityLimit.forbidden) return { text: getLan(key) }
  // Only limit 2 has a special text: a train under 2 with a recuperation application reads
  // `limitCityRecuperationTip`, while under 3 it keeps the text of 3.
  const isStay = limit === cityLimit.needsApproval && codeIs(application?.applyType, applyType.recuperation)
  const text = getLan((isStay && notices[kind].recuperation) || key)
  const { isDismissed } = await modal.showAlert(getLan('tips'), text, { confirmText: getLan('iKnow') })
  // The person has already seen the text, so a dismissal stops the booking as 'told' and brings no
  // second message.
  return isDismissed ? 'told' : undefined
}
