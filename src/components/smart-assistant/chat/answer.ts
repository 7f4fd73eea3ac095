import { assistantAgent } from '@/utils/common-buession/assistant-agent'

export interface Answer {
  text: string
  /** What the assistant for subsidies has worked out. */
  data?: Record<string, unknown>
  /** The server's name for the conversation. */
  sessionId: string
}

/** The server's own words, in place of an answer. */
export class AnswerRefused extends Error {}

/** What stands in a line beside its JSON: other fields of the event stream, and the end. */
const MARKS = /^(?:(?:data:|event: ping)\s*)+|\s*(?:data:\s*)?\[DONE\]$/g

/** Puts an answer together from the pieces of a stream, which may be cut anywhere. */
export function readAnswer(agent?: number) {
  const answer: Answer = { text: '', sessionId: '' }
  let rest = ''
  /** Since the last line that said something. */
  let unread = ''

  /** False for a line that says nothing, or hasn't arrived whole. */
  function take(line: string): boolean {
    const said = recordIn(line.trim().replace(MARKS, ''))
    if (!said) return false
    refuse(said)
    if (said.conversationId) answer.sessionId = String(said.conversationId)
    for (const choice of Array.isArray(said.choices) ? said.choices : []) {
      // The server writes a quotation mark so.
      const content = String(choice?.delta?.content ?? '').replaceAll('&quto;', '"')
      if (Number(said.type) === 1) takeData(recordIn(content.trim()))
      else answer.text += content
    }
    unread = ''
    return true
  }

  function refuse({ errCode, errMsg }: Record<string, unknown>) {
    if (Number(errCode) === 200) throw new AnswerRefused(String(errMsg ?? ''))
  }

  function takeData(data: Record<string, unknown> | undefined) {
    if (!data) return
    if (agent === assistantAgent.ZNBZ) answer.data = data
    else if (agent === assistantAgent.ZCJD && data.remark) answer.text += String(data.remark)
  }

  return {
    answer,
    add(piece: string): void {
      // A refusal is no stream, and may go over several lines.
      unread += piece
      refuse(recordIn(unread.trim()) ?? {})
      const lines = (rest + piece).split(/\r\n|\r|\n/)
      rest = lines.pop()!
      lines.forEach(take)
      if (take(rest)) rest = ''
    },
  }
}

function recordIn(text: string): Record<string, unknown> | undefined {
  if (!text.startsWith('{')) return undefined
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
