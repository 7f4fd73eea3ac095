import { memory, type Platform } from './platform.ts'

/** Whose trips somebody may see: those of the own people. */
const followedBy = memory(() => new Map<string, string[]>())

export const follow = (platform: Platform, userId: string, others: string[]): void =>
  void followedBy(platform).set(userId, others)

export const followedOf = (platform: Platform, userId: string): string[] =>
  followedBy(platform).get(userId) ?? []
