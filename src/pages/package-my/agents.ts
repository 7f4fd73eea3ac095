import httpService from '@/api'
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { pick } from '@/platform/pick'
import { modal } from '@/utils/ModalsManager'
import { owner } from './user-record'

/** Colleagues who file a person's expenses: the usual ones, and those who advance the money as well. */
export type AgentKind = 'userAgent' | 'userPrePayAgent'
const agentTypes = { userAgent: 0, userPrePayAgent: 1 } as const

export interface Agent {
  userId: Id
  userCnName: string
}

export async function getAgents(kind: AgentKind): Promise<Agent[]> {
  const data = await read.getUserAgentList({ ...owner(), agentType: agentTypes[kind] })
  return (data ?? []).map(({ userAgentID, userAgenName }) => ({
    userId: userAgentID,
    userCnName: userAgenName ?? '',
  }))
}

/** Undefined when nobody has been chosen. */
export const chooseAgents = (kind: AgentKind, agents: Agent[]): Promise<Agent[] | undefined> =>
  pick('/src/pages/package-common/select-traveler/select-traveler', {
    defaultTraveler: agents,
    fromPage: kind,
    navBarTitle: getLan('select_traveler.navBarAgentTitle'),
    selectedTitle: getLan('select_traveler.selectedAgentTitle'),
  })

/** True when these are the agents from now on. */
export async function updateUserAgentList(kind: AgentKind, agents: Agent[]): Promise<boolean> {
  const answer = await httpService.updateUserAgentByUserId({
    ...owner(),
    agentUserIdList: agents.map(({ userId }) => userId),
    agentUserNameList: agents.map(({ userCnName }) => userCnName),
    agentType: agentTypes[kind],
  })
  const isSaved = codeIs(answer, 200)
  if (!isSaved) modal.showToast(answer.message || getLan('personal_info.cardInfoRelate.saveFail'))
  return isSaved
}
