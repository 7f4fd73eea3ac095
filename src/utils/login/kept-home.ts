import type { Article } from '@/api/records/home'
import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'

/** What the home page has shown last: the next start renders it at once, before the platform has answered. */
export interface KeptHome {
  tiles: Tile[]
  banners: Article[]
}

/** One function of the app on the home page, ready to be rendered. */
export interface Tile {
  /** The menu code that grants it. */
  type: string
  name: string
  imgClass: string
  isShow: boolean
  /** How much waits there. */
  count?: string | number
}

const keys = { tiles: '_menuData', banners: '_bannerData' } as const
/** The keys name the person only, and a person may work for several companies. */
const COMPANY = '_homeCompany'

export const isOfKeptHome = (key: string): boolean =>
  [...Object.values(keys), COMPANY].some((ending) => key.endsWith(ending))

export function readKeptHome(): KeptHome {
  const { userId, loginOrgId } = loginContext()
  const isSameCompany = readStorage(userId + COMPANY) === loginOrgId
  const read = (key: string) => (isSameCompany ? listIn(readStorage<string>(userId + key)) : [])
  return { tiles: read(keys.tiles), banners: read(keys.banners) }
}

function listIn(text = '[]') {
  try {
    const list = JSON.parse(text)
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}

export function keepHome<Part extends keyof KeptHome>(part: Part, list: KeptHome[Part]): void {
  const { userId, loginOrgId } = loginContext()
  if (!userId) return
  // What another company has left there must not pass for this one's.
  if (readStorage(userId + COMPANY) !== loginOrgId)
    for (const key of Object.values(keys)) writeStorage(userId + key, undefined)
  writeStorage(userId + COMPANY, loginOrgId)
  writeStorage(userId + keys[part], JSON.stringify(list))
}
