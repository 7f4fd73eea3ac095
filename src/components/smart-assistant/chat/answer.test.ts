/*
 * Feeds made-up event streams to `readAnswer` and compares what it has gathered once the last
 * piece is in. Each stream is replayed in several cuts, since a piece may end anywhere. A refusal,
 * which comes as bare JSON, has a test of its own.
 */
import { expect, it } from 'vitest'
import { assistantAgent } from '@/utils/common-buession/assistant-agent'
import { AnswerRefused, readAnswer, type Answer } from './answer'

const { PTWD, ZCJD, ZNBZ } = assistantAgent
const line = (content: string, type = 0, conversationId = 'c1') =>
  `data: ${JSON.stringify({ type, conversationId, choices: [{ delta: { content } }] })}\n\n`
/**
 * Encoded twice: the record is text within the event's JSON, and type 1 has the reader parse it
 * again.
 */
const data = (value: object) => line(JSON.stringify(value), 1)
const DONE = 'event: ping\n\ndata: [DONE]\n\n'

// The agent decides what a record does: ZCJD appends its remark to the text, ZNBZ keeps the latest
// record, so `isLack` ends as 0.
it.each<[string, number, string, Partial<Answer>]>([
  ['line by line', PTWD, line('您') + line('好') + DONE, { text: '您好', sessionId: 'c1' }],
  ['with the prefix inside the answer', PTWD, line('a data: b [DONE] c'), { text: 'a data: b [DONE] c' }],
  ['with the server’s own quotation marks', PTWD, line('&quto;a&quto; &quot;'), { text: '"a" &quot;' }],
  ['with its marks twice, and at its end', PTWD, `data: ${line('a').trim()} [DONE]\n${DONE}`, { text: 'a' }],
  ['around a line that nobody can read', PTWD, `${line('a')}data: {"ty\n${line('b')}`, { text: 'ab' }],
  ['whose last line has no end', PTWD, line('a').trim(), { text: 'a' }],
  ['whose end names no conversation', PTWD, line('a') + line('b', 0, ''), { text: 'ab', sessionId: 'c1' }],
  ['with data that only others understand', PTWD, line('a') + data({ remark: 'b' }), { text: 'a' }],
  ['with a remark on the policy', ZCJD, line('a') + data({ remark: 'b' }) + data({}), { text: 'ab' }],
  ['with a subsidy', ZNBZ, line('…') + data({ isLack: 1 }) + data({ isLack: 0 }), { data: { isLack: 0 } }],
])('an answer is put together %s, wherever it was cut', (_, agent, sent, expected) => {
  // Sizes 1 and 7 cut through prefixes and JSON, the last sends everything at once. Each needs a
  // new reader, which keeps unfinished text between calls.
  for (const size of [1, 7, sent.length]) {
    const { answer, add } = readAnswer(agent)
    for (let at = 0; at < sent.length; at += size) add(sent.slice(at, at + size))
    expect(answer).toMatchObject(expected)
  }
})

it.each([0, 2])('a refusal is no answer, indented by %s', (indent) => {
  const refusal = JSON.stringify({ errCode: '200', errMsg: '请稍后再试' }, null, indent)
  const { add } = readAnswer(PTWD)
  // Nine characters are not yet whole JSON, so this call must not throw.
  add(refusal.slice(0, 9))
  expect(() => add(refusal.slice(9))).toThrow(new AnswerRefused('请稍后再试'))
})
