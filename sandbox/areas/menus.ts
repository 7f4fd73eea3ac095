import type { Area } from '../area.ts'
import { menus } from '../state/menus.ts'

/** Menu codes are made of pairs of digits; the third pair names the page. */
const codes = (page: string, functions: string[]) =>
  functions.map((menuUrl, place) => ({
    menuCode: `1001${page}${String(place + 1).padStart(2, '0')}`,
    menuUrl,
  }))

/** The same menu in the forms of the two login families. */
export const appMenus: Area = {
  members: {
    '/travel/home/getAppAccessMenu': () => [
      ...codes('01', menus.home.functions),
      ...codes('03', menus.my.functions),
    ],
    'GET /nkvx/mapp/4a/portalmdm/getmenutree': () =>
      Object.values(menus).map(({ title, functions }) => ({
        title,
        subMenus: functions.map((url) => ({ url })),
      })),
  },
}
