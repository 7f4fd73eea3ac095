import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { base64Encode } from '@/request/base64'

/** By this a partner learns from the platform who comes; empty where the platform gives none. */
export async function readVisitorToken(who: { mobilePhone?: string; userId?: Id }): Promise<string> {
  const encoded = await read.getParamsEncode(`${who.mobilePhone ?? ''},${who.userId}`)
  return base64Encode(encoded ?? '')
}
