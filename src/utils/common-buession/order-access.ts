import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { looseEqual } from '@/utils/commonUtil'
import { gate } from '@/utils/gates/gate'

/** Only the traveller and whoever booked act on an order; where one of them isn't known, everybody may. */
export function isShowOptOrderBtn<User extends { userId: Id }>(
  user?: User,
  travellerId?: Id,
  bookerId?: Id,
): boolean {
  if (!user || !travellerId || !bookerId) return true
  return [travellerId, bookerId].some((id) => looseEqual(id, user.userId))
}

/** An application can't be changed once orders made under it have been confirmed. */
export const getConfirmOrderByApplyId = gate(async (application: { cid: Id; applyId: Id }) => {
  const isConfirmed = codeIs(await read.getConfirmOrderByApplyId(application), 1)
  return !isConfirmed || { text: getLan('popupTips.overdueCannotChange'), isToast: true }
})
