import { getLan } from '@/locales'

export type TabName = 'home' | 'trips' | 'service' | 'message' | 'my'

export interface TabItem {
  id: number
  name: TabName
  text: string
  iconDefault: string
  iconActive: string
  showRedDot: boolean
  count: number
}

export function getData(tab: TabName = 'home') {
  const tabbarList: TabItem[] = [
    item(0, 'home', 'home.home', 'icon-shouye-moren', 'icon-home_activate'),
    item(1, 'trips', 'trips.trips', 'icon-hangcheng-moren', 'icon-trip_activate'),
    item(2, 'service', 'feedback_index.navBarTitle', 'icon-icon-kefu-moren', 'icon-icon-kefu-moren'),
    item(3, 'message', 'message_center.message', 'icon-xiaoxi-moren1', 'icon-xiaoxijihuo'),
    item(4, 'my', 'my.my', 'icon-wode-moren', 'icon-my_activate'),
  ]
  return {
    metaModel: {
      tabbarList,
      curPage: tab,
      oneMorePressQuit: getLan('oneMorePressQuit') ?? '再按一次退出应用',
    },
  }
}

const item = (
  id: number,
  name: TabName,
  textKey: string,
  iconDefault: string,
  iconActive: string,
): TabItem => ({
  id,
  name,
  text: getLan(textKey),
  iconDefault,
  iconActive,
  showRedDot: false,
  count: 0,
})
