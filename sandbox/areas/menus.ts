import { asks, type Area, type Member } from '../area.ts'
import { menusOf } from '../state/menus.ts'
import { postIn } from '../state/people.ts'

/** Menu codes are made of pairs of digits; the third pair names the page. */
const codes = (page: string, functions: string[]) =>
  functions.map((menuUrl, place) => ({
    menuCode: `1001${page}${String(place + 1).padStart(2, '0')}`,
    menuUrl,
  }))

const menusFor = ({ user, company }: Member) => menusOf(postIn(user, company.cid)!)

/** The user centre also tells who may travel with people from outside. */
const rights = ({ user, company }: Member): string[] =>
  postIn(user, company.cid)!.isVirtual ? [] : ['thirdPersonAuthority']

/** The same menu in the forms of the two login families. */
export const appMenus: Area = {
  members: {
    '/travel/home/getAppAccessMenu': asks(['cid'], (_, member: Member) => {
      const { home, my } = menusFor(member)
      return [...codes('01', home.functions), ...codes('03', my.functions)]
    }),
    'GET /nkvx/mapp/4a/portalmdm/getmenutree': (_, member: Member) =>
      Object.values(menusFor(member)).map(({ title, functions }) => ({
        title,
        subMenus: [...functions, ...rights(member)].map((url) => ({ url })),
      })),
  },
}
