/*
 * Reads who has signed up for an activity and sends the decision on chosen people. Both requests
 * are built by one helper, which puts the signed-in user in as approver and the login organisation
 * as company; a search goes out with empty user lists.
 */
import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { SignUpPerson, SignUpReview } from '@/api/records/team-building'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { reached, sendOnce } from '@/utils/sending-once'

const review = (
  activityId: Id,
  state: SignUpReview['state'],
  keyWord: string,
  people: readonly SignUpPerson[] = [],
): SignUpReview => {
  const { userId, userDisplayName, loginOrgId, loginOrgName } = loginContext()
  return {
    keyWord,
    state,
    activityId,
    approvalUserId: userId,
    approvalUserName: userDisplayName,
    cid: loginOrgId,
    companyName: loginOrgName,
    userIds: people.map((person) => person.userId),
    userNames: people.map(({ userName = '' }) => userName),
  }
}

export const findPeople = async (
  activityId: Id,
  state: SignUpReview['state'],
  keyWord = '',
): Promise<SignUpPerson[]> => (await read.getSignUpUsers(review(activityId, state, keyWord))) ?? []

/** After a lost answer the platform is asked whether all of them are among those who were taken, or refused. */
export function decide(
  activityId: Id,
  state: 1 | 2,
  people: readonly SignUpPerson[],
  keyWord: string,
): Promise<unknown> {
  // Searches without the keyword, so a filter on the page can't hide somebody already decided, and
  // compares the row's own id rather than userId. With nobody chosen, every() makes this true.
  const areDecided = async () => {
    const decided = await findPeople(activityId, state)
    return people.every(({ id }) => decided.some((one) => looseEqual(one.id, id)))
  }
  return sendOnce(
    () => write.teamBuildingApproval(review(activityId, state, keyWord, people)),
    reached(areDecided),
  )
}
