/*
 * Gathers what the "my" tab shows: the person, the number of bills to approve, and the entries
 * their role opens. The person comes in two steps, first from the session and then from the
 * server. Entries start as the full menu, are filtered by the role's names and a few derived
 * rules, and get their address completed on the way; one of them has its page settled only when
 * `findPage` is asked.
 */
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
import { retryWithLoading } from '@/utils/retry-once'
import { readSettings } from '@/utils/settings'
import { getMenu, type MyEntry } from './menu'

/** What the "my" tab offers. */
interface Mine {
  headerBtns: MyEntry[]
  groups: MyEntry[][]
}

export interface UserInfo {
  headImage: string
  userCnName: string
  userDept: string
  company: string
}

/** The session knows the name at once; the rest follows, and the department's line waits for it. */
export function knownUser(): UserInfo {
  const { userCnName = '', loginOrgName: company = '' } = loginContext()
  // A no-break space gives the department's line some content, so it keeps its place until the
  // real name comes.
  return { headImage: '', userCnName, userDept: '\u00a0', company }
}

export async function readUser(): Promise<UserInfo> {
  const data = await readOwnRecord()
  // A record without a user ID is taken as a lost login. The caller still gets a usable answer,
  // built from the session.
  if (!data?.userId) {
    await gotoLogin()
    return knownUser()
  }
  const { userCnName = '', userDept = '', company } = data
  // `company` may be a plain name or an object with `cname`. Because of `||`, an empty name falls
  // through to the session's, too.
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
  // A list of three gives 3 and the text '5' gives 5; no answer, or one that isn't a number, gives
  // 0.
  return Array.isArray(data) ? data.length : Number(data) || 0
}

/** The functions that this user's role opens. */
export const readEntries = async (): Promise<Mine> => chooseEntries(await getTabMenu(loginContext(), 'my'))

/**
 * These names are granted in the menu but have no entries of their own: any one of them opens the
 * shared entry for its list.
 */
const STANDARD_MENUS = ['myFlightStandard', 'myHotelStandard', 'myTrainStandard']
const PERSONAL_MENUS = ['personalFlightOrder', 'personalHotelOrder', 'personalActivityOrder']

export function chooseEntries(menu: string[]): Mine {
  const has = (name: string) => menu.includes(name)
  const standards = STANDARD_MENUS.filter(has)
  // These rules add to the menu and never take away: an entry shows if its own name is granted or
  // its rule is true. So a false `alternateOrder` doesn't hide an entry that the menu itself
  // names.
  const opened: Record<string, boolean> = {
    myStanrd: standards.length > 0,
    alternateOrder: has('trainOrder') && sysConfigTravel.showsTrainWaitlist,
    personalOrder: PERSONAL_MENUS.some(has),
    // Everybody may look for a new version.
    about: true,
  }
  // `urlOf` is defined below but is called only once the lists are chosen, when it exists. The
  // entries are copied, so the menu's own objects keep their bare address.
  const choose = (entries: MyEntry[]) =>
    entries.filter(({ name }) => has(name) || opened[name]).map((entry) => ({ ...entry, url: urlOf(entry) }))
  // The page of standards is told which of them are granted: a role with only 'myTrainStandard'
  // sends a list of that one name.
  const urlOf = ({ name, url }: MyEntry): Address =>
    name === 'myStanrd' && standards.length ? `${url}?transParams=${urlTranParams({ list: standards })}` : url

  // Groups left without entries are dropped, so a group's position in the result doesn't tell
  // which of the three it was.
  const { headerBtns, first, second, third } = getMenu()
  return {
    headerBtns: choose(headerBtns),
    groups: [first, second, third].map(choose).filter((group) => group.length),
  }
}

const NEW_CONFIRM_PAGE = '/src/pages/package-order-confirm/order-confirm-new/order-confirm-new'

/** Only whoever confirms orders waits for the company's word on which page that is. */
export async function findPage({ name, url }: MyEntry): Promise<Address> {
  if (name !== 'confirmOrder') return url
  // If the setting can't be read, the error goes on to the caller and no page is chosen.
  const { isNewConfirm } = await retryWithLoading(() => readSettings({ isNewConfirm: wholeTripConfirmation }))
  return isNewConfirm ? NEW_CONFIRM_PAGE : url
}
