import { constants, createPublicKey, publicEncrypt } from 'node:crypto'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { onTestFinished } from 'vitest'
import { protocol } from '../env/protocol.ts'
import type { add, Things } from './data/add.ts'
import { createSandbox, type SandboxOptions } from './index.ts'
import { fromBase64, md5, toBase64 } from './protocol/ciphers.ts'
import { findAccount, findPerson } from './state/people.ts'
import type { Platform } from './state/platform.ts'

/** A sandbox at an address of its own. */
export async function serveSandbox(options?: SandboxOptions): Promise<{ url: string; close(): void }> {
  const sandbox = createSandbox(options)
  const server = createServer((request, response) => sandbox(request, response, () => response.end()))
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready))
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    close() {
      server.closeAllConnections()
      server.close()
    },
  }
}

/** A sandbox of the test's own, and as many phones as it wants. */
export async function startSandbox(options?: SandboxOptions): Promise<{ phone(): Phone }> {
  const { url, close } = await serveSandbox(options)
  onTestFinished(close)
  return { phone: () => createPhone(url) }
}

// ---- credentials, as the login forms send them ----

const platformKey = createPublicKey({
  key: Buffer.from(protocol.rsaPublicKey, 'base64'),
  format: 'der',
  type: 'spki',
})
export const encrypted = (text: string): string =>
  publicEncrypt({ key: platformKey, padding: constants.RSA_PKCS1_PADDING }, Buffer.from(text)).toString(
    'base64',
  )
export const credential = (text: string): string => encrypted(toBase64(text))
export const typedCode = (text: string): string => text && toBase64(toBase64(text))

export const byPassword = (userName: string, password: string, cid = '1001', code = '') => ({
  userName: credential(userName),
  loginPssd: credential(password),
  cid: credential(cid),
  verifCode: typedCode(code),
  cardType: 'LOCAL',
})

/** What comes along when costs are handed in: by whom, for which firm, and to whom. */
export const handedInBy = (userId: string) => ({
  cid: '1001',
  userId,
  userDisplayName: '同事',
  thirdOrgId: '100151',
  thirdOrgName: '研发中心',
  thirdUserId: userId,
  thirdUserName: 'colleague',
  thirdCompanyId: '1001',
  thirdUserCode: '',
  customer: 'dv',
  rankId: '31',
  dxid: `DX${userId}`,
  typeId: '3001',
  subTable: '',
  travelReason: '',
  model: '5',
  hostType: 'APP',
  autopass: 0,
  agentUserId: 'BZ01',
})

const asItBegins: Platform = { name: 'cast', signing: false, log: () => {}, sessions: new Map() }
export const passwordOf = (account: string): string => findAccount(asItBegins, account)!.password

// ---- decisions about bills ----

interface Decided extends Record<string, unknown> {
  billId: unknown
  billTypeID: string
  /** Who decides. */
  aprvUser: string
}

/** With all that a decision says besides, whatever the bill. */
export const decision = (about: Decided) => ({
  cid: '1001',
  zcid: '1001',
  costCenterId: '100101',
  aprvUserName: findPerson(asItBegins, about.aprvUser)?.userCnName,
  travelApplyUsers: [{ userId: '2001' }],
  creditFractionEmpty: false,
  orderNum: 'G1',
  originalPrice: 0,
  aprvAmount: 0,
  state: 1,
  reason: '同意',
  ...about,
})

// ---- one browser ----

interface Answer {
  status: number
  /** What a path answers is the matter of each test. */
  // oxlint-disable-next-line typescript/no-explicit-any
  data: any
}

type Headers = Record<string, string | undefined>

interface Request {
  url: string
  method: string
  body?: string
  headers: [string, string][]
  cookie: string
}

export interface Phone {
  /** The headers have the last word: a test makes them wrong. */
  post(path: string, content?: unknown, headers?: Headers): Promise<Answer>
  get(path: string): Promise<Answer>
  /** Sends the latest request once more, to the last letter, as browsers do by themselves. */
  repeat(): Promise<Answer>
  /** What somebody on the line overhears, sent from this browser. */
  replay(overheard: Phone): Promise<Answer>
  readonly latest: Request
  cookies: Map<string, string>
  /** The typical start of a test that is not about logging in. */
  logIn(userName: string, cid?: string): Promise<void>
  /** Changes the platform's service configuration. */
  configure(change: object): Promise<void>
  /** Puts records on the platform, and answers them as they stand there. */
  add(things: Things): Promise<ReturnType<typeof add>>
  /** Any other door of the sandbox; its README names them. */
  demand(door: string, data: object): Promise<unknown>
  /** What a person reads off the phone, or off a picture. */
  readSms(): Promise<string>
  readPicture(): Promise<string>
}

/** `platform`: the one that browsers with this name in their cookie `sandbox` share. */
export function createPhone(url: string, platform?: string): Phone {
  const cookies = new Map<string, string>(platform ? [['sandbox', platform]] : [])

  let latest: Request

  async function send({ url, cookie, ...request }: Request): Promise<Answer> {
    const answer = await fetch(url, { ...request, headers: [...request.headers, ['cookie', cookie]] })
    for (const cookie of answer.headers.getSetCookie()) {
      const [, name, value] = /^([^=]+)=([^;]*)/.exec(cookie)!
      cookies.set(name!, value!)
    }
    const body = await answer.text()
    const isWrapped = answer.headers.get('JTENTT') === '1' && body !== ''
    return {
      status: answer.status,
      data: read(isWrapped ? fromBase64(fromBase64(body.replace(protocol.nonceStr, ''))) : body),
    }
  }

  const cookieHeader = (): string => [...cookies].map((pair) => pair.join('=')).join('; ')

  function ask(method: string, path: string, content?: unknown, wrong: Headers = {}): Promise<Answer> {
    const text = typeof content === 'string' ? content : JSON.stringify(content)
    const payload = text && protocol.nonceStr + toBase64(toBase64(text))
    const headers = Object.entries({ ...headersOf(payload ?? ''), ...wrong })
    latest = {
      url: url + path,
      method,
      body: payload,
      headers: headers.filter((pair): pair is [string, string] => pair[1] !== undefined),
      cookie: cookieHeader(),
    }
    return send(latest)
  }

  async function control(door: string, data: object): Promise<ReturnType<typeof add>> {
    const answer = await fetch(`${url}/sandbox/${door}`, {
      method: 'POST',
      body: JSON.stringify(data),
      headers: platform ? { cookie: `sandbox=${platform}` } : {},
    })
    if (!answer.ok) throw new Error(`/sandbox/${door}: ${await answer.text()}`)
    return answer.json()
  }

  const post: Phone['post'] = (path, content, headers) => ask('POST', path, content, headers)
  const get: Phone['get'] = (path) => ask('GET', path)
  return {
    post,
    get,
    cookies,
    repeat: () => send(latest),
    replay: (overheard) => send({ ...overheard.latest, cookie: cookieHeader() }),
    get latest() {
      return latest
    },
    async logIn(userName, cid) {
      const { data } = await post('/travel/login', byPassword(userName, passwordOf(userName), cid))
      if (data.stauts || data.message) throw new Error(`${userName} can't log in: ${data.message}`)
    },
    async configure(change) {
      await control('config', change)
    },
    add: (things) => control('add', things),
    demand: control,
    readSms: async () => (await get('/sandbox/sms')).data[0].code,
    async readPicture() {
      await get('/travel/login/builderverifcode?randomCode=12345678')
      return (await get('/sandbox/picture')).data.code
    },
  }
}

function headersOf(payload: string): Headers {
  const now = Date.now()
  const timeTemp = String(Math.floor(now / 1000))
  return {
    'Content-Type': 'application/json;charset=UTF-8',
    timeTemp,
    secretKey: encrypted(protocol.defaultAppId + timeTemp),
    defaultAppId: protocol.defaultAppId,
    [protocol.appClientHeader]: 'true',
    loginCid: '-1',
    loginUserId: '-1',
    signTime: String(now),
    sign: md5(payload + now),
    JTENTT: '1',
  }
}

function read(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
