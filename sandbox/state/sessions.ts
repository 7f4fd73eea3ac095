import { randomUUID } from 'node:crypto'
import type { Platform } from './platform.ts'

/** Who is logged in, and for which company. */
export interface Session {
  id: string
  userId: string
  cid: string
  /** The account as it was typed. */
  loginKey: string
  /** Goes with every change that a person makes to the own profile. */
  accessToken: string
  /** The one that the same browser had before. */
  earlier?: string
}

export type LoggedIn = Pick<Session, 'userId' | 'cid' | 'loginKey'>

export function openSession(platform: Platform, who: LoggedIn, earlier?: Session): Session {
  const session = { ...who, id: randomUUID(), accessToken: randomUUID(), earlier: earlier?.id }
  platform.sessions.set(session.id, session)
  return session
}

/** Its first use ends the earlier one, not its opening: when that answer gets lost, the browser has only the old one. */
export function findSession({ sessions }: Platform, id: string | undefined): Session | undefined {
  const session = id ? sessions.get(id) : undefined
  if (session?.earlier) sessions.delete(session.earlier)
  return session
}

export const closeSession = ({ sessions }: Platform, id: string): void => void sessions.delete(id)

export function closeSessionsOf({ sessions }: Platform, userId: string): void {
  for (const [id, session] of sessions) if (session.userId === userId) sessions.delete(id)
}
