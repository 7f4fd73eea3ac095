import { read } from '@/api/read'
import type { User } from '@/api/records/people'
import { Refused } from '@/api/refusal'
import { isNullOrUndefined, looseEqual } from './commonUtil'

type Person = Pick<User, 'userId' | 'cid' | 'dxid' | 'personType'>

/** Lists of people may leave out the type, but name the number that each of the house has. */
const isOutsider = ({ cid, dxid, personType }: Person): boolean =>
  isNullOrUndefined(personType) ? !!cid && !dxid : !looseEqual(personType, 0)

/** Not every platform has a record of whoever comes from outside. Some refuse the question then; of a colleague, a refusal says nothing. */
export async function readPerson(person: Person): Promise<User | null> {
  try {
    return await read.getUserByIdUser({ userId: person.userId })
  } catch (failure) {
    if (failure instanceof Refused && isOutsider(person)) return null
    throw failure
  }
}
