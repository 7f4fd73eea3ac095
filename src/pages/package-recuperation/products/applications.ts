import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { loginContext } from '@/session'
import { applyType } from '@/utils/common'
import { codeIs } from '@/api/result'
import { existing } from '@/api/refusal'
import { isTooLateFor } from '@/utils/gates/booking-dates'
import { isPursued } from '@/utils/gates/pursued'
import { province, provinceIsKnown } from '@/utils/company-settings/applications'
import { dateRules } from '@/utils/company-settings/dates'
import { readSettings, type Settings } from '@/utils/settings'

/** Against which applications somebody can book a stay for recuperation. */

const parameters = { ...dateRules.hotel, hasHome: provinceIsKnown, home: province } as const
export type StaySettings = Settings<typeof parameters>

export const readStaySettings = (): Promise<StaySettings> => readSettings(parameters)

/** Only where bookings are bound to applications. */
export const isTooLate = (application: TravelApply, { isBound, daysAfter }: StaySettings): boolean =>
  isBound && isTooLateFor(application, daysAfter)

/** Without the company's settings, all of them: an order on other days than the application's is refused in any case. */
export async function readBookable(settings?: StaySettings): Promise<TravelApply[]> {
  const { loginOrgId: cid, userId } = loginContext()
  const query = { cid, userId, applyTypeList: [applyType.recuperation] }
  const found = await read.getTravelApplyListForHomePage(query as never)
  const bookable = (found ?? []).filter(
    (application) =>
      codeIs(application.applyType, applyType.recuperation) &&
      isPursued(application) &&
      !(settings && codeIs(settings.control, 2) && isTooLate(application, settings)),
  )
  return Promise.all(bookable.map(withStay))
}

/** All have the same reason: people tell them apart by day and place, which some lists leave out. */
async function withStay(application: TravelApply): Promise<TravelApply> {
  if (application.retreatStartTime) return application
  const record = await read.getTravelApply({ id: application.id! }).catch(() => undefined)
  return { ...application, ...record }
}

/** An application with what its stay needs of it. */
export interface StayBasis {
  application: TravelApply
  province: { id: Id; name: string }
}

/** Lists leave out what a stay needs. */
export async function readBasis({ id, travelApplyUsers }: TravelApply): Promise<StayBasis> {
  const record = existing(await read.getTravelApply({ id: id! }))
  return {
    application: {
      ...record,
      // Platforms may add a time to them; here they are compared with bare days.
      retreatStartTime: record.retreatStartTime?.slice(0, 10),
      retreatEndTime: record.retreatEndTime?.slice(0, 10),
      travelApplyUsers: record.travelApplyUsers ?? travelApplyUsers,
    },
    province: { id: record.retreatScopeCode ?? '', name: provinceOf(record) },
  }
}

const provinceOf = ({ retreatScopeName }: TravelApply): string =>
  (retreatScopeName ?? '').split('-').slice(1).join('-')
