import { shallowReactive } from 'vue'
import { fitsInStorage, readStorage } from '@/platform/storage'
import type { Segment } from './segments'

/** One bubble. Its fields are those of the stored history. */
export interface ChatMessage {
  isMine: boolean
  /** Plain words: a person's own, a reply of the app, or why an answer ended early. */
  text: string
  /** A streamed answer. */
  context: Segment[]
  /** The answer is on its way. */
  isThinking?: boolean
  isFailed?: boolean
  /** What an answer answers, to ask it again. */
  asked?: unknown
  /** The server's name for the conversation. */
  sessionId?: string
  selectAgentType: number
  /** Data in place of words, and which card shows them. */
  type?: number
  json?: Record<string, unknown>
}

/** The conversations of one person on this phone, the latest last. */
export function keptConversations(key: string) {
  const all = shallowReactive(new Map<string, ChatMessage[]>())
  const kept = readStorage<Record<string, ChatMessage[]>>(key)
  for (const [id, messages] of Object.entries(kept ?? {}))
    if (Array.isArray(messages)) all.set(id, shallowReactive(messages.map((message) => revived(message))))

  /** A full store loses the oldest; the one in use stays. */
  function save(current: string): void {
    while (!fitsInStorage(key, Object.fromEntries(all))) {
      const oldest = [...all.keys()].find((id) => id !== current)
      if (!oldest) return
      all.delete(oldest)
    }
  }
  return { all, save }
}

/** Nothing comes any more for an answer that the end of the app has cut off. */
function revived(message: ChatMessage): ChatMessage {
  const isCut = message.isThinking
  return shallowReactive({
    ...message,
    context: message.context ?? [],
    ...(isCut && { isThinking: false, isFailed: true, text: '回答未完成' }),
  })
}
