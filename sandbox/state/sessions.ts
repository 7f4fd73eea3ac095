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
}

export type LoggedIn = Omit<Session, 'id' | 'accessToken'>

export function openSession(platform: Platform, who: LoggedIn): Session {
  const session = { ...who, id: randomUUID(), accessToken: randomUUID() }
  platform.sessions.set(session.id, session)
  return session
}

export const findSession = ({ sessions }: Platform, id: string | undefined): Session | undefined =>
  id ? sessions.get(id) : undefined

export const closeSession = ({ sessions }: Platform, id: string): void => void sessions.delete(id)
