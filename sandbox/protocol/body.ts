import { settings } from '../settings.ts'
import { fromBase64, sm2Decrypt, sm2Encrypt, toBase64 } from './ciphers.ts'

/** How a body is wrapped; the header "JTENTT" names it by number, in both directions. */
interface Wrapping {
  wrap(text: string): string
  unwrap(text: string): string
}

const marker = settings.nonceStr
const markerInBase64 = toBase64(marker)

const behindMarker = (text: string): string => {
  if (!text.startsWith(marker)) throw new Error('the marker is missing')
  return text.slice(marker.length)
}

const withoutPiece = (text: string, piece: string): string => {
  const at = text.indexOf(piece)
  if (at < 0) throw new Error('the marker is missing')
  return text.slice(0, at) + text.slice(at + piece.length)
}

/** Puts the pieces, in their order, at places of the text that nobody can foresee. */
function scatter(text: string, pieces: string[]): string {
  const places = new Set<number>()
  while (places.size < pieces.length) places.add(Math.floor(Math.random() * (text.length + 1)))
  let from = 0
  const parts = [...places]
    .toSorted((a, b) => a - b)
    .map((place, index) => {
      const part = text.slice(from, place) + pieces[index]
      from = place
      return part
    })
  return parts.join('') + text.slice(from)
}

const wrappings: Record<string, Wrapping> = {
  1: {
    wrap: (text) => marker + toBase64(toBase64(text)),
    unwrap: (text) => fromBase64(fromBase64(behindMarker(text))),
  },
  2: { wrap: (text) => text, unwrap: (text) => text },
  3: {
    wrap: (text) => marker + sm2Encrypt(toBase64(text)),
    unwrap: (text) => fromBase64(sm2Decrypt(behindMarker(text))),
  },
  4: { wrap: (text) => marker + toBase64(text), unwrap: (text) => fromBase64(behindMarker(text)) },
  5: {
    wrap: (text) => scatter(toBase64(toBase64(text)), [marker, markerInBase64]),
    unwrap: (text) => fromBase64(fromBase64(withoutPiece(withoutPiece(text, markerInBase64), marker))),
  },
}

export const isKnownMode = (mode: string): boolean => mode in wrappings

/** Modes whose result chance has no part in, so that a signature over it can be checked from the plain text. */
export const isRepeatable = (mode: string): boolean => ['1', '2', '4'].includes(mode)

export const wrapBody = (text: string, mode: string): string => (text ? wrappings[mode]!.wrap(text) : text)

const EMPTY = ['', 'null', 'undefined']

export const unwrapBody = (text: string, mode: string): string =>
  EMPTY.includes(text) ? '' : wrappings[mode]!.unwrap(text)

/** Records, lists and quoted texts are JSON. Anything else is a bare text, such as an id too long for a number. */
export const readBody = (text: string): unknown =>
  text === '' ? undefined : /^\s*[[{"]/.test(text) ? JSON.parse(text) : text
