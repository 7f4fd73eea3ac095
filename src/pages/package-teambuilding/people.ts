import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { SignUpPerson, SignUpReview } from '@/api/records/team-building'
import { loginContext } from '@/session'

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

export const decide = (
  activityId: Id,
  state: 1 | 2,
  people: readonly SignUpPerson[],
  keyWord: string,
): Promise<unknown> => write.teamBuildingApproval(review(activityId, state, keyWord, people))
