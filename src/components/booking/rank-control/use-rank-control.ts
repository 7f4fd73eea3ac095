import { shallowReactive } from 'vue'
import { read } from '@/api/read'
import type { RankControlGroups } from '@/api/records/standards'
import type { Id } from '@/api/records/common'
import { loginContext } from '@/session'
import { withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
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
      const question = () => read.getRankOverStandardControl({ typeId, cid, userIds })
      const groups = (await withLoading(retryOnce(question))) ?? {}
      if (Object.keys(groups).length <= 1) return true
      control.groups = groups
    } catch (failure) {
      tellFailure(failure)
    }
    return false
  }
  return control
}
