import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import type { Department } from '@/api/records/people'
import { codeIs } from '@/api/result'
import { write } from '@/api/read'
import type { CostCenterChoice } from '@/components/cost-center-select/cost-centers'
import type { Load } from '@/components/page/load-state/use-load'
import { getLan } from '@/locales'
import { getLoginContext } from '@/mixins/session-user'
import { gotoLogin } from '@/mixins/travelMixin'
import { timestamp } from '@/platform/clock'
import { writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { changed, sendOnce, type Arrival } from '@/utils/sending-once'
import { journeysAbroad } from '@/utils/company-settings/applications'
import { numbersAreAsked } from '@/utils/company-settings/people'
import { accountant } from '@/utils/company-settings/reimbursement'
import { readSettings, type Settings } from '@/utils/settings'
import { getAgents, type Agent, type AgentKind } from '../agents'
import { owner, type UserRecord } from '../user-record'

const SETTINGS = {
  /** The company books journeys abroad, for which people keep their papers here. */
  isOpenInternationalTravelControl: journeysAbroad,
  displayAccountant: accountant,
} as const

type ProfileSettings = Settings<typeof SETTINGS>

export interface Profile {
  user: UserRecord
  /** Decides which lines there are. Undefined where it wasn't there in time: later, it would push others away from under a finger. */
  shown: ProfileSettings | undefined
  settings: Asked<ProfileSettings>
  gap: Asked<Gap | null>
  /** Its notice has no place above the others any more. */
  isGapLate: boolean
}

/** What the person must complete or change before the next booking. */
export interface Gap {
  text: string
  /** Only the service can. */
  needsService?: boolean
}

export async function findProfile(): Promise<Profile> {
  writeStorage('loginTime', timestamp())
  const settings = ask(() => retryOnce(() => readSettings(SETTINGS)))
  const user = await retryOnce(getLoginContext)
  if (!user) {
    // A changed password, or another phone, has ended the session: the page is gone, and its line isn't lost.
    await gotoLogin({ tellServer: false })
    return new Promise(() => {})
  }
  const gap = ask(() => retryOnce(async () => (await findGap(user)) ?? null))
  const [shown] = await Promise.all([settings.inTime(), gap.soon()])
  return { user, shown, settings, gap, isGapLate: gap.data === undefined }
}

export async function getAgentLists(): Promise<Record<AgentKind, Agent[]>> {
  const [userAgent, userPrePayAgent] = await Promise.all([
    getAgents('userAgent'),
    getAgents('userPrePayAgent'),
  ])
  return { userAgent, userPrePayAgent }
}

// ---- what is shown ----

export const mayModifyPassword = ({ userAuthWay }: UserRecord): boolean =>
  userAuthWay === 'LOCAL' && sysConfigTravel.mayChangePassword

// ---- what is missing ----

export async function findGap(user: UserRecord): Promise<Gap | undefined> {
  const cid = loginContext().loginOrgId
  const [isStopped, missing] = await Promise.all([
    isDefaultCostCenterStopped(user, cid),
    missingNumbers(user, cid),
  ])
  if (!isStopped) return missing ? { text: missing } : undefined
  return sysConfigTravel.mayChangeCostCenter
    ? { text: getLan('home.costCenterChangeTipsNotDV') }
    : { text: getLan('home.costCenterChangeTipsDV'), needsService: true }
}

async function isDefaultCostCenterStopped(
  { costCenterId, costCenterName }: UserRecord,
  cid: string,
): Promise<boolean> {
  if (isNullOrUndefined(costCenterId) || isNullOrUndefined(costCenterName)) return false
  const answer = await httpService.isCostCenterStop({ cid, id: costCenterId, name: costCenterName })
  return codeIs(answer, 0) && !!answer.data
}

async function missingNumbers({ mobilePhone, idNumber }: UserRecord, cid: string): Promise<string> {
  const lacksPhone = isNullOrUndefined(mobilePhone)
  const lacksId = isNullOrUndefined(idNumber)
  if (!lacksPhone && !lacksId) return ''
  if (!(await readSettings({ isAsked: numbersAreAsked }, { cid })).isAsked) return ''
  return getLan(`personal_info.enter${lacksPhone ? (lacksId ? 'PhoneAndId' : 'Phone') : 'Id'}`)
}

// ---- changes made on this page ----

/** Whatever comes of a change, the page asks again: it shows what the platform has. */
async function change(profile: Load<Profile>, save: () => Promise<unknown>, arrival: Arrival<unknown>) {
  try {
    await withLoading(sendOnce(save, arrival))
  } finally {
    await withLoading(profile.refresh())
  }
}
const tellSaved = () => modal.showToast(getLan('personal_info.submitSuccess'))

export async function updateCostCenter(profile: Load<Profile>, choice: CostCenterChoice): Promise<void> {
  const { cid, userId, accessToken: tokenId } = profile.data!.user
  const { costCenterId, costCenterName } = choice
  const request = { cid, costCenterName, costCenterId, userId, tokenId }
  const arrival = changed({ now: getLoginContext, facts: { costCenterId }, result: () => {} })
  await change(profile, () => write.modifyUserCostCenter(request), arrival)
  tellSaved()
}

export async function updateDept(profile: Load<Profile>, { compId, compName }: Department): Promise<void> {
  const department = async () => httpService.getUserOrganizationByUserId(owner()).then(({ data }) => data)
  const arrival = changed({ now: department, facts: { compName }, result: () => {} })
  await change(profile, () => write.updateUserDepart({ ...owner(), compId, compName }), arrival)
  // The platform may take a while to carry the change into the person's record.
  const { data } = profile
  if (data) profile.data = { ...data, user: { ...data.user, userDept: compName } }
  tellSaved()
}
