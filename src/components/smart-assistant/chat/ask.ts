import { sysConfigTravel } from '@env/index'
import { timestamp as clock } from '@/platform/clock'
import { request, TransportError } from '@/platform/request'
import { readStorage, writeStorage } from '@/platform/storage'
import type { LoginContext } from '@/session'
import { AnswerRefused, readAnswer, type Answer } from './answer'

const SERVER = 'tmcUrl'
/** Where the chat server is, the platform tells. */
export const setChatServer = (address: string): unknown => writeStorage(SERVER, address)
export const chatServer = (): string => readStorage<string>(SERVER) ?? ''

/** All that the chat server learns of a person. */
export type Asker = Pick<
  LoginContext,
  'mobilePhone' | 'userCnName' | 'loginOrgId' | 'rankId' | 'loginOrgName'
>

export interface Question {
  /** Words, or the data of a step on the way to a subsidy. */
  content: unknown
  sessionId: string
  agent?: number
}

/** Asks once. What has come so far is heard again and again; the promise fails when the rest doesn't come. */
export async function askAssistant(
  asker: Asker,
  { content, sessionId, agent }: Question,
  onAnswer: (answer: Answer) => void,
  signal: AbortSignal,
): Promise<void> {
  const reader = readAnswer(agent)
  let refusal: unknown
  const timestamp = clock()
  const { status } = await request({
    url: `${chatServer()}/ai/chat`,
    method: 'POST',
    headers: { 'Content-Type': 'application/json', timestamp: String(timestamp), JTENTT: '3' },
    data: JSON.stringify({
      timestamp,
      customer: sysConfigTravel.customer.toLowerCase(),
      role: 'user',
      mobile: asker.mobilePhone,
      user: asker.userCnName,
      cid: asker.loginOrgId,
      rank: asker.rankId,
      company: asker.loginOrgName,
      sessionId,
      content,
      agent,
    }),
    withCookies: false,
    isQuiet: true,
    signal,
    onPiece(piece) {
      try {
        reader.add(piece)
        onAnswer(reader.answer)
      } catch (error) {
        refusal = error
      }
    },
  })
  if (refusal) throw refusal
  if (status < 200 || status > 299) throw new AnswerRefused(`服务暂时不可用（${status}）`)
}

/** In a person's words. */
export function reasonOf(error: unknown): string {
  if (error instanceof AnswerRefused) return error.message || '服务暂时不可用'
  if (!(error instanceof TransportError)) throw error
  return { aborted: '已停止回答', timeout: '等待超时，回答未完成', network: '网络已断开，回答未完成' }[
    error.reason
  ]
}
