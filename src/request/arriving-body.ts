import { bytesOf } from './base64'
import { isEncodedTwice, withoutMarkers } from './bodies'
import type { Headers } from './headers'

/** So much is decoded at once; a shorter answer is not worth the trouble. */
const PIECE = 0x4000
/** A marker may have arrived by half. */
const KEPT_BACK = 64

/** Passes Base64 on in whole groups of four signs. */
function groups(): (piece: string, isLast: boolean) => string {
  let rest = ''
  return (piece, isLast) => {
    const text = rest + piece.replace(/\s/g, '')
    const end = isLast ? text.length : text.length - (text.length % 4)
    rest = text.slice(end)
    return text.slice(0, end)
  }
}

/**
 * Decodes a long answer while it is still arriving: on a slow line the phone has nothing else to do, and afterwards
 * somebody waits.
 */
export function arrivingBody(): {
  onPiece(piece: string): void
  /** The whole text, or nothing where the answer has to be decoded in one. */
  end(headers: Headers): string | undefined
} {
  const [outer, inner] = [groups(), groups()]
  const utf8 = new TextDecoder('utf-8', { fatal: true })
  let waiting = ''
  let text: string | undefined
  let isOther = false

  function decode(isLast: boolean): void {
    const known = withoutMarkers(waiting)
    const end = isLast ? known.length : known.length - KEPT_BACK
    waiting = known.slice(end)
    try {
      // Escapes and quotes are no Base64 and end this, too; a slash is some, but here it is an escape.
      if (known.includes('/')) throw new Error('escaped')
      const once = atob(outer(known.slice(0, end), isLast))
      text = (text ?? '') + utf8.decode(bytesOf(inner(once, isLast)), { stream: !isLast })
    } catch {
      isOther = true
    }
  }

  return {
    onPiece(piece) {
      if (isOther) return
      waiting += piece
      if (waiting.length >= PIECE) decode(false)
    },
    end(headers) {
      if (isOther || text === undefined || !isEncodedTwice(headers)) return undefined
      decode(true)
      return isOther ? undefined : text
    },
  }
}
