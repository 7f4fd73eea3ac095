import { stamp } from './clock.ts'
import { memory, newId, type Platform } from './platform.ts'

/** What somebody has marked to find it again, with the words that the client keeps about it. */
export interface Favourite extends Record<string, unknown> {
  id: string
  cid: string
  userId: string
  objectId: string
  createDate: string
}

/** Newest first. */
const favouritesOf = memory<Favourite[]>(() => [])

type Owner = Pick<Favourite, 'cid' | 'userId'>

export const favouritesFor = (platform: Platform, { cid, userId }: Owner): Favourite[] =>
  favouritesOf(platform).filter((one) => one.cid === cid && one.userId === userId)

/** A second tap marks nothing twice. */
export function addFavourite(platform: Platform, owner: Owner, said: Record<string, unknown>): void {
  const objectId = String(said.objectId)
  if (favouritesFor(platform, owner).some((one) => one.objectId === objectId)) return
  const { cid, userId } = owner
  favouritesOf(platform).unshift({ ...said, cid, userId, objectId, id: newId(platform), createDate: stamp() })
}

/** False: it isn't there, or somebody else's. */
export function dropFavourite(platform: Platform, owner: Owner, id: string): boolean {
  const favourite = favouritesFor(platform, owner).find((one) => one.id === id)
  if (!favourite) return false
  favouritesOf(platform).splice(favouritesOf(platform).indexOf(favourite), 1)
  return true
}
