import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Area } from './area.ts'
import { areas } from './areas/index.ts'
import { isAddressed } from './addresses.ts'
import { addDemo } from './data/demo.ts'
import { answer } from './server/answer.ts'
import { readCookies } from './server/cookies.ts'
import { demandFaults, type Fault } from './server/faults.ts'
import { routesOf } from './server/routes.ts'
import type { Platform } from './state/platform.ts'
import type { Session } from './state/sessions.ts'

export interface SandboxOptions {
  /** The platform that most browsers share has work waiting for whoever tries the app. All others are bare. */
  hasDemo?: boolean
  /** What goes wrong from the start. */
  faults?: Fault[]
  signing?: boolean
  answerMode?: string
  /** Who is logged in from the start, on the platform that most browsers share. */
  sessions?: Map<string, Session>
  /** Receives what a person would get by SMS, and every refusal. */
  log?: (line: string) => void
  /** Further paths, for a test of the protocol. */
  areas?: Area[]
}

/**
 * A browser with this cookie gets a platform of its own, by that name: tests then don't meet one another. An address can
 * name it, too.
 */
const PLATFORM_COOKIE = 'sandbox'
const SHARED = 'main'

/** A travel platform in memory, as a piece of any Node server. What isn't addressed to it goes on to `next`. */
export function createSandbox(options: SandboxOptions = {}) {
  const routes = routesOf([...areas, ...(options.areas ?? [])])
  const platforms = new Map<string, Platform>()

  function platformOf(name: string): Platform {
    let platform = platforms.get(name)
    if (!platform) {
      const { signing = false, answerMode, log = () => {} } = options
      const sessions = (name === SHARED && options.sessions) || new Map()
      platform = { name, signing, answerMode, log, sessions }
      demandFaults(platform, options.faults ?? [])
      platforms.set(name, platform)
      if (options.hasDemo && name === SHARED) addDemo(platform)
    }
    return platform
  }

  return (request: IncomingMessage, response: ServerResponse, next: () => void): void => {
    if (!isAddressed(request)) return next()
    const cookies = readCookies(request)
    const named = new URL(request.url!, 'http://sandbox').searchParams.get(PLATFORM_COOKIE)
    void answer({
      request,
      response,
      cookies,
      routes,
      platform: platformOf(named ?? cookies[PLATFORM_COOKIE] ?? SHARED),
    })
  }
}
