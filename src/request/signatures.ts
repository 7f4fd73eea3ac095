import { protocol } from '@env/index'
import { timestamp } from '@/platform/clock'
import { md5 } from './ciphers'

/** What a platform that wants its requests signed gets beside the `sign` of every request. */
export interface AzSignature {
  AZ: string
  RequestURI: string
  /** Goes out in place of the plain ones. */
  encryptedParam: Parameters
}
export type Parameters = Record<string, string | null | undefined>

const WIDTH = 6
/** A longer value is signed and sent as it is. */
const LONGEST_SCRAMBLED = 10_000
const LONGEST_SIGNED = 5000

/** Writes the text in rows of six, swaps the columns by the key's letters, and reads it column by column. */
export function doReplace(text: string, key: string): string {
  const sorted = [...key].toSorted()
  const order = [...key].map((letter) => sorted.lastIndexOf(letter))
  const filled = text.padEnd(Math.ceil(text.length / WIDTH) * WIDTH, '#')
  let scrambled = ''
  // The columns are swapped twice.
  for (const column of order.map((place) => order[place]!)) {
    for (let at = column; at < filled.length; at += WIDTH) scrambled += filled[at]
  }
  return `${scrambled}@${text.length}`
}

export function scramble(values: Parameters, key: string): Parameters {
  const scrambled = Object.entries(values).map(([name, value]) => [
    name,
    value && value.length <= LONGEST_SCRAMBLED ? doReplace(value, key) : value,
  ])
  return Object.fromEntries(scrambled) as Parameters
}

/** The values are signed in the order of their names, behind what opens the signed text. */
export function signValues(opening: string, values: Parameters): Promise<string> {
  const pairs = Object.keys(values)
    .toSorted()
    .filter((name) => (values[name] ?? 'undefined') !== 'undefined')
    .map((name) => `${name}=${values[name]}`)
  return md5((opening + pairs.join('&')).slice(0, LONGEST_SIGNED).replace(/[\r\n]/g, ''))
}

/** A number drawn by lot and the time make every request unlike any other. */
export function uniqueMark(key: string): string {
  const lot = String(Math.floor(Math.random() * 1_000_000)).padEnd(6, '0')
  return doReplace(`${lot},${timestamp()}`, key)
}

export const az = {
  async sign(values: Parameters, method: string): Promise<AzSignature> {
    const encryptedParam = scramble(values, protocol.signKeyWord)
    return { AZ: await signValues(method.toUpperCase(), encryptedParam), RequestURI: '', encryptedParam }
  },
}

export const cm = {
  async sign(): Promise<string> {
    const mark = uniqueMark(protocol.signKeyWord)
    return `${await md5(mark)}-${mark}`
  },
}
