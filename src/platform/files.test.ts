/*
 * Checks type and text of blobs made from base64, from percent-encoded UTF-8, and without a type,
 * which stays empty.
 */
import { expect, it } from 'vitest'
import { dataUrlToBlob } from './files'

it.each([
  ['data:text/plain;base64,5L2g5aW9', 'text/plain', '你好'],
  ['data:text/plain,%E4%BD%A0%E5%A5%BD,%20a', 'text/plain', '你好, a'],
  ['data:,a', '', 'a'],
])('%s is a file', async (dataUrl, type, text) => {
  const file = dataUrlToBlob(dataUrl)
  expect([file.type, await file.text()]).toEqual([type, text])
})
