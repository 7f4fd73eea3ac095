import { isEdition } from '@env/index'
import httpService from '@/api'
import { globalData } from '@/global-data'
import { loginContext } from '@/session'
import { getTabMenu } from '@/utils/common-buession/menu-access'
import { getMenu, type MenuEntry } from './menu'

/** The "my" tab: whom it shows, and which functions this user's role opens. */
export function getData() {
  // The session knows the name at once; the rest follows.
  const { userCnName = '', loginOrgName = '' } = loginContext()
  return {
    userInfo: { userId: '', headImage: '', userCnName, userDept: '', company: loginOrgName },
    approvalCount: 0,
    headerBtns: [] as MenuEntry[],
    groups: [] as MenuEntry[][],
  }
}
export type MyModel = ReturnType<typeof getData>

export async function getUserInfo(model: MyModel): Promise<void> {
  const { data } = await httpService.getUserByIdUser({ userId: loginContext().userId })
  const user = (data ?? {}) as Record<string, unknown>
  const company = user.company as { cname?: string } | string | null | undefined
  model.userInfo = {
    userId: String(user.userId ?? ''),
    headImage: String(user.headPortrait ?? ''),
    userCnName: String(user.userCnName ?? ''),
    userDept: String(user.userDept ?? ''),
    company: (typeof company === 'string' ? company : company?.cname) || loginContext().loginOrgName || '',
  }
}

/** Both approval back ends answer a number, or the list of what waits. */
export async function getWaitApproverCount(model: MyModel): Promise<void> {
  const { loginOrgId: cid, userId: aprvUser } = loginContext()
  const isTravel = globalData.startFlowSource === 'travel'
  const { data } = await (isTravel
    ? httpService.getWaitApproverCount({ cid, aprvUser })
    : httpService.queryAllTodoTasks({ cid, aprvUser }))
  model.approvalCount = Array.isArray(data) ? data.length : Number(data) || 0
}

export async function loadMenu(model: MyModel): Promise<void> {
  const [menu, isNewConfirm] = await Promise.all([getTabMenu(loginContext(), 'my'), isApplyConfirmOpen()])
  Object.assign(model, chooseEntries(menu, isNewConfirm))
}

async function isApplyConfirmOpen(): Promise<boolean> {
  const paramName = 'IS_OPEN_APPLY_CONFIRM'
  const { data } = await httpService.getSystemParameters({
    cid: loginContext().loginOrgId,
    paramNameList: [paramName],
  })
  const rows = (data ?? []) as { paramName: string; paramValue: string }[]
  return rows.find((row) => row.paramName === paramName)?.paramValue === 'true'
}

const STANDARD_MENUS = ['myFlightStandard', 'myHotelStandard', 'myTrainStandard']
const PERSONAL_MENUS = ['personalFlightOrder', 'personalHotelOrder', 'personalActivityOrder']
const NEW_CONFIRM_PAGE = '/src/pages/package-order-confirm/order-confirm-new/order-confirm-new'

export function chooseEntries(menu: string[], isNewConfirm: boolean): Pick<MyModel, 'headerBtns' | 'groups'> {
  const has = (name: string) => menu.includes(name)
  const opened: Record<string, boolean> = {
    myStanrd: STANDARD_MENUS.some(has),
    alternateOrder: has('trainOrder') && !isEdition('qz', 'pel'),
    personalOrder: PERSONAL_MENUS.some(has),
    // Everybody may look for a new version.
    about: true,
  }
  const isShown = ({ name }: MenuEntry) => has(name) || !!opened[name]
  const { headerBtns, groups } = getMenu()
  const first = groups.first.map((entry) =>
    entry.name === 'confirmOrder' && isNewConfirm ? { ...entry, url: NEW_CONFIRM_PAGE } : entry,
  )
  return {
    headerBtns: headerBtns.filter(isShown),
    groups: [first, groups.second, groups.third]
      .map((group) => group.filter(isShown))
      .filter((group) => group.length),
  }
}
