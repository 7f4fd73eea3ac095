const CHUNK = 0x8000

/** Base64 of the text's UTF-8 bytes. */
export function base64Encode(text: string): string {
  const bytes = new TextEncoder().encode(text)
  let binary = ''
  for (let at = 0; at < bytes.length; at += CHUNK) {
    binary += String.fromCharCode(...bytes.subarray(at, at + CHUNK))
  }
  return btoa(binary)
}

/** Fails on what is no Base64 of a UTF-8 text. */
export const base64Decode = (text: string): string =>
  new TextDecoder('utf-8', { fatal: true }).decode(bytesOf(text))

/** Lists of flights are long, and most phones read Base64 by themselves. */
export function bytesOf(text: string): Uint8Array {
  const { fromBase64 } = Uint8Array as { fromBase64?: (text: string) => Uint8Array }
  if (fromBase64) return fromBase64.call(Uint8Array, text)
  const binary = atob(text)
  const bytes = new Uint8Array(binary.length)
  // A plain loop takes a tenth of the time that `Uint8Array.from` does.
  for (let at = 0; at < binary.length; at += 1) bytes[at] = binary.charCodeAt(at)
  return bytes
}
