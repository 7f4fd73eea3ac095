import { read } from '@/api/read'
import type { PushApplication } from '@/api/records/push'
import { Refused } from '@/api/refusal'
import { loginContext } from '@/session'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'

/** Trips of such a type say beforehand what they will cost. */
const ESTIMATED = 2

/** Who may hand over a trip may not always read its application. A lost answer is no word on it. */
function refusedAsNone(failure: unknown): undefined {
  if (!(failure instanceof Refused)) throw failure
}

/** What the application has said; 0 where its type of trip asks for no estimate. */
export async function estimateOf({ applyId }: PushApplication): Promise<number> {
  const application = await read.getTravelApply({ id: applyId }).catch(refusedAsNone)
  const { travelTypeId: id, travelType: paramValue, fszNum } = application ?? {}
  if (isNullOrUndefined(id) || !Number(fszNum)) return 0
  const query = { id, cid: loginContext().loginOrgId, paramValue, pageNum: 0, pageSize: 1 }
  const type = (await read.getTravelTypeByApply(query))?.data?.rows?.[0]
  return looseEqual(type?.budget, ESTIMATED) ? Number(fszNum) : 0
}

/** Much more was estimated than has been spent: that asks for a reason. */
export function isFarBelow(total: number, estimate: number): boolean {
  // In hundredths, or 1.30 against 1 would be a little more than 30 per cent.
  const [spent, expected] = [total, estimate].map((amount) => Math.round(amount * 100)) as [number, number]
  return expected > 0 && (expected - spent) * 10 > spent * 3
}
