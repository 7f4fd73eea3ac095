import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { ApprovalPostQuery } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import type { Rank } from '@/api/records/people'
import { codeIs } from '@/api/result'
import type { LoginContext } from '@/session'
import { isNullOrUndefined, isOn } from '@/utils/commonUtil'
import type { BillTraveller } from '@/utils/flow/records'
import { findRank } from '@/utils/login/login-context'
import { creditControl } from '@/utils/company-settings/who-may-book'
import { readSettings } from '@/utils/settings'

/** Who travels, as each kind of booking tells it. */
export interface Booking {
  isEmergencyQuery?: boolean
  applyOrder?: TravelApply
  isBookOther?: boolean
  passengers?: Partial<Traveller>[]
  isHotelBook?: boolean
  checkiner?: Partial<Traveller>
  passengerUserId?: Id
  passengerRankId?: Id
}

/** "1": flight, "2": hotel, "3": train. */
type BookingKind = '1' | '2' | '3'

/** By credit or an application of one's own. A rank that doesn't say so asks for none, and the search hasn't either. */
export const needsApplication = ({ isApplyRelation }: Pick<Rank, 'isApplyRelation'>): boolean =>
  codeIs(isApplyRelation, 1)

/** Whether the traveller may book: with an application of his or her own or, under credit control, with credit. */
export async function applyIsValid(
  kind: BookingKind,
  booking: Booking,
  user: LoginContext,
): Promise<boolean> {
  // Of guests some platforms count no applications, though they travel on this one.
  if (booking.applyOrder?.id || booking.isEmergencyQuery) return true
  const cid = user.loginOrgId
  const { userId = user.userId, rankId } = travellerOf(kind, booking) ?? user
  const rank = await read.getRankById({ id: rankId || user.rankId || (await findRank()), cid })
  if (!rank || !needsApplication(rank)) return true

  const table = { hasCreditControl: creditControl } as const
  const { hasCreditControl } = await readSettings(table, { cid, from: 'control' })
  const isCredited = hasCreditControl && isPositive(await read.getCreditStandard({ cid, userId }))
  return isCredited || isPositive(await read.getTravelApplyCount({ cid, userId }))
}

function travellerOf(kind: BookingKind, booking: Booking): Partial<Traveller> | undefined {
  if (kind === '2') return booking.isHotelBook ? booking.checkiner : undefined
  if (!booking.isBookOther) return undefined
  if (kind === '1') return booking.passengers?.[0]
  return { userId: booking.passengerUserId, rankId: booking.passengerRankId }
}

const isPositive = (value: unknown): boolean => Number(value) > 0

/** A leader's rank books without applications. */
export async function isLeader({ rankId, loginOrgId: cid }: LoginContext): Promise<boolean> {
  const data = await read.getRankById({ id: rankId || (await findRank()), cid })
  return !!data && !isNullOrUndefined(data.isApplyRelation) && !codeIs(data.isApplyRelation, 1, 2)
}

/** Whether nobody has to approve an order above the standard, because its cost centres have no approver. */
export async function isSkipAprv(
  costCenters: ApprovalPostQuery[],
  passengers: BillTraveller[] | null | undefined,
  isCostShare: boolean | Id | undefined,
  cid: Id,
  billTypeID: Id,
): Promise<boolean> {
  const userId = (passengers ?? [])
    .filter(({ isOver }) => isOn(isOver))
    .map((passenger) => passenger.userId)
    .join(',')
  if (!userId) return false

  let paying = costCenters
  if (!isOn(isCostShare)) {
    paying = ((await read.getEmployeeListByIds({ cid, userId })) ?? []).map(
      ({ costCenterId, costCenterName }) => ({
        cid,
        costCenterId,
        costCenterName,
        billTypeID,
      }),
    )
  }
  if (paying.length === 0) return false
  return !(await read.getFirstNodeInfo(paying))?.length
}
