import { shallowReactive } from 'vue'
import httpService from '@/api'
import type { RankControlGroups } from '@/api/records/standards'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { loginContext } from '@/session'
import { modal, withLoading } from '@/utils/ModalsManager'
import { tellFailure } from '@/utils/tell-failure'

export interface RankControl {
  /** The groups that have to book separately; the notice shows while there are any. */
  groups: RankControlGroups | undefined
  /** Whether these people can be booked for together. Whoever can't learns why. */
  passes(typeId: number, userIds: Id[]): Promise<boolean>
}

/**
 * What is above the standard is offered, refused or hidden by rank, and one booking can't do it both ways:
 *
 *   const rankControl = useRankControl()
 *   if (!(await rankControl.passes(orderTypeId.hotel, userIds))) return
 *   <RankControlConfirm :control="rankControl" />
 */
export function useRankControl(): RankControl {
  const control: RankControl = shallowReactive({ groups: undefined, passes })

  async function passes(typeId: number, userIds: Id[]): Promise<boolean> {
    control.groups = undefined
    const cid = loginContext().loginOrgId
    try {
      const answer = await withLoading(httpService.getRankOverStandardControl({ typeId, cid, userIds }))
      if (!codeIs(answer, 200)) modal.showToast(answer.message ?? '')
      else if (Object.keys(answer.data ?? {}).length > 1) control.groups = answer.data!
      else return true
    } catch (failure) {
      tellFailure(failure)
    }
    return false
  }
  return control
}
