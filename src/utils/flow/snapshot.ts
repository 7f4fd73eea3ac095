import httpService from '@/api'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { applyState } from '@/utils/common'
import { snapshotMoment } from '@/utils/company-settings/approval'
import { readSettings } from '@/utils/settings'

const ON_APPROVAL = 2

const TABLE = { moment: snapshotMoment } as const

/**
 * Keeps a picture of an application as it was approved, where the company wants one. The decision stands whether or
 * not this succeeds, and whoever decided has moved on.
 */
export async function renewSnapshot({ id, cid, userId }: { id?: Id; cid?: Id; userId?: Id }): Promise<void> {
  try {
    const { data: application } = await httpService.getTravelApplyById({ id })
    if (!application || !codeIs(application.state, applyState.inEffect)) return
    if ((await readSettings(TABLE, { cid, from: 'management' })).moment !== ON_APPROVAL) return
    await httpService.deleteSnashotByApplyId({ id })
    await httpService.takeSnapshot({
      id,
      applyNum: application.travelApplyNum,
      cid,
      snapshot: null,
      userId,
      authWay: 'app',
      hasOrder: 'false',
    })
  } catch {
    console.warn('no snapshot of application', id)
  }
}
