import { getLan, type TextKey } from '@/locales'
import type { HomeTab } from '@/mixins/travelMixin'

export interface TabItem {
  name: HomeTab
  text: string
  iconDefault: string
  iconActive: string
  showRedDot: boolean
  count: number
}

export const getTabs = (): TabItem[] => [
  item('home', 'home.home', 'icon-shouye-moren', 'icon-home_activate'),
  item('trips', 'trips.trips', 'icon-hangcheng-moren', 'icon-trip_activate'),
  item('service', 'feedback_index.navBarTitle', 'icon-icon-kefu-moren', 'icon-icon-kefu-moren'),
  item('message', 'message_center.message', 'icon-xiaoxi-moren1', 'icon-xiaoxijihuo'),
  item('my', 'my.my', 'icon-wode-moren', 'icon-my_activate'),
]

export const getData = () => ({
  metaModel: {
    tabbarList: getTabs(),
    curPage: 'home' as HomeTab,
    oneMorePressQuit: getLan('oneMorePressQuit'),
  },
})

const item = (name: HomeTab, textKey: TextKey, iconDefault: string, iconActive: string): TabItem => ({
  name,
  text: getLan(textKey),
  iconDefault,
  iconActive,
  showRedDot: false,
  count: 0,
})
