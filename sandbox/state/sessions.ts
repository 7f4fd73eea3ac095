import { randomUUID } from 'node:crypto'
import { memory, type Platform } from './platform.ts'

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

const sessionsOf = memory(() => new Map<string, Session>())

export function openSession(platform: Platform, who: LoggedIn): Session {
  const session = { ...who, id: randomUUID(), accessToken: randomUUID() }
  sessionsOf(platform).set(session.id, session)
  return session
}

export const findSession = (platform: Platform, id: string | undefined): Session | undefined =>
  id ? sessionsOf(platform).get(id) : undefined

export const closeSession = (platform: Platform, id: string): void => void sessionsOf(platform).delete(id)
