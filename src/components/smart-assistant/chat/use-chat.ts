import { computed, onScopeDispose, ref, shallowReactive, shallowRef } from 'vue'
import { uuid } from '@/utils/commonUtil'
import { AnswerRefused, type Answer } from './answer'
import { askAssistant, reasonOf, type Asker, type Question } from './ask'
import { keptConversations, type ChatMessage } from './conversations'
import { segmentsOf, type Segment } from './segments'

/** How often a growing answer is drawn: words flow, and scrolling keeps most of each frame. */
const ROUND = 50
/** The same for whoever reads further up, and sees nothing of it. */
const ROUND_BELOW = 500

interface ChatSettings {
  asker: Asker
  storeAs: string
  /** Which card shows these data, if any. */
  cardOf?: (data: Record<string, unknown>) => Pick<ChatMessage, 'type' | 'json'> | undefined
  /** What the server is told of a question; all of it, unless this changes something. */
  questionOf?: (question: Question, conversation: string) => Question
}

/**
 * Conversations with the assistant: one question at a time, each answer in the conversation where it was asked. Whoever
 * asks in another one meanwhile has given that answer up.
 */
export function useChat({ asker, storeAs, cardOf, questionOf = (question) => question }: ChatSettings) {
  const { all, save } = keptConversations(storeAs)
  const current = ref('')
  const kind = ref(0)
  const messages = computed(() => all.get(current.value) ?? [])
  const list = computed(() =>
    [...all].map(([id, said]) => ({ id, name: said.find(({ isMine }) => isMine)?.text ?? '' })).toReversed(),
  )
  /** The end of the conversation is in sight. */
  const isFollowing = ref(true)
  const running = shallowRef<{ id: string; request: AbortController }>()
  const isBusy = computed(() => running.value?.id === current.value)

  const message = (fields: Partial<ChatMessage>): ChatMessage =>
    shallowReactive({ isMine: false, text: '', context: [], selectAgentType: kind.value, ...fields })

  /** Adds to the conversation in view; the first message makes it. */
  function add(fields: Partial<ChatMessage>): void {
    current.value ||= uuid()
    const id = current.value
    const said = all.get(id) ?? shallowReactive([])
    // What was used last stands last.
    all.delete(id)
    all.set(id, said)
    said.push(message(fields))
    save(id)
  }

  /** `said` shows as the person's own words. */
  async function send(content: unknown, said = String(content)): Promise<void> {
    if (isBusy.value || !said.trim()) return
    add({ isMine: true, text: said })
    await answer(content)
  }

  /** `former`: what has been said to the same question. It stays until something comes in its place. */
  async function answer(content: unknown, former: Segment[] = []): Promise<void> {
    stop()
    add({ isThinking: true, asked: content })
    const id = current.value
    const said = all.get(id)!
    const reply = said.at(-1)!
    const own = (running.value = { id, request: new AbortController() })
    let latest: Answer | undefined
    let timer: ReturnType<typeof setTimeout> | undefined
    let shown: Answer['data']

    function show() {
      clearTimeout(timer)
      timer = undefined
      if (!latest) return
      // People fill in a card: it is made once from its data.
      const card = latest.data && latest.data !== shown && cardOf?.(latest.data)
      shown = latest.data
      if (card) Object.assign(reply, card)
      else if (!reply.type) reply.context = segmentsOf(latest.text)
      if (latest.sessionId) reply.sessionId = latest.sessionId
    }

    const sessionId = said.findLast((earlier) => earlier.sessionId)?.sessionId ?? ''
    const question = questionOf({ content, sessionId, agent: reply.selectAgentType }, id)
    try {
      await askAssistant(
        asker,
        question,
        (soFar) => {
          latest = soFar
          timer ??= setTimeout(show, isFollowing.value ? ROUND : ROUND_BELOW)
        },
        own.request.signal,
      )
      show()
      if (!reply.type && !reply.context.length) throw new AnswerRefused('没有收到回答')
    } catch (error) {
      reply.isFailed = true
      reply.text = reasonOf(error)
    } finally {
      clearTimeout(timer)
      show()
      if (!reply.type && !reply.context.length) reply.context = former
      reply.isThinking = false
      if (running.value === own) running.value = undefined
      // The conversation may have been deleted meanwhile.
      if (all.has(id)) save(current.value)
    }
  }

  /** Asks the last question again; its answer takes the place of the one that was there. */
  async function renew(): Promise<void> {
    const last = messages.value.at(-1)
    if (isBusy.value || !last || last.isMine || last.asked === undefined) return
    messages.value.pop()
    kind.value = last.selectAgentType
    await answer(last.asked, last.context)
  }

  function open(id: string): void {
    current.value = id
    kind.value = messages.value.at(-1)?.selectAgentType ?? 0
  }

  function remove(id: string): void {
    if (all.get(id)?.at(-1)?.isThinking) stop()
    all.delete(id)
    if (id === current.value) open('')
    save(current.value)
  }

  const stop = () => running.value?.request.abort()
  const keep = () => save(current.value)
  const keepPieces = () => running.value && save(running.value.id)
  addEventListener('pagehide', keepPieces)
  onScopeDispose(() => {
    removeEventListener('pagehide', keepPieces)
    stop()
  })

  return { messages, list, current, kind, isBusy, isFollowing, add, send, renew, open, remove, stop, keep }
}
export type Chat = ReturnType<typeof useChat>
