import { isEdition } from '@env/index'
import httpService from '@/api'
import type { Department } from '@/api/records/people'
import { refusal } from '@/api/refusal'
import { codeIs } from '@/api/result'
import type { CostCenterChoice } from '@/components/cost-center-select/cost-centers'
import { getLan } from '@/locales'
import { getLoginContext } from '@/mixins/session-user'
import { timestamp } from '@/platform/clock'
import { writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { onceMore } from '@/utils/once-more'
import { isTrue, readSettings } from '@/utils/settings'
import { getAgents } from '../agents'
import { owner, type UserRecord } from '../user-record'
import type { ProfileModel } from './data'

export async function initUserData(page: ProfileModel): Promise<void> {
  const turn = ++page.turn
  const isNewest = () => turn === page.turn
  writeStorage('loginTime', timestamp())
  page.hasFailed = false
  const asked = findUser()
  // The first time, the outline of the page says that it is loading.
  const found = await (page.userData ? withLoading(asked, getLan('loading')) : asked).catch(() => undefined)
  if (!isNewest()) return
  const user = found?.userData
  Object.assign(page, found, { userData: user, hasFailed: !user })
  if (!user) return
  // They fill their own rows; nobody waits for them.
  onceMore(getAgentLists).then(
    (found) => isNewest() && Object.assign(page, found),
    () => {},
  )
}

/** What decides which lines there are comes with the person: later, it would push others away from under a finger. */
async function findUser(): Promise<Partial<ProfileModel>> {
  const userData = await onceMore(getLoginContext)
  if (!userData) return {}
  const found = await Promise.all(
    [getCompanySettings, () => findGap(userData)].map((load) => onceMore(load).catch(() => ({}))),
  )
  return Object.assign({ userData }, ...found)
}

async function getAgentLists(): Promise<Partial<ProfileModel>> {
  const [userAgent, userPrePayAgent] = await Promise.all([
    getAgents('userAgent'),
    getAgents('userPrePayAgent'),
  ])
  return { agents: { userAgent, userPrePayAgent } }
}

const getCompanySettings = (): Promise<Partial<ProfileModel>> =>
  readSettings({
    isOpenInternationalTravelControl: ['INTERNATIONAL_TRAVEL_CONTROL', isTrue],
    displayAccountant: ['DISPLAY_ACCOUNTANT', isTrue],
  })

// ---- what is shown ----

export const mayModifyPassword = ({ userAuthWay }: UserRecord): boolean =>
  userAuthWay === 'LOCAL' && !isEdition('dv')

// ---- what is missing ----

export async function findGap(user: UserRecord): Promise<Partial<ProfileModel>> {
  const cid = loginContext().loginOrgId
  const [isStopped, missing] = await Promise.all([
    isDefaultCostCenterStopped(user, cid),
    missingNumbers(user, cid),
  ])
  return { gap: isStopped ? getLan('home.costCenterChangeTipsNotDV') : missing }
}

async function isDefaultCostCenterStopped(
  { costCenterId, costCenterName }: UserRecord,
  cid: string,
): Promise<boolean> {
  if (isNullOrUndefined(costCenterId) || isNullOrUndefined(costCenterName)) return false
  const answer = await httpService.isCostCenterStop({ cid, id: costCenterId, name: costCenterName })
  return codeIs(answer, 0) && answer.data === true
}

async function missingNumbers({ mobilePhone, idNumber }: UserRecord, cid: string): Promise<string> {
  const lacksPhone = isNullOrUndefined(mobilePhone)
  const lacksId = isNullOrUndefined(idNumber)
  if (!lacksPhone && !lacksId) return ''
  const table = { isAsked: ['PHONEID_CHECK_CONTROL', isTrue] } as const
  if (!(await readSettings(table, { cid, from: 'management' })).isAsked) return ''
  return getLan(`personal_info.enter${lacksPhone ? (lacksId ? 'PhoneAndId' : 'Phone') : 'Id'}`)
}

/**
 * Reminds a person who is about to go on of what is missing. Once is enough: some of it only an administrator can mend,
 * and nobody should be kept here for that.
 */
export async function checkSetting(page: ProfileModel, next: () => unknown): Promise<void> {
  if (!page.gap || page.isReminded) return void next()
  page.isReminded = true
  await modal.showAlert(getLan('personal_info.tips'), page.gap, { confirmText: getLan('home.goSetting') })
}

// ---- changes made on this page ----

export async function updateCostCenter(page: ProfileModel, choice: CostCenterChoice): Promise<void> {
  const { userData } = page
  if (!userData) return
  const { cid, userId, accessToken: tokenId } = userData
  const { costCenterId, costCenterName } = choice
  const request = { cid, costCenterName, costCenterId, userId, tokenId }
  const answer = await withLoading(httpService.modifyUserCostCenter(request))
  const reason = refusal('modifyUserCostCenter', answer)
  if (reason !== undefined) return modal.showToast(reason)
  await initUserData(page)
  modal.showToast(getLan('personal_info.submitSuccess'))
}

export async function updateDept(page: ProfileModel, { compId, compName }: Department): Promise<void> {
  const answer = await withLoading(httpService.updateUserDepart({ ...owner(), compId, compName }))
  if (!codeIs(answer, 200)) {
    return modal.showToast(answer.message || getLan('personal_info.cardInfoRelate.saveFail'))
  }
  await initUserData(page)
  // The platform may take a while to carry the change into the person's record.
  if (page.userData) page.userData.userDept = compName
  modal.showToast(getLan('personal_info.submitSuccess'))
}
