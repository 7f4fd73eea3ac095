import { read, write } from '@/api/read'
import type { Id, Page } from '@/api/records/common'
import type { Activity, SignUp } from '@/api/records/team-building'
import { codeIs } from '@/api/result'
import { inLink } from '@/components/private-activity/partner-link'
import { readVisitorToken } from '@/components/private-activity/visitor-token'
import { isWebAddress } from '@/platform/device'
import { loginContext } from '@/session'
import { openThreeApply } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { retryOnce } from '@/utils/retry-once'
import { reached, sendOnce } from '@/utils/sending-once'
import { readProfile, self } from './self'

/** Where this person's sign-up waits, or was taken; whoever was refused may try again. */
async function readLiveSignUps(activityIds: Id[]): Promise<{ activityId: Id }[]> {
  if (!activityIds.length) return []
  const signUps = (await read.getSignUpActivitys({ userId: self().userId, activityIds })) ?? []
  return signUps.filter(({ state }) => codeIs(state, 0, 1))
}

export const readActivities = (
  pageNum: number,
  pageSize: number,
): Promise<Page<Activity> | null | undefined> =>
  read.getBuildingActivityList({ cid: self().cid, pageNum, pageSize })

/** Whether this person has signed up for each activity; undefined until the platform has said so. */
export type Joined = Map<string, boolean>

export async function findJoined(activities: readonly Activity[], joined: Joined): Promise<void> {
  const taken = await retryOnce(() => readLiveSignUps(activities.map(({ id }) => id)))
  for (const { id } of activities)
    joined.set(
      String(id),
      taken.some(({ activityId }) => looseEqual(activityId, id)),
    )
}

export const readSignUps = (pageNum: number, pageSize: number): Promise<Page<SignUp> | null | undefined> =>
  read.getSignUpActivityPageForApp({ ...self(), state: '-1', pageNum, pageSize })

/** After a lost answer the platform is asked whether the person is on the list. */
export async function signUpFor(activityId: Id, joined: Joined): Promise<void> {
  const isOnList = async () => !!(await readLiveSignUps([activityId])).length
  if (!joined.has(String(activityId)) && (await retryOnce(isOnList))) return
  const user = await readProfile()
  const { loginOrgName: companyName, userDisplayName: userName } = loginContext()
  const entry = {
    ...self(),
    activityId,
    companyName,
    userIdNumber: user.idNumber,
    userName,
    userPhone: user.mobilePhone,
    deptName: user.userDept,
    deptId: user.compId,
  }
  await sendOnce(() => write.signUpActivity(entry), reached(isOnList))
}

export const takeBack = ({ activityId, id }: SignUp): Promise<unknown> =>
  sendOnce(
    () => write.cancelSignUpActivity({ ...self(), activityId, id }),
    reached(async () => !(await readLiveSignUps([activityId])).length),
  )

export const hasDetails = ({ detailUrl }: Pick<Activity, 'detailUrl'>): boolean =>
  isWebAddress(detailUrl ?? '')

/** The activity's own page, at whoever runs it; by the token it knows who comes, and does without it. */
export async function openDetails(
  { detailUrl, activityTitle }: Pick<Activity, 'detailUrl' | 'activityTitle'>,
  title: string,
): Promise<void> {
  const token = await readVisitorToken(loginContext()).catch(() => '')
  const address = detailUrl!.trim()
  // Behind a "#", too: there the partner's page looks for it.
  const told = token && `${address.includes('?') ? '&' : '?'}mpuic=${inLink(token)}`
  openThreeApply(address + told, activityTitle || title)
}
