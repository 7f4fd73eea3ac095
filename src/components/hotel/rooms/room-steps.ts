import { read } from '@/api/read'
import type { ChosenRoom } from '@/api/records/hotel-booking'
import { codeIs } from '@/api/result'
import type { Step } from '@/components/form/checks'
import { getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'
import { needsApplication } from '@/utils/common-buession/booking-rights'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { creditControl } from '@/utils/company-settings/who-may-book'
import { readSettings } from '@/utils/settings'

/** What is asked before a room goes to its order form. */

const text = textsOf('hotel_room_detail.room_confirm')

/** Whoever needs an application only looks round without one; in an emergency it can be done without. */
export const isOnlyLooking: Step<ChosenRoom> = async ({ isOnlyQuery, isEmergencyQuery, currentRank }) => {
  const relation = currentRank?.isApplyRelation
  if (!isOnlyQuery || isEmergencyQuery || isNullOrUndefined(relation) || codeIs(relation, 0)) return undefined
  await modal.showAlert(getLan('tips'), text('onlyQueryTips'), { confirmText: text('iknow') })
  return 'told'
}

/**
 * Where a company counts credit, a person who has some books only with an application. Whoever travels on the chosen one has
 * it: of guests some platforms count none. Leaders need none, nor does anybody in an emergency.
 */
export const lacksApplication: Step<ChosenRoom> = async (room) => {
  const { currentRank, checkiner, isEmergencyQuery, hasApplication } = room
  if (!currentRank || !needsApplication(currentRank) || isEmergencyQuery || hasApplication) return undefined
  const { loginOrgId: cid, userId: ownId } = loginContext()
  const userId = checkiner?.userId ?? ownId
  const isRefused = await withLoading(
    retryOnce(async () => {
      const rule = { hasControl: creditControl } as const
      const { hasControl } = await readSettings(rule, { from: 'management' })
      if (!hasControl || !(Number(await read.getCreditStandard({ cid, userId })) > 0)) return false
      return !(Number(await read.getTravelApplyCount({ cid, userId })) > 0)
    }),
  )
  return isRefused && { text: text('creditCheckFailTips') }
}

const isFinal = ({ cancelType = '' }: { cancelType?: string }): boolean => cancelType.includes('不可退订')

/** What can't be given back is asked about once more. */
export const isNotWanted: Step<ChosenRoom> = async ({ product }) => {
  if (!isFinal(product)) return undefined
  const answer = await modal.showConfirm(text('bookTipsTitle'), text('bookTips'), {
    confirmText: text('confirmBook'),
  })
  return !answer.confirm && 'told'
}
