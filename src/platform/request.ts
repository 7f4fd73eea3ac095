import { TransportError } from './transport-error'

export { TransportError }

/** One HTTP request. Any status is an answer; only a request that got none fails. */
export interface RequestOptions {
  url: string
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'
  /** A GET carries a record in its query. */
  data?: string | Record<string, unknown>
  headers?: Record<string, string>
  /** The longest silence. An answer that is heard piece by piece may take any time, as long as something comes. */
  timeout?: number
  responseType?: 'text' | 'bytes'
  /** Hears a successful answer piece by piece, while it is still being written. */
  onPiece?: (text: string) => void
  /** Other firms' servers need none of ours, and many refuse a request that brings some. */
  withCookies?: boolean
  /** Whoever asks tells of a failure; the hooks hear nothing. */
  isQuiet?: boolean
  signal?: AbortSignal
}

export interface Response<T = string> {
  status: number
  /** Names in lower case. */
  headers: Record<string, string>
  data: T
}

/** What the whole app wants to see of every request. */
export interface RequestHooks {
  before?(options: RequestOptions): void
  success?(response: Response<unknown>, options: RequestOptions): void
  fail?(error: TransportError, options: RequestOptions): void
  complete?(response: Response<unknown> | undefined, options: RequestOptions): void
}

const DEFAULT_TIMEOUT = 60_000
const hooks: RequestHooks[] = []

export function addRequestHooks(added: RequestHooks): () => void {
  hooks.push(added)
  return () => void hooks.splice(hooks.indexOf(added), 1)
}

export function request(options: RequestOptions & { responseType: 'bytes' }): Promise<Response<Uint8Array>>
export function request(options: RequestOptions): Promise<Response>
export async function request(options: RequestOptions): Promise<Response<string | Uint8Array>> {
  const heard = options.isQuiet ? [] : hooks
  for (const hook of heard) hook.before?.(options)
  let response: Response<string | Uint8Array> | undefined
  try {
    response = await send(options)
    for (const hook of heard) hook.success?.(response, options)
    return response
  } catch (error) {
    if (error instanceof TransportError) for (const hook of heard) hook.fail?.(error, options)
    throw error
  } finally {
    for (const hook of heard) hook.complete?.(response, options)
  }
}

async function send(options: RequestOptions): Promise<Response<string | Uint8Array>> {
  const { url, method = 'GET', data, headers, timeout = DEFAULT_TIMEOUT, signal } = options
  const inQuery = method === 'GET' && typeof data === 'object'
  const silence = new AbortController()
  let timer: ReturnType<typeof setTimeout>
  const wait = () => {
    clearTimeout(timer)
    timer = setTimeout(() => silence.abort(), timeout)
  }
  wait()
  try {
    const answer = await fetch(inQuery ? withQuery(url, data) : url, {
      method,
      headers,
      body:
        method === 'GET' || data === undefined
          ? undefined
          : typeof data === 'string'
            ? data
            : JSON.stringify(data),
      credentials: options.withCookies === false ? 'omit' : 'include',
      signal: signal ? firstOf(signal, silence.signal) : silence.signal,
    })
    const body = await read(answer, options, wait)
    return { status: answer.status, headers: Object.fromEntries(answer.headers), data: body }
  } catch {
    throw new TransportError(
      signal?.aborted ? 'aborted' : silence.signal.aborted ? 'timeout' : 'network',
      url,
    )
  } finally {
    clearTimeout(timer!)
  }
}

/** What `AbortSignal.any` does, which some browsers lack that the app still runs in. */
function firstOf(...signals: AbortSignal[]): AbortSignal {
  const first = new AbortController()
  const end = () => first.abort()
  for (const signal of signals) {
    if (signal.aborted) end()
    signal.addEventListener('abort', end, { signal: first.signal })
  }
  return first.signal
}

async function read(
  answer: globalThis.Response,
  options: RequestOptions,
  onLife: () => void,
): Promise<string | Uint8Array> {
  const { responseType, onPiece } = options
  if (responseType === 'bytes') return new Uint8Array(await answer.arrayBuffer())
  if (!onPiece || !answer.ok || !answer.body) return answer.text()
  const decoder = new TextDecoder()
  let text = ''
  for (const reader = answer.body.getReader(); ;) {
    const { done, value } = await reader.read()
    onLife()
    const piece = decoder.decode(value, { stream: !done })
    text += piece
    if (piece) onPiece(piece)
    if (done) return text
  }
}

function withQuery(url: string, data: Record<string, unknown>): string {
  const pairs = Object.entries(data).map(
    ([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`,
  )
  return pairs.length ? `${url}${url.includes('?') ? '&' : '?'}${pairs.join('&')}` : url
}
