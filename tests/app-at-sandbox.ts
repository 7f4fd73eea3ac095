import { afterAll, beforeAll, vi } from 'vitest'
import httpService from '../src/api/index.ts'
import { servicesConfig } from '../src/request/index.ts'
import { loginContextAdpate } from '../src/utils/login/login-context.ts'
import { storeLoginContext } from '../src/session.ts'
import type { SandboxOptions } from '../sandbox/index.ts'
import { byPassword, createPhone, passwordOf, serveSandbox, type Phone } from '../sandbox/test-client.ts'

interface App {
  logIn(account: string): Promise<void>
  /** Puts records on the platform. */
  add: Phone['add']
  /** The latest SMS code, on whatever phone it arrived. */
  readSms(): Promise<string | undefined>
}

/** The app's rules and calls, without a screen, against a sandbox. Each person has a browser of his or her own. */
export function useSandbox(options?: SandboxOptions): App {
  const server = serveSandbox(options)
  const browsers = new Map<string, Map<string, string>>()
  let cookies = new Map<string, string>()
  const send = globalThis.fetch

  beforeAll(async () => {
    servicesConfig.servicesUrl = `${(await server).url}/travel`
    vi.stubGlobal('fetch', async (url: string | URL, options: RequestInit = {}) => {
      const cookie = [...cookies].map((pair) => pair.join('=')).join('; ')
      const answer = await send(url, { ...options, headers: { ...options.headers, cookie } })
      for (const line of answer.headers.getSetCookie()) {
        const [, name, value] = /^([^=]+)=([^;]*)/.exec(line)!
        cookies.set(name!, value!)
      }
      return answer
    })
  })
  afterAll(async () => {
    vi.unstubAllGlobals()
    ;(await server).close()
  })

  return {
    async logIn(account) {
      const isNew = !browsers.has(account)
      cookies = browsers.get(account) ?? new Map()
      browsers.set(account, cookies)
      if (isNew) await httpService.loginPassWord(byPassword(account, passwordOf(account)))
      const { userVO } = (await httpService.getLoginContext())!
      // In the user centre the company's unit has the same number.
      storeLoginContext(loginContextAdpate({ userVO: { rtqLoginOrgId: userVO!.cid, ...userVO! } }))
    },
    add: async (things) => createPhone((await server).url).add(things),
    async readSms() {
      const inbox = await fetch(new URL('/sandbox/sms', (await server).url))
      return (await inbox.json())[0]?.code
    },
  }
}
