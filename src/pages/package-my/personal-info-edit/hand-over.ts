import type { Agent, AgentKind } from '../agents'
import type { UserRecord } from '../user-record'
import type { TextType } from './text-fields'

/** What the profile gives to the page that changes one thing of it. */
export type HandOver =
  | { type: 'gender' | 'company' | TextType; value: UserRecord }
  | { type: AgentKind; value: UserRecord; agents: Agent[] }
