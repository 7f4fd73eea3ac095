import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, vi } from 'vitest'
import httpService from '../src/api/index.ts'
import { servicesConfig } from '../src/request/index.ts'
import { loginContextAdpate } from '../src/mixins/login-context.ts'
import { storeLoginContext } from '../src/session.ts'
import { createSandbox } from '../sandbox/index.ts'
import { byPassword, passwordOf } from '../sandbox/test-client.ts'

/** The app's rules and calls, without a screen, against a sandbox. Each person has a browser of his or her own. */
export function useSandbox(): { logIn(account: string): Promise<void> } {
  const sandbox = createSandbox()
  const server = createServer((request, response) => sandbox(request, response, () => response.end()))
  const browsers = new Map<string, Map<string, string>>()
  let cookies = new Map<string, string>()
  const send = globalThis.fetch

  beforeAll(async () => {
    await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready))
    servicesConfig.servicesUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}/travel`
    vi.stubGlobal('fetch', async (url: string, options: RequestInit) => {
      const cookie = [...cookies].map((pair) => pair.join('=')).join('; ')
      const answer = await send(url, { ...options, headers: { ...options.headers, cookie } })
      for (const line of answer.headers.getSetCookie()) {
        const [, name, value] = /^([^=]+)=([^;]*)/.exec(line)!
        cookies.set(name!, value!)
      }
      return answer
    })
  })
  afterAll(() => {
    vi.unstubAllGlobals()
    server.close()
  })

  return {
    async logIn(account) {
      const isNew = !browsers.has(account)
      cookies = browsers.get(account) ?? new Map()
      browsers.set(account, cookies)
      if (isNew) await httpService.loginPassWord(byPassword(account, passwordOf(account)))
      const { userVO } = (await httpService.getLoginContext())!
      storeLoginContext(loginContextAdpate({ userVO: userVO! }))
    },
  }
}
