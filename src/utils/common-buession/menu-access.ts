import { sysConfigTravel } from '@env/index'
import { read } from '@/api/read'
import { globalData } from '@/global-data'
import { isTextOf } from '@/locales'
import { readStorage } from '@/platform/storage'
import { keepForSession, loginContext, ownerOfSession, type LoginContext } from '@/session'
import { gate, type Objection } from '@/utils/gates/gate'
import { retryOnce } from '@/utils/retry-once'

/** What a person's role allows to open. */

interface OpenFunction {
  flowName?: string
  billTypeName?: string
}

/** Only one way of running the app has such a menu; in the others everybody has everything. */
export function isHasAuthor(name: string): boolean {
  if (globalData.runMode !== 'tallowen') return true
  const menu = readStorage<OpenFunction[]>('menuList') ?? []
  return menu.some(({ flowName, billTypeName }) => (flowName || billTypeName)?.includes(name))
}

/** Whether the home page offers `key`. A booking that has been taken down is explained. */
export const isOpenHomeMenuAccess = gate(
  async (user: LoginContext, key: string) =>
    (await retryOnce(() => getTabMenu(user, 'home'))).includes(key) || suspension(key),
)

/** The fifth and sixth of the eight characters of a menu's code. */
const tabCodes = { home: '01', my: '03' }

type Tab = keyof typeof tabCodes

const MY_MENU = 'myMenu'
/** What "my" offered last in this session: it holds as long as the platform doesn't say otherwise. */
export const lastMyMenu = (): string[] | undefined => readStorage<string[]>(MY_MENU)

/** What the tabs of the home page offer this user. */
export async function getMenus(user: LoginContext): Promise<Record<Tab, string[]>> {
  const owner = ownerOfSession()
  const menus = await askForMenus(user)
  if (owner === ownerOfSession()) keepForSession(MY_MENU, menus.my)
  return menus
}

/** The company's menu, or the user centre's for its own logins. */
async function askForMenus(user: LoginContext): Promise<Record<Tab, string[]>> {
  if (user.rtqUserId) {
    const data = await read.getRoleMenuList()
    // Whoever has no menu gets no list.
    const groups = Array.isArray(data) ? data : []
    return ofEachTab(
      (tab) =>
        groups.find(({ title }) => isTextOf(`mainPageName.${tab}`, title))?.subMenus?.map(({ url }) => url) ??
        [],
    )
  }
  const data = await read.getAppAccessMenu({ cid: user.loginOrgId })
  return ofEachTab((tab) => {
    const codeOfTab = new RegExp(`^.{4}${tabCodes[tab]}..$`)
    return (data ?? []).filter(({ menuCode }) => codeOfTab.test(menuCode)).map(({ menuUrl }) => menuUrl)
  })
}

const ofEachTab = (menuOf: (tab: Tab) => string[]): Record<Tab, string[]> => ({
  home: menuOf('home'),
  my: menuOf('my'),
})

export const getTabMenu = async (user: LoginContext, tab: Tab): Promise<string[]> =>
  (await getMenus(user))[tab]

const AUTOMATIC = 'IS_OPEN_AUTO_REIMBURSEMENT'

/** Whoever confirms both costs and trips has them reimbursed without a bill: nothing of such a trip changes afterwards. */
export function rememberReimbursement(home: readonly string[]): boolean {
  const isAutomatic = home.includes('subsidyConfirm') && home.includes('travelConfirm')
  keepForSession(AUTOMATIC, isAutomatic)
  return isAutomatic
}

/** The home page has mostly learned it; after a new version, or behind a link, it hasn't yet. */
export const isReimbursedByItself = async (): Promise<boolean> =>
  readStorage<boolean>(AUTOMATIC) ??
  rememberReimbursement(await retryOnce(() => getTabMenu(loginContext(), 'home')))

function suspension(key: string): Objection | false {
  const { serviceName, hotlineTransfers, serviceMobile, serviceMobileSpare } = sysConfigTravel
  const hotline = `${serviceMobile}${hotlineTransfers ? '(转1)' : ''}${serviceMobileSpare ? `或${serviceMobileSpare}` : ''}`
  const urgent = (business: string) =>
    `如有紧急${business}业务，可致电${serviceName}24小时客服保障热线${hotline}，`
  const notice = {
    flight: `机票预订模块将暂时下架，${urgent('机票预订、改签、退票')}`,
    train: '火车票预订模块将暂时下架,，',
    hotel: `酒店预订模块将暂时下架，${urgent('酒店预订、退房')}`,
  }[key]
  if (!notice) return false
  return {
    title: '提示',
    button: '我知道了',
    text: `尊敬的${serviceName}用户：为保障系统安全稳定运行，${serviceName}${notice}给您带来不便，敬请谅解。感谢您的理解和支持！`,
  }
}
