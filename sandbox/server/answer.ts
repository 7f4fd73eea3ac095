/*
 * Takes one HTTP request through to its answer. `answer` applies the faults on demand around the
 * real work, which goes through `once`; `work` turns what `handle` returns into text or a file,
 * and `handle` finds the route, opens the request, checks rights and words the result. Refusals
 * thrown at any depth below become an answer in one place, the `catch` of `answer`. Its `finally`
 * then lets held answers go, whatever the outcome was.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { pipeline } from 'node:stream/promises'
import { setTimeout as pause } from 'node:timers/promises'
import { File } from '../area.ts'
import { wrapBody } from '../protocol/body.ts'
import { checkApplication, modeOf, openRequest } from '../protocol/request.ts'
import { answerShapes } from '../shapes/answers/index.ts'
import type { Platform } from '../state/platform.ts'
import { answerWentOut, faultsFor, letOthersPass } from './faults.ts'
import { formsIn, OUT_OF_ORDER, wordingOf } from './forms.ts'
import { limitParts, turnLists } from './order.ts'
import { Refusal, status } from './refusal.ts'
import { once, type Result } from './repeats.ts'
import { checkCompany, checkUser } from './rights.ts'
import { findRoute, ownName, type Route } from './routes.ts'
import { shaped } from './shaping.ts'
import { hasLostCentre, memberOf, openVisit } from './visit.ts'

export interface Exchange {
  request: IncomingMessage
  response: ServerResponse
  cookies: Record<string, string>
  routes: Map<string, Route>
  platform: Platform
}

/** One request from its arrival to its answer, with whatever shall go wrong on the way. */
export async function answer(exchange: Exchange): Promise<void> {
  const { request, response, platform } = exchange
  const address = new URL(request.url!, 'http://sandbox')
  try {
    // Any site that somebody has open can send a form here.
    if (request.method !== 'GET' && request.headers['sec-fetch-site'] === 'cross-site')
      throw new Refusal(status.forbidden, 'sent by another site')
    // Asked once per request, because each call counts towards `every` and `times`. A lost request
    // and a demanded status strike before the work, so nothing is changed by it.
    const faults = faultsFor(platform, address.pathname)
    if (faults.lostRequest) return void request.socket.destroy()
    if (faults.slow) await pause(faults.slow.ms ?? 1000)
    if (faults.status) throw new Refusal(faults.status.status ?? status.failed, 'on demand')
    // `OUT_OF_ORDER` must be passed as this very object: the form `curt` recognises it by
    // identity.
    const result = faults.refused
      ? JSON.stringify(wordingOf(formsIn(exchange.cookies), address.pathname).answer(OUT_OF_ORDER))
      : await once(exchange, address.pathname, () => work(exchange, address))
    if (faults.outOfOrder) await letOthersPass(platform)
    // The work is done by now, unlike with a lost request, so a client that asks again meets its
    // effects.
    if (faults.lostAnswer) return void request.socket.destroy()
    if (faults.html)
      return send(response, 200, new File('text/html', '<html><h1>502 Bad Gateway</h1></html>'))
    if (faults.noJson) return send(response, 200, new File('text/plain', 'service is starting'))
    if (result instanceof File) return send(response, 200, result)

    const mode = platform.answerMode ?? modeOf(request.headers)
    // Only the header changes for `unknownMode`: the body is still wrapped in the real mode.
    send(response, 200, new File('application/json', wrapBody(result, mode)), faults.unknownMode ? '9' : mode)
  } catch (error) {
    // For an unexpected error the client gets only this general sentence; the stack goes to the
    // log.
    const refusal = error instanceof Refusal ? error : new Refusal(status.failed, 'the platform has failed')
    const reason = error === refusal ? refusal.message : (error as Error).stack
    platform.log(`${refusal.status} ${request.method} ${address.pathname}: ${reason}`)
    // Once headers are out, no second answer can be sent, so the connection is cut.
    if (response.headersSent) return void response.destroy()
    const { status: code, message } = refusal
    send(response, code, new File('application/json', JSON.stringify({ code, message })), '2')
  } finally {
    answerWentOut(platform)
  }
}

async function work(exchange: Exchange, address: URL): Promise<Result> {
  const result = await handle(exchange, address)
  // `JSON.stringify(undefined)` gives no string, so a missing result becomes an empty text.
  return result instanceof File ? result : result === undefined ? '' : JSON.stringify(result)
}

async function handle(exchange: Exchange, { pathname, searchParams: query }: URL): Promise<unknown> {
  const { request, routes, platform } = exchange
  const method = request.method!
  const { path, isGrey } = ownName(pathname)
  const { route, key, id } = findRoute(routes, method, path)
  const visit = openVisit({ ...exchange, query })
  const payload = await readPayload(request)
  // These routes get the raw text, before any check, opening or rewording.
  if (route.for === 'everyone') return route.handle(payload as never, visit)

  checkApplication(request.headers, platform)
  // Clients learn from the configuration whether they must sign.
  const signing = platform.signing && !path.endsWith('/config/get')
  const content = openRequest({ method, headers: request.headers, payload, query }, { ...platform, signing })
  const forms = formsIn(exchange.cookies)
  const wording = wordingOf(forms, path)
  // An id from the route takes the place of the content.
  const body = (id ?? wording.question(content)) as never
  const shape = answerShapes.get(key)

  // Limits the rows, then shapes, then rewords; a file skips the shape.
  async function give(work: () => unknown): Promise<unknown> {
    const answer = async () => {
      const result = await limitParts(platform.mostRows ?? Infinity, work)
      return shape && !(result instanceof File) ? shaped(result, shape, forms) : result
    }
    return wording.answer(await (forms.has('order') ? turnLists(shape, answer) : answer()))
  }

  if (route.for === 'visitors') return give(() => route.handle(body, visit))
  // Returned bare, past `give`, so neither shape nor wording touches it.
  if (hasLostCentre(visit)) return { notLogin: 1 }
  const member = memberOf(visit)
  if (isGrey && !member.user.isInGreyRelease) throw new Refusal(status.unknownPath, 'not in the grey release')
  checkUser(request.headers, member)
  checkCompany(body, member.company.cid)
  return give(() => route.handle(body, member))
}

const LONGEST_PAYLOAD = 20 * 1024 * 1024

/**
 * Counts the bytes that arrive, not a declared length, and stops at the chunk that exceeds the
 * limit. Decoding waits for the whole body, since a character may be split between two chunks.
 */
async function readPayload(request: IncomingMessage): Promise<string> {
  const chunks: Buffer[] = []
  let length = 0
  for await (const chunk of request as AsyncIterable<Buffer>) {
    length += chunk.length
    if (length > LONGEST_PAYLOAD) throw new Refusal(status.tooLong, 'the body is too long')
    chunks.push(chunk)
  }
  return Buffer.concat(chunks).toString('utf8')
}

function send(response: ServerResponse, code: number, { type, content }: File, mode?: string): void {
  response.writeHead(code, {
    'Content-Type': `${type}; charset=UTF-8`,
    'Cache-Control': 'no-store',
    ...(mode && { JTENTT: mode }),
  })
  if (typeof content === 'string' || content instanceof Uint8Array) response.end(content)
  // It ends early where its source fails, or nobody listens any more.
  else void pipeline(content, response).catch(() => {})
}
