import type { Id, InCompany } from './common'

/** What a rank may book, and whether it may book above that. */

/** One group for each way in which what is above the standard is treated: 0 allowed, 1 refused, other hidden. */
export type RankControlGroups = Record<string, { userName: string; rankOverStandardControl?: Id }[]>

export interface RankControlQuery extends InCompany {
  /** The kind of order: 0 flight, 1 hotel, 6 train. */
  typeId: Id
  userIds: Id[]
}
