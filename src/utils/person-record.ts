import { read } from '@/api/read'
import type { Page } from '@/api/records/common'
import type { User } from '@/api/records/people'
import { Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { loginContext } from '@/session'
import { isNullOrUndefined, looseEqual } from './commonUtil'
import { asGiven, wholeList } from './whole-list'

type Person = Pick<User, 'userId' | 'cid' | 'dxid' | 'personType'>

/** The types that people are entered with; staff on loan have others. Lists may leave them out, but name each one's number in the house. */
const isOutsider = ({ cid, dxid, personType }: Person): boolean =>
  isNullOrUndefined(personType) ? !!cid && !dxid : codeIs(personType, 1, 2, 3)

/** Rows of applications may say neither: then nobody knows. */
const isOfHouse = ({ dxid, personType }: Person): boolean =>
  isNullOrUndefined(personType) ? !!dxid : !codeIs(personType, 1, 2, 3)

/** Not every platform has a record of whoever comes from outside. Some refuse questions then; of a colleague, a refusal says nothing. */
export async function askAbout<Record>(
  person: Person,
  question: () => Promise<Record>,
): Promise<Record | null> {
  try {
    return await question()
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    if (isOutsider(person) || (await findOutsider(person))) return null
    throw failure
  }
}

export const readPerson = (person: Person): Promise<User | null> =>
  askAbout(person, () => read.getUserByIdUser({ userId: person.userId }))

/** Those from outside whom this person keeps, by a part of their names. */
export async function findOutsiders(userCnName: string, offset = 0, size = 10): Promise<Page<User> | null> {
  const { loginOrgId: cid, userId: creatorId } = loginContext()
  const query = { cid, creatorId, pageNum: offset, pageSize: size, userCnName }
  const data = await read.getEmployeeList({ ...query, personTypeCondition: '123', enable: '' })
  return data || null
}

const readKept = (): Promise<readonly User[]> =>
  asGiven(wholeList(({ offset, size }) => findOutsiders('', offset, size)))

/**
 * Whoever is from outside, as the own list has him or her: an order says nothing of where its traveller belongs. Undefined also
 * while the list can't be read.
 */
export async function findOutsider(person: Person): Promise<User | undefined> {
  const kept = isOfHouse(person) ? [] : await readKept().catch(() => [])
  return kept.find(({ userId }) => looseEqual(userId, person.userId))
}

/** Whoever is from outside can be stopped: nobody chooses them any more. Of those whom colleagues keep, nobody knows. */
export async function findStoppedOutsiders<One extends Person>(people: readonly One[]): Promise<One[]> {
  if (people.every(isOfHouse)) return []
  const kept = await readKept()
  const isStopped = ({ userId }: One) =>
    kept.some((one) => looseEqual(one.userId, userId) && codeIs(one.enable, 0))
  return people.filter(isStopped)
}

/** Colleagues who have left since somebody put them on a form: the platform has no record of them any more. */
export async function findLeavers<One extends Person>(people: readonly One[]): Promise<One[]> {
  const records = await Promise.all(people.map((one) => (isOfHouse(one) ? readPerson(one) : one)))
  return people.filter((_, at) => !records[at]?.userId)
}
