import { seeds } from '../seeds/index.ts'
import type { Post } from './people.ts'

const titles = { home: '首页', my: '我的' }

/** The functions that a company's people find in the app. Whoever is not on the staff may travel, and no more. */
export function menusOf({ cid, isVirtual }: Post) {
  const theirs = seeds().filter(({ menus }) => menus?.companies?.includes(cid) ?? true)
  const forOutsiders = theirs.flatMap(({ menus }) => menus?.forOutsiders ?? [])
  const tab = (name: keyof typeof titles) => ({
    title: titles[name],
    functions: theirs
      .flatMap(({ menus }) => menus?.[name] ?? [])
      .filter((one) => !isVirtual || forOutsiders.includes(one)),
  })
  return { home: tab('home'), my: tab('my') }
}
