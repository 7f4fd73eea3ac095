import httpService from '@/api'
import { codeIs } from '@/api/result'
import type { Id } from '@/api/records/common'

const EFFECTIVE = 1
const ON_APPROVAL = 2

/** A management parameter of a company; absent where it has not set it. */
export async function readManagementParameter(
  cid: Id | undefined,
  paramName: string,
): Promise<string | undefined> {
  return (await httpService.getManagementParamValue({ paramName, cid })).data?.paramValue
}

/**
 * Keeps a picture of an application as it was approved, where the company wants one. The decision stands whether or
 * not this succeeds, and whoever decided has moved on.
 */
export async function renewSnapshot({ id, cid, userId }: { id?: Id; cid?: Id; userId?: Id }): Promise<void> {
  try {
    const { data: application } = await httpService.getTravelApplyById({ id })
    if (application?.state !== EFFECTIVE) return
    if (!codeIs(await readManagementParameter(cid, 'AUTO_SCREENSHOT_POINT'), ON_APPROVAL)) return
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
