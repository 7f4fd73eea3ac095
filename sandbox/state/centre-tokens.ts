import { randomUUID } from 'node:crypto'
import { memory, type Platform } from './platform.ts'

/** What the user centre hands out: a token for each step of its login. */
export interface CentreToken {
  userId: string
  /** Passed name and password; opened a unit; may only change the initial password. */
  is: 'person' | 'unit' | 'newPassword'
  cid?: string
}

const tokensOf = memory(() => new Map<string, CentreToken>())

export function newCentreToken(platform: Platform, token: CentreToken): string {
  const text = randomUUID()
  tokensOf(platform).set(text, token)
  return text
}

export const findCentreToken = (
  platform: Platform,
  text: string | null | undefined,
): CentreToken | undefined => (text ? tokensOf(platform).get(text) : undefined)

export const dropCentreToken = (platform: Platform, text: string): void =>
  void tokensOf(platform).delete(text)

export function dropCentreTokensOf(platform: Platform, userId: string): void {
  for (const [text, token] of tokensOf(platform)) if (token.userId === userId) tokensOf(platform).delete(text)
}

/** The app keeps its token in either of these. */
export const centreTokenIn = (cookies: Readonly<Record<string, string>>): string | undefined =>
  cookies['kvxDataContext.tokenId'] || cookies.kvx_token
