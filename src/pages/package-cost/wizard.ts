import type { Id } from '@/api/records/common'

/** Whose costs of which trip. */
export interface Choice {
  applyId: Id
  userId: Id
}
