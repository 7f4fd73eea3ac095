/*
 * Describes the five tabs of the main page and the state it starts with, the home tab being
 * current. Each tab starts without a red dot and with a count of 0.
 */
import type { HomeTab } from '@/mixins/home-address'
import { mainPageName } from '@/utils/common/codes'

export interface TabItem {
  name: HomeTab
  text: string
  iconDefault: string
  iconActive: string
  showRedDot: boolean
  count: number
}

/**
 * `item` is defined further down, which works because this runs only when called, after the module
 * has loaded.
 */
export const getTabs = (): TabItem[] => [
  item('home', mainPageName.home, 'icon-shouye-moren', 'icon-home_activate'),
  item('trips', mainPageName.trip, 'icon-hangcheng-moren', 'icon-trip_activate'),
  item('service', mainPageName.support, 'icon-icon-kefu-moren', 'icon-icon-kefu-moren'),
  item('message', mainPageName.message, 'icon-xiaoxi-moren1', 'icon-xiaoxijihuo'),
  item('my', mainPageName.my, 'icon-wode-moren', 'icon-my_activate'),
]

/**
 * Each call builds new objects, so a dot or count set on one page's tabs doesn't reach another's.
 */
export const getData = () => ({
  metaModel: {
    tabbarList: getTabs(),
    curPage: 'home' as HomeTab,
  },
})

const item = (name: HomeTab, text: string, iconDefault: string, iconActive: string): TabItem => ({
  name,
  text,
  iconDefault,
  iconActive,
  showRedDot: false,
  count: 0,
})
