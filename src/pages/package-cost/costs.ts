/*
 * Reads cost confirmations from the server in two ways: as a page of the logged-in person's trips,
 * and as the costs of one person on one trip.
 */
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { ConfirmedCosts } from '@/api/records/cost-confirmation'
import { existing } from '@/api/refusal'
import type { Part } from '@/components/page/paged-list/use-paged-list'
import { loginContext } from '@/session'

/** Whose costs of which trip. */
export interface Choice {
  applyId: Id
  userId: Id
}

/** `status` 0: still to be confirmed. */
export function readTrips({ offset, size }: Pick<Part, 'offset' | 'size'>, status: 0 | 1) {
  const { userId, loginOrgId: cid } = loginContext()
  // The part's `offset` goes out unchanged as `pageNum`.
  return read.getCostConfirmList({ cid, userId, sort: '', status, pageNum: offset, pageSize: size })
}

/**
 * The person comes from the choice here, not from the login, so a colleague's costs can be read
 * too.
 */
export const readCosts = async ({ applyId, userId }: Choice): Promise<ConfirmedCosts> =>
  existing(await read.getCostConfirmDetails({ id: applyId, userId }))
