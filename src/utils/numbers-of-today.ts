import { read } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import { loginContext } from '@/session'

/**
 * An application keeps the numbers of its day: whoever has changed one since would get no ticket on it, and a stranger would
 * be called. Not every platform knows whoever comes from outside: then those of the application count.
 */
export async function numbersOfToday({
  userId,
}: Pick<Traveller, 'userId'>): Promise<Pick<Traveller, 'idNumber' | 'mobilePhone'>> {
  const now = await read.getInfoByUserIdAndCid({ userId, cid: loginContext().loginOrgId })
  const { idNumber, mobilePhone } = now ?? {}
  return { ...(idNumber && { idNumber }), ...(mobilePhone && { mobilePhone }) }
}
