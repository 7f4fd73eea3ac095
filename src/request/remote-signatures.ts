import { protocol } from '@env/index'
import { readCookie } from '@/platform/cookies'
import { type AzSignature, type Parameters, scramble, signValues, uniqueMark } from './signatures'

/**
 * Signs for a platform that runs as micro-services: the session's token gives the key and is signed too, and so is
 * the query of the address.
 */
const KEY_LENGTH = 6

/** Either cookie may hold the token. Where both do, the key comes from the first, and the second is signed. */
const CENTRE_TOKEN = 'kvxDataContext.tokenId'
const TOKEN = 'kvx_token'

/** The first six different characters of the token. */
export function getEncryKey(): string {
  const letters = [...new Set(readCookie(CENTRE_TOKEN) || readCookie(TOKEN))].slice(0, KEY_LENGTH)
  return letters.length === KEY_LENGTH ? letters.join('') : protocol.signKeyWord
}

export async function dealwithRequestContent(
  url: string,
  method: string,
  values: Parameters,
  isScrambled: boolean,
): Promise<AzSignature> {
  const key = getEncryKey()
  const recode = (plain: Parameters) => (isScrambled ? scramble(plain, key) : plain)
  const [path = '', search = ''] = url.split(/\?(.*)/s)
  const query = recode(readQuery(search))
  const encryptedParam = recode(values)
  const token = readCookie(TOKEN) || readCookie(CENTRE_TOKEN)
  const newSearch = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`)
  return {
    AZ: await signValues(method.toUpperCase() + token, { ...query, ...encryptedParam }),
    RequestURI: newSearch.length ? `${path}?${newSearch.join('&')}` : url,
    encryptedParam,
  }
}

export const getCmSign = (): string => uniqueMark(getEncryKey())

function readQuery(search: string): Parameters {
  const pairs = search.split('&').filter((pair) => pair.includes('='))
  return Object.fromEntries(
    pairs.map((pair) => {
      const at = pair.indexOf('=')
      return [pair.slice(0, at), decode(pair.slice(at + 1))]
    }),
  )
}

function decode(value: string): string {
  try {
    return decodeURIComponent(value)
  } catch {
    return value
  }
}
