import { memory, type Platform } from './platform.ts'
import { railwayOf } from './trains.ts'

type Proof = 'code' | 'face' | ''

interface RailwayAccount {
  account: string
  isVerified: boolean
}

/** By the person who books. */
export const railwayAccountsOf = memory(() => new Map<string, RailwayAccount>())

/** 何琳 has a new phone number there, and 陈屿 must show his face. */
const proofs: Record<string, Proof> = { 2007: 'code', 2004: 'face' }
export const proofFor = (platform: Platform, userId: string): string =>
  railwayOf(platform).proof || proofs[userId] || ''

/** Whether the railway still knows who orders; if it has logged everybody out, they prove it anew. */
export function isLoggedIn(platform: Platform, userId: string): boolean {
  const railway = railwayOf(platform)
  if (railway.verifyMode !== '1') return true
  if (railway.isLoggedOut) {
    for (const account of railwayAccountsOf(platform).values()) account.isVerified = false
    railway.isLoggedOut = false
  }
  return !!railwayAccountsOf(platform).get(userId)?.isVerified
}
