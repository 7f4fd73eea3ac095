import { write } from '@/api/read'
import type { Id } from '@/api/records/common'

/** All or none; a second attempt after a lost answer finds them gone, and that is as good. */
export const deleteCostItems = (ids: readonly Id[]): Promise<unknown> =>
  write.deletePersonalAccountList(ids.map((id) => ({ id })))
