import { bytesOf } from './base64'
import { isEncodedTwice, withoutMarkers } from './bodies'
import type { Headers } from './headers'
import { parseJson } from './texts'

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

/** Reads the records of a list while others are still on their way. */
function arrivingJson(): { onPiece(piece: string): void; end(): unknown } {
  const records: unknown[] = []
  let text = ''
  /** How a record begins; only of a list whose records begin alike the ends can be told. */
  let opening: string | undefined

  function readRecords(): void {
    opening ??= /^\[(\{"\w+":)/.exec(text)?.[1] ?? ''
    const end = opening ? text.lastIndexOf(`},${opening}`) + 1 : 0
    if (!end) return
    try {
      records.push(...JSON.parse(`${text.slice(0, end)}]`))
      text = `[${text.slice(end + 1)}`
    } catch {
      // Records within records begin like these: then the rest is read in one.
      opening = ''
    }
  }

  return {
    onPiece(piece) {
      text += piece
      readRecords()
    },
    end() {
      const rest = parseJson(text)
      return records.length ? records.concat(rest) : rest
    },
  }
}

/**
 * Reads a long answer while it is still arriving: on a slow line the phone has nothing else to do, and afterwards
 * somebody waits.
 */
export function arrivingBody(): {
  onPiece(piece: string): void
  /** Nothing where the answer has to be decoded in one. */
  end(headers: Headers): { value: unknown } | undefined
} {
  const [outer, inner] = [groups(), groups()]
  const utf8 = new TextDecoder('utf-8', { fatal: true })
  const json = arrivingJson()
  let waiting = ''
  let isBegun = false
  let isOther = false

  function decode(isLast: boolean): void {
    const known = withoutMarkers(waiting)
    const end = isLast ? known.length : known.length - KEPT_BACK
    waiting = known.slice(end)
    isBegun = true
    try {
      // Escapes and quotes are no Base64 and end this, too; a slash is some, but here it is an escape.
      if (known.includes('/')) throw new Error('escaped')
      const once = atob(outer(known.slice(0, end), isLast))
      json.onPiece(utf8.decode(bytesOf(inner(once, isLast)), { stream: !isLast }))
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
      if (isOther || !isBegun || !isEncodedTwice(headers)) return undefined
      decode(true)
      try {
        return isOther ? undefined : { value: json.end() }
      } catch {
        return undefined
      }
    },
  }
}
