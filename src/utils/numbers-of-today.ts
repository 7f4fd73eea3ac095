import { read } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import { loginContext } from '@/session'
import { askAbout } from './person-record'

/**
 * An application keeps the numbers of its day: whoever has changed one since would get no ticket on it, and a stranger would
 * be called. Not every platform knows whoever comes from outside: then those of the application count.
 */
export async function numbersOfToday(
  person: Pick<Traveller, 'userId' | 'personType'>,
): Promise<Pick<Traveller, 'idNumber' | 'mobilePhone'>> {
  const query = { userId: person.userId, cid: loginContext().loginOrgId }
  const now = await askAbout(person, () => read.getInfoByUserIdAndCid(query))
  const { idNumber, mobilePhone } = now ?? {}
  return { ...(idNumber && { idNumber }), ...(mobilePhone && { mobilePhone }) }
}
