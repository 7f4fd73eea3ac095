/*
 * Deletes several costs by one request, which goes out together with a check whether they are
 * gone.
 */
import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import { loginContext } from '@/session'
import { reached, sendOnce } from '@/utils/sending-once'

/** All or none. */
export function deleteCostItems(ids: readonly Id[]): Promise<unknown> {
  const { loginOrgId: cid, userId } = loginContext()
  const isGone = async (id: Id) =>
    !(await read.findByIdAndCidAndTypeIdAndUserID({ cid, userId, typeId: 2, id }))?.id
  // One cost still found makes this false; a lookup that fails rejects instead.
  const areGone = async () => (await Promise.all(ids.map(isGone))).every(Boolean)
  return sendOnce(() => write.deletePersonalAccountList(ids.map((id) => ({ id }))), reached(areGone))
}
