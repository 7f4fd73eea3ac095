import { globalData } from '@/global-data'
import { fetchPart, keep } from '@/platform/on-demand'
import { getLoginContextSync } from '@/session'
import type { FailedResponse } from './failures'
import { needsSession, saysLoggedOut } from './lost-session'
import { reactions } from './reactions'
import type { Call } from './travelOldServices'

/** Whether the platform wants requests signed with the session's token. */
const isSecurity = (): boolean => globalData._kvx_remote_security === true

const plainClient = keep(() => import('./travelOldServices'))
const signedClient = keep(() => import('./kit/facade'))

const SESSION_ENDED = 601

/** A refusal because the session has ended is no answer: it ends as it does where platforms have a status for it. */
export async function send(call: Call): Promise<any> {
  const asker = getLoginContextSync()
  const answer = await ask(call)
  if (!asker || !saysLoggedOut(answer) || !needsSession(call.path)) return answer
  // Whoever has logged in anew meanwhile has another session.
  if (getLoginContextSync()?.newToken === asker.newToken) reactions.loggedOut()
  const failure: FailedResponse = { status: SESSION_ENDED }
  throw failure
}

/** The client arrives with the first request, so that a page shows before it. Such a platform has a client of its own. */
async function ask(call: Call): Promise<any> {
  const { method, path, body, headers } = call
  if (isSecurity()) {
    const kit = await fetchPart(signedClient)
    return method === 'POST' ? kit.doPost(path, body, headers) : kit.doGet(path, headers)
  }
  const client = await fetchPart(plainClient)
  return client.send(call, ask)
}
