import { sysConfigTravel } from '@env/index'
import { read } from '@/api/read'
import { globalData } from '@/global-data'
import { gotoLogin } from '@/mixins/travelMixin'
import type { Address } from '@/platform/routes'
import { loginContext } from '@/session'
import { urlTranParams } from '@/utils/common'
import { getTabMenu } from '@/utils/common-buession/menu-access'
import { headImageOf } from '@/utils/head-image'
import { wholeTripConfirmation } from '@/utils/company-settings/orders'
import { readOwnRecord } from '@/utils/login/login-context'
import { readSettings } from '@/utils/settings'
import { getMenu, type MyEntry } from './menu'

/** The "my" tab: whom it shows, and which functions this user's role opens. */
export async function findMine(): Promise<Mine> {
  const [user, menu] = await Promise.all([getUserInfo(), loadMenu()])
  return { user, ...menu }
}

interface Mine {
  user: UserInfo
  headerBtns: MyEntry[]
  groups: MyEntry[][]
}

interface UserInfo {
  headImage: string
  userCnName: string
  userDept: string
  company: string
}

/** The session knows the name at once; the rest follows, and the department's line waits for it. */
export function knownUser(): UserInfo {
  const { userCnName = '', loginOrgName: company = '' } = loginContext()
  return { headImage: '', userCnName, userDept: '\u00a0', company }
}

async function getUserInfo(): Promise<UserInfo> {
  const data = await readOwnRecord()
  if (!data?.userId) {
    await gotoLogin()
    return knownUser()
  }
  const { userCnName = '', userDept = '', company } = data
  return {
    headImage: headImageOf(data),
    userCnName,
    userDept,
    company: (typeof company === 'string' ? company : company?.cname) || loginContext().loginOrgName || '',
  }
}

/** Both approval back ends answer a number, or the list of what waits. */
export async function getWaitApproverCount(): Promise<number> {
  const { loginOrgId: cid, userId: aprvUser } = loginContext()
  const isTravel = globalData.startFlowSource === 'travel'
  const data = await (isTravel
    ? read.getWaitApproverCount({ cid, aprvUser })
    : read.queryAllTodoTasks({ cid, aprvUser }))
  return Array.isArray(data) ? data.length : Number(data) || 0
}

async function loadMenu(): Promise<Omit<Mine, 'user'>> {
  const [menu, { isNewConfirm }] = await Promise.all([
    getTabMenu(loginContext(), 'my'),
    readSettings({ isNewConfirm: wholeTripConfirmation }),
  ])
  return chooseEntries(menu, isNewConfirm)
}

const STANDARD_MENUS = ['myFlightStandard', 'myHotelStandard', 'myTrainStandard']
const PERSONAL_MENUS = ['personalFlightOrder', 'personalHotelOrder', 'personalActivityOrder']
const NEW_CONFIRM_PAGE = '/src/pages/package-order-confirm/order-confirm-new/order-confirm-new'

export function chooseEntries(menu: string[], isNewConfirm: boolean): Omit<Mine, 'user'> {
  const has = (name: string) => menu.includes(name)
  const standards = STANDARD_MENUS.filter(has)
  const opened: Record<string, boolean> = {
    myStanrd: standards.length > 0,
    alternateOrder: has('trainOrder') && sysConfigTravel.showsTrainWaitlist,
    personalOrder: PERSONAL_MENUS.some(has),
    // Everybody may look for a new version.
    about: true,
  }
  const choose = (entries: MyEntry[]) =>
    entries.filter(({ name }) => has(name) || opened[name]).map((entry) => ({ ...entry, url: urlOf(entry) }))

  function urlOf({ name, url }: MyEntry): Address {
    if (name === 'confirmOrder' && isNewConfirm) return NEW_CONFIRM_PAGE
    if (name === 'myStanrd' && standards.length)
      return `${url}?transParams=${urlTranParams({ list: standards })}`
    return url
  }

  const { headerBtns, first, second, third } = getMenu()
  return {
    headerBtns: choose(headerBtns),
    groups: [first, second, third].map(choose).filter((group) => group.length),
  }
}
