import { base64Decode, base64Encode } from './base64'
import { SmCrypto, rsaDecryptLong, rsaEncryptLong } from './ciphers'
import { isConfigRequest } from './failures'
import type { Headers } from './headers'
import { servicesConfig } from './service-config'
import { parseJson, withoutQuery } from './texts'

/**
 * How a body travels. The header "JTENTT" of a request and of an answer names the mode by its code. Encoded bodies
 * hold the marker that the platform shares with its clients: in front, or in `base64P` anywhere.
 */
export enum EncryptionType {
  base64 = 1,
  noEncrypt = 2,
  sm2 = 3,
  sm4 = 4,
  base64P = 5,
}
type Mode = keyof typeof EncryptionType
type Recode = (text: string) => string | Promise<string>

const HEADER = 'JTENTT'

/** The configuration alone decides the mode of a request. */
export function setEncryptHeader(headers: Headers): void {
  const { isOpenEncryption, encryptionType } = servicesConfig
  const code = EncryptionType[encryptionType as Mode] ?? EncryptionType.base64
  headers[HEADER] = String(isOpenEncryption ? code : EncryptionType.noEncrypt)
}

/** Nothing for a code that this app does not know. */
function modeOf(headers: Headers): Mode | undefined {
  const code = headers[HEADER] || headers[HEADER.toLowerCase()] || EncryptionType.base64
  return EncryptionType[Number(code)] as Mode | undefined
}

export const isEncodedTwice = (headers: Headers): boolean =>
  ['base64', 'base64P'].includes(modeOf(headers) ?? '')

export function withoutMarkers(text: string): string {
  const { nonceStr } = servicesConfig
  return text.replaceAll(nonceStr, '').replaceAll(base64Encode(nonceStr), '')
}

const isPresent = (body: unknown): body is string =>
  typeof body === 'string' && !['', 'null', 'undefined'].includes(body)

/** Proxies and servers answer with such texts when something is wrong. */
const looksLikeHtml = (text: string): boolean => /<[^>]+>/.test(text)

const isEncoded = (body: unknown): body is string => isPresent(body) && !looksLikeHtml(body)

/** A whole page, or a mode that nobody here can read. */
export const isForeign = (body: unknown, headers: Headers = {}): boolean =>
  typeof body === 'string' && (/^\s*<(!doctype|html)\b/i.test(body) || !modeOf(headers))

// ---- the modes ----

const encodeTwice = (text: string): string => base64Encode(base64Encode(text))
/** What Base64 holds Base64 of has no letters but its own. */
const decodeTwice = (text: string): string => base64Decode(atob(text))

const encoders: Record<string, Recode> = {
  base64: (body) => servicesConfig.nonceStr + encodeTwice(body),
  base64P(body) {
    const { nonceStr } = servicesConfig
    return insertAtRandom(encodeTwice(body), [nonceStr, base64Encode(nonceStr)])
  },
  sm2: async (body) => servicesConfig.nonceStr + (await SmCrypto.sm2Encrypt(base64Encode(body))),
  sm4: (body) => servicesConfig.nonceStr + SmCrypto.sm4Encrypt(base64Encode(body)),
  rsa: async (body) => servicesConfig.nonceStr + (await rsaEncryptLong(body)),
}

const decoders: Record<string, Recode> = {
  base64: decodeTwice,
  base64P: decodeTwice,
  sm2: async (text) => base64Decode(await SmCrypto.sm2Decrypt(text)),
  sm4: (text) => base64Decode(SmCrypto.sm4Decrypt(text)),
  async rsa(text) {
    const plain = await rsaDecryptLong(text)
    return looksLikeHtml(plain) ? plain : base64Decode(withoutEscapes(plain))
  },
}

/** The pieces keep their order and never share a place. */
export function insertAtRandom(text: string, pieces: string[]): string {
  const drawn = new Set<number>()
  while (drawn.size < pieces.length) drawn.add(Math.floor(Math.random() * (text.length + 1)))
  const places = [...drawn].toSorted((a, b) => a - b)
  const parts = places.map((place, index) => text.slice(places[index - 1] ?? 0, place) + pieces[index])
  return parts.join('') + text.slice(places.at(-1))
}

// ---- by the mode that the headers name ----

export async function encryptData(body: string | undefined, headers: Headers): Promise<string | undefined> {
  const encode = encoders[modeOf(headers) ?? '']
  return isPresent(body) && encode ? encode(body) : body
}

export async function decodeData(body: unknown, headers: Headers, url: string): Promise<unknown> {
  const mode = modeOf(headers)
  if (mode === 'noEncrypt' || !isEncoded(body)) return body
  if (!mode) return read(body, undefined, url)
  const text = body
    .replace(/["']/g, '')
    // A text that is Base64 only once may hold a slash.
    .replace(mode === 'sm4' ? /\\[rn]|[\\%]/g : /\\[rn]|[\\%/]/g, '')
  return read(withoutMarkers(text), decoders[mode], url)
}

// ---- by the configured encryption type ----

export async function reqDealWith(body: string | undefined): Promise<string | undefined> {
  const { isOpenEncryption, encryptionType } = servicesConfig
  if (!isOpenEncryption || !isPresent(body) || body === '{}') return body
  const type = encryptionType || 'base64'
  return encoders[type === 'base64' || type === 'rsa' ? type : 'sm2']!(body)
}

export async function resDealWith(body: unknown, url: string): Promise<unknown> {
  const { isOpenEncryption, encryptionType, nonceStr } = servicesConfig
  if (!isOpenEncryption || !isEncoded(body)) return body
  const type = isConfigRequest(url) ? 'base64' : encryptionType || 'base64'
  const decode = ['base64', 'rsa', 'sm2'].includes(type) ? decoders[type] : undefined
  const withoutQuotes = async (text: string) => (await (decode?.(text) ?? text)).replace(/^"([123]?)"$/, '$1')
  return read(withoutEscapes(body).replace(nonceStr, ''), withoutQuotes, url)
}

const withoutEscapes = (text: string): string => text.replace(/\\\\[rn]|\\"/g, '')

/** What can't be decoded or parsed comes back as far as it got. Neither the query nor the body is logged. */
export async function read(text: string, decode: Recode = (same) => same, url: string): Promise<unknown> {
  let value = text
  try {
    value = await decode(text)
    return value === '' ? null : parseJson(value)
  } catch (error) {
    console.log('errorurl:', withoutQuery(url))
    console.log('error:', error instanceof Error ? error.name : typeof error)
    return value
  }
}
