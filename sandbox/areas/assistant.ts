/*
 * Answers a chat question with a stream of events. The question must carry every name in FIELDS
 * and arrive without filled cookies; then the lines from linesFor pass through inPieces, which
 * recuts them into byte chunks.
 */
import { File, type Area } from '../area.ts'
import { linesFor, type Question } from '../rules/assistant.ts'
import { Refusal, status } from '../server/refusal.ts'

/** Another firm's server: no platform of ours, no session, and no protocol. */
export const CHAT_SERVER = '/sandbox/chat-server'

const FIELDS = ['timestamp', 'customer', 'role', 'mobile', 'user', 'cid', 'company', 'sessionId', 'content']

export const assistant: Area = {
  everyone: {
    [`${CHAT_SERVER}/ai/chat`](body: string, { cookies, platform }) {
      const question = JSON.parse(body) as Question
      // Only presence counts: a field holding an empty text passes.
      const missing = FIELDS.find((name) => !(name in question))
      if (missing) throw new Refusal(status.badRequest, `the field ${missing} is missing`)
      if (Object.values(cookies).some(Boolean))
        throw new Refusal(status.badRequest, 'the platform’s cookies are nobody else’s business')
      return new File('text/event-stream', inPieces(linesFor(question, platform)))
    },
  },
}

/** As a network delivers them: cut anywhere, also within a character. */
async function* inPieces(lines: AsyncIterable<string>): AsyncGenerator<Uint8Array> {
  let rest: Uint8Array = new Uint8Array()
  for await (const line of lines) {
    const bytes = Buffer.concat([rest, Buffer.from(line)])
    // Holds back the last five bytes for the next round. A first line of 12 bytes yields 7 and
    // keeps 5; with a next line of 10 bytes, 15 are at hand and 10 go out.
    const cut = Math.max(0, bytes.length - 5)
    yield bytes.subarray(0, cut)
    rest = bytes.subarray(cut)
  }
  // Without this the stream would lose its last bytes.
  yield rest
}
