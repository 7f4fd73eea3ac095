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
import { reached, sendOnce } from '@/utils/sending-once'
import { readProfile, self } from './self'

export interface OpenActivity extends Activity {
  isSignedUp: boolean
}

/** Where this person's sign-up waits, or was taken; whoever was refused may try again. */
async function readLiveSignUps(activityIds: Id[]): Promise<{ activityId: Id }[]> {
  if (!activityIds.length) return []
  const signUps = (await read.getSignUpActivitys({ userId: self().userId, activityIds })) ?? []
  return signUps.filter(({ state }) => codeIs(state, 0, 1))
}

export async function readActivities(pageNum: number, pageSize: number): Promise<Page<OpenActivity>> {
  const { rows = [], total = 0 } =
    (await read.getBuildingActivityList({ cid: self().cid, pageNum, pageSize })) ?? {}
  const taken = await readLiveSignUps(rows.map(({ id }) => id))
  const isSignedUp = ({ id }: Activity) => taken.some(({ activityId }) => looseEqual(activityId, id))
  return { rows: rows.map((activity) => ({ ...activity, isSignedUp: isSignedUp(activity) })), total }
}

export const readSignUps = (pageNum: number, pageSize: number): Promise<Page<SignUp> | null | undefined> =>
  read.getSignUpActivityPageForApp({ ...self(), state: '-1', pageNum, pageSize })

/** After a lost answer the platform is asked whether the person is on the list. */
export async function signUpFor(activityId: Id): Promise<void> {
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
  const isOnList = async () => !!(await readLiveSignUps([activityId])).length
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
