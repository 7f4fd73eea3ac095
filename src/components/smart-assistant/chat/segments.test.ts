/*
 * Feeds complete and cut-off answers to `segmentsOf` and compares the segments, in order, with
 * what a reader should see.
 */
import { expect, it } from 'vitest'
import { segmentsOf } from './segments'

const told = (text: string) => segmentsOf(text).map(({ type, content }) => `${type}: ${content}`)

// In the nested row the depth goes 1, 2, 1, 0, so the inner end mark does not start the answer
// yet.
it.each<[string, string[]]>([
  ['答案', ['content: 答案']],
  ['<details open><summary>思考\n过程</summary>想</details>答案', ['think: 想', 'content: 答案']],
  ['前<think>想', ['content: 前', 'think: 想']],
  ['<think>想<think>再想</think>还想</think>答案', ['think: 想再想还想', 'content: 答案']],
  ['a</think>b<thinker>c', ['content: ab<thinker>c']],
  ['<think>一</think>\n<think>二</think>', ['think: 一\n二']],
  // What is still on its way.
  ['<think>想</thi', ['think: 想']],
  ['<details class="a', []],
  ['<think><summary>思考过', []],
  ['答案 a<b', ['content: 答案 a<b']],
  ['答案 1 <', ['content: 答案 1 ']],
])('tells reasoning from the answer: %s', (text, expected) => {
  expect(told(text)).toEqual(expected)
})
