import { memory } from './platform.ts'

/** 0: who files a person's expenses; 1: who advances the money as well. */
export type AgentType = '0' | '1'

export interface Agent {
  userAgentID: string
  userAgenName: string
}

export const agentsOf = memory(
  () =>
    new Map<string, Record<AgentType, Agent[]>>([
      ['2001', { 0: [{ userAgentID: '2007', userAgenName: '何琳' }], 1: [] }],
    ]),
)
