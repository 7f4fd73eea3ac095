/*
 * Runs `useChat` against a faked network and an in-memory `localStorage`, and checks what
 * conversations hold after broken, renewed, abandoned and empty answers. Replies are queued before
 * the question is sent, because each request takes the next one in the queue. `store` outlives a
 * single `useChat`, so a second `open()` within a test reads what the first one saved. After each
 * test the scope is stopped, and store, room and network are reset.
 */
import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { useChat, type Chat } from './use-chat'

const network = vi.fn<typeof fetch>()
vi.stubGlobal('fetch', network)
// `useChat` registers for `pagehide` by the bare global name, so both functions must exist even
// where no window does.
vi.stubGlobal('addEventListener', () => {})
vi.stubGlobal('removeEventListener', () => {})

/** As much as fits into a phone. */
let room = Infinity
const store = new Map<string, string>()
vi.stubGlobal('localStorage', {
  getItem: (key: string) => store.get(key) ?? null,
  setItem(key: string, value: string) {
    // The limit counts the characters of one value, not the sum over all keys.
    if (value.length > room) throw new Error('the store is full')
    store.set(key, value)
  },
  removeItem: (key: string) => store.delete(key),
})

const line = (content: string) =>
  new TextEncoder().encode(
    `data: ${JSON.stringify({ conversationId: 'c1', choices: [{ delta: { content } }] })}\n\n`,
  )

/** The server says these words; then the line breaks, or the answer is complete. */
function serverSays(words: string[], isBroken = false) {
  network.mockImplementationOnce(async () => {
    const body = new ReadableStream<Uint8Array>({
      async start(controller) {
        for (const word of words) controller.enqueue(line(word))
        // Waits one timer turn so that the pieces are read first: an error discards whatever is
        // still queued in the stream.
        await new Promise((resolve) => setTimeout(resolve))
        if (isBroken) controller.error(new TypeError('lost'))
        else controller.close()
      },
    })
    return new Response(body)
  })
}

let scope = effectScope()
/**
 * `onScopeDispose` needs an active scope; stopping that scope after the test also aborts a request
 * that still runs.
 */
const open = (): Chat =>
  scope.run(() => useChat({ asker: { loginOrgId: '1001', mobilePhone: '138' }, storeAs: 'chats' }))!
const lastOf = (chat: Chat) => chat.messages.value.at(-1)!
const bodies = () => network.mock.calls.map(([, options]) => JSON.parse(String(options!.body)))

beforeEach(() => void (scope = effectScope()))
afterEach(() => {
  scope.stop()
  store.clear()
  room = Infinity
  network.mockReset()
})

it('a broken answer keeps its pieces, is still there later, and gives way to the next try', async () => {
  const chat = open()
  serverSays(['前半', '段'], true)
  await chat.send('标准？')
  const broken = { context: [{ type: 'content', content: '前半段' }], isFailed: true, isThinking: false }
  expect(lastOf(chat)).toMatchObject(broken)

  // A second instance shares nothing with the first but the store, so this shows that the failed
  // answer was saved.
  const later = open()
  later.open(later.list.value[0]!.id)
  expect(lastOf(later)).toMatchObject(broken)

  serverSays(['整段'])
  await later.renew()
  expect(later.messages.value.map(({ text, context }) => text || context[0]?.content)).toEqual([
    '标准？',
    '整段',
  ])
  // The session is empty the second time, too: `renew` takes the broken reply out before `answer`
  // looks for an earlier session id.
  expect(bodies()).toMatchObject([
    { content: '标准？', sessionId: '' },
    { content: '标准？', sessionId: '' },
  ])
})

it('an answer that is asked for anew in vain is still there', async () => {
  const chat = open()
  serverSays(['整段'])
  await chat.send('标准？')
  // Breaks before any word arrives, so `answer` puts the former segments back and marks the reply
  // as failed.
  serverSays([], true)
  await chat.renew()
  expect(lastOf(chat)).toMatchObject({ context: [{ type: 'content', content: '整段' }], isFailed: true })
})

it('an answer stays in the conversation where it was asked for; meanwhile nothing else is sent', async () => {
  const chat = open()
  serverSays(['答案'])
  const answered = chat.send('第一个')
  // Returns without adding a message, since the conversation in view is still waiting for its
  // answer.
  await chat.send('太早')
  const first = chat.current.value
  // Leaving a conversation does not abort its request; only a question asked elsewhere would.
  chat.open('')
  await answered
  expect(chat.messages.value).toEqual([])
  serverSays(['另一个答案'])
  await chat.send('第二个')
  expect(chat.list.value.map(({ name }) => name)).toEqual(['第二个', '第一个'])
  chat.open(first)
  expect(lastOf(chat).context).toEqual([{ type: 'content', content: '答案' }])
  // Two requests, not three: the early question never went out. The second conversation is new and
  // so has no session to name.
  expect(bodies().map(({ sessionId }) => sessionId)).toEqual(['', ''])

  // The first conversation is in view again, and its earlier reply supplies the session id.
  serverSays(['更多'])
  await chat.send('接着')
  expect(bodies().at(-1).sessionId).toBe('c1')
})

it('whoever asks in another conversation gives up the answer that is still on its way', async () => {
  const chat = open()
  // Stays pending until the signal aborts, as a real request would.
  network.mockImplementationOnce(
    (_, options) =>
      new Promise((_resolve, reject) => {
        options!.signal!.addEventListener('abort', () => reject(new DOMException('', 'AbortError')))
      }),
  )
  const givenUp = chat.send('第一个')
  const first = chat.current.value
  chat.open('')
  serverSays(['答案'])
  await chat.send('第二个')
  expect(lastOf(chat).context).toEqual([{ type: 'content', content: '答案' }])
  // The failure is written to the reply only after the abort has been caught, so the checks below
  // must wait for it.
  await givenUp
  chat.open(first)
  expect(lastOf(chat)).toMatchObject({ isFailed: true, text: '已停止回答' })
})

it('a full store loses the oldest conversation, never the one in use', async () => {
  const chat = open()
  for (const question of ['一', '二', '三']) {
    chat.open('')
    serverSays(['答'.repeat(300)])
    await chat.send(question)
    // Holds from the second question on. Two conversations with answers of 300 characters are
    // expected to fit into 1200; the third pushes out the oldest.
    room = 1200
  }
  expect(chat.list.value.map(({ name }) => name)).toEqual(['三', '二'])
  expect(open().list.value).toHaveLength(2)
})

it('no answer at all is told as one that failed', async () => {
  const chat = open()
  serverSays([])
  await chat.send('在吗？')
  expect(lastOf(chat)).toMatchObject({ isFailed: true, text: '没有收到回答' })
})
