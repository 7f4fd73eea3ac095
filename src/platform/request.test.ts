/*
 * Runs `request` against a stubbed `fetch`, once with answers that arrive in pieces and once with
 * requests that get none. Each case queues a single reply of the network, and the reset after each
 * test keeps leftovers from reaching the next.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { addRequestHooks, request, type RequestOptions } from './request'

const network = vi.fn<typeof fetch>()
vi.stubGlobal('fetch', network)
afterEach(() => void vi.resetAllMocks())
// Not every browser that the app runs in joins signals.
Reflect.deleteProperty(AbortSignal, 'any')

/** An answer that arrives in three pieces, one of which ends within a character. */
function answer(status = 200): void {
  // Twelve bytes: 6 for `data: ` and 3 for each character. The cut at 7 leaves the first byte of 你
  // alone, which the decoder holds back until the rest comes; hence `: ` and then `你好`.
  const bytes = new TextEncoder().encode('data: 你好')
  const body = new ReadableStream<Uint8Array>({
    start(controller) {
      for (const [from, to] of [
        [0, 4],
        [4, 7],
        [7, 12],
      ])
        controller.enqueue(bytes.slice(from, to))
      controller.close()
    },
  })
  network.mockResolvedValueOnce(new Response(body, { status }))
}

// A 500 fills `data` too, but its pieces stay unheard, since `read` streams only where `answer.ok`
// holds.
it.each([
  [200, ['data', ': ', '你好']],
  [500, []],
])('an answer with status %i is heard while it is being written', async (status, expected) => {
  answer(status)
  const pieces: string[] = []
  const { data } = await request({ url: '/chat', onPiece: (text) => pieces.push(text) })
  expect(data).toBe('data: 你好')
  expect(pieces).toEqual(expected)
})

const gone = (): AbortSignal => {
  const page = new AbortController()
  page.abort()
  return page.signal
}
/**
 * Settles only by the signal it was given, so a timer that didn't reach `fetch` would leave the
 * test hanging.
 */
const never: typeof fetch = (_, options) =>
  new Promise((_, reject) => options?.signal?.addEventListener('abort', reject))

// The third case loses its line just as the first does: the reason comes from the state of the
// signals, not from the error. The last one needs `firstOf` to pass the timeout on beside a
// caller's signal that stays quiet.
it.each<[string, Partial<RequestOptions>, typeof fetch]>([
  ['network', {}, async () => Promise.reject(new TypeError('lost'))],
  ['timeout', { timeout: 5 }, never],
  ['aborted', { signal: gone() }, async () => Promise.reject(new TypeError('lost'))],
  ['timeout', { timeout: 5, signal: new AbortController().signal }, never],
])('a request without an answer fails, and all that watch learn why: %s', async (reason, options, lose) => {
  network.mockImplementationOnce(lose)
  const seen: string[] = []
  const stop = addRequestHooks({
    before: ({ url }) => seen.push(url),
    success: () => seen.push('success'),
    fail: (error) => seen.push(error.reason),
    complete: (response) => seen.push(String(response)),
  })
  await expect(request({ url: '/a?token=secret', ...options })).rejects.toThrow(`${reason}: /a`)
  expect(seen).toEqual(['/a?token=secret', reason, 'undefined'])
  stop()
})
