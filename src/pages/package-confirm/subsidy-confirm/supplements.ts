import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { SupplementedTrip } from '@/api/records/supplement'
import type { FinishedTrip } from '@/api/records/trip-end'
import type { Part } from '@/components/page/paged-list/use-paged-list'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { sumOf } from '@/utils/money'
import { asGiven, wholeList } from '@/utils/whole-list'

export function readSupplements({ offset, size }: Pick<Part, 'offset' | 'size'>, status: 0 | 1) {
  const { userId, loginOrgId: cid } = loginContext()
  return read.getAdditionalApplyPage({ cid, userId, pageNum: offset, pageSize: size, status })
}

/** The trip, once its end has been confirmed: costs follow only then. */
export async function readFinished(id: Id): Promise<FinishedTrip | undefined> {
  const { applyInfo, applyConfirm } = (await read.getConfirmedDetail({ id })) ?? {}
  return applyConfirm ? applyInfo : undefined
}

/** What the travellers have advanced, and what nobody has. */
export function sharesOf({ totalAmount = 0, applyUserList = [] }: SupplementedTrip) {
  const advanced = sumOf(applyUserList.map(({ selfPayAmount }) => selfPayAmount))
  return { advanced, others: sumOf([totalAmount, -advanced]) }
}

/** Trips share a bill only if they are alike. */
export function objectionToMerging(first: SupplementedTrip, other: SupplementedTrip): string | undefined {
  if (first.travelTypeName !== other.travelTypeName) return getLan('subsidy_confirm.selectSameTravelType')
  const [isAdvanced, isOtherAdvanced] = [first, other].map((trip) => sharesOf(trip).advanced > 0)
  if (isAdvanced === isOtherAdvanced) return undefined
  return getLan(`subsidy_confirm.${isAdvanced ? 'selectAdvancePay' : 'selectNonAdvancePay'}`)
}

/** A colleague has entered or mended a cost since the person saw the sum: nobody confirms what he or she hasn't seen. */
export const haveChanged = (seen: readonly SupplementedTrip[], now: readonly SupplementedTrip[]): boolean =>
  seen.some((trip) =>
    now.some(
      (one) =>
        looseEqual(one.applyId, trip.applyId) &&
        Number(one.totalAmount ?? 0) !== Number(trip.totalAmount ?? 0),
    ),
  )

/** Why these can't become a bill, by what is entered for them now: that may have changed since they were ticked. */
export async function objectionToBill(seen: readonly SupplementedTrip[]): Promise<string | undefined> {
  const waiting = await asGiven(wholeList((part) => readSupplements(part, 0)))
  const now = waiting.filter((trip) => seen.some(({ applyId }) => looseEqual(applyId, trip.applyId)))
  const [first, ...others] = now
  const unlike = others.map((other) => objectionToMerging(first!, other)).find(Boolean)
  return unlike ?? (haveChanged(seen, now) ? getLan('subsidy_confirm.sumHasChanged') : undefined)
}
