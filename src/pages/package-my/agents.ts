/*
 * Reads, chooses and saves the agents of the person that owner() names. The kind selects one of
 * two separate lists, and the same code is used for reading and saving. Choosing only returns a
 * selection; nothing is stored until updateUserAgentList is called with it.
 */
import httpService from '@/api'
import { read } from '@/api/read'
import { Refused } from '@/api/refusal'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { pick } from '@/platform/pick'
import { changed, sendOnce } from '@/utils/sending-once'
import { owner } from './user-record'

/** Colleagues who file a person's expenses: the usual ones, and those who advance the money as well. */
export type AgentKind = 'userAgent' | 'userPrePayAgent'
const agentTypes = { userAgent: 0, userPrePayAgent: 1 } as const

export interface Agent {
  userId: Id
  userCnName: string
}

/**
 * No answer counts as no agents. The server's field names are translated here, so the rest works
 * with Agent alone.
 */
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

/** Rejects where these aren't the agents from now on. */
export async function updateUserAgentList(kind: AgentKind, agents: Agent[]): Promise<void> {
  // Replaces the list as a whole: ids and names go out as two arrays in the same order, and an
  // agent left out of `agents` isn't sent.
  const ids = agents.map(({ userId }) => userId)
  async function save(): Promise<void> {
    const answer = await httpService.updateUserAgentByUserId({
      ...owner(),
      agentUserIdList: ids,
      agentUserNameList: agents.map(({ userCnName }) => userCnName),
      agentType: agentTypes[kind],
    })
    // An answer with another code is turned into a rejection, with the server's message where
    // there is one.
    if (!codeIs(answer, 200))
      throw new Refused(answer.message || getLan('personal_info.cardInfoRelate.saveFail'))
  }
  // Reads the list back in the same shape as `facts` below, so that the two can be compared by
  // their ids.
  const present = async () => ({ ids: (await getAgents(kind)).map(({ userId }) => userId) })
  await sendOnce(save, changed({ now: present, facts: { ids }, result: () => {} }))
}
