import { cbc } from '@noble/ciphers/aes.js'
import { hostKeys } from '@env/host-apps'

const toBytes = (text: string): Uint8Array => new TextEncoder().encode(text)

/** AES-CBC under the keys that the edition shares with host apps; Base64 of the cipher text alone. */
export function encryptForIv(text: string, key = hostKeys.key, iv = hostKeys.iv): string {
  return btoa(String.fromCharCode(...cbc(toBytes(key), toBytes(iv)).encrypt(toBytes(text))))
}

/** Empty for a text that is no cipher text under this key. */
function decryptForIv(text: string, key = hostKeys.key, iv = hostKeys.iv): string {
  try {
    const cipher = Uint8Array.from(atob(text.replace(/\s/g, '+')), (sign) => sign.charCodeAt(0))
    const plain = cbc(toBytes(key), toBytes(iv)).decrypt(cipher)
    return new TextDecoder('utf-8', { fatal: true }).decode(plain)
  } catch {
    return ''
  }
}

/** Some hosts seal the code in their link, under either of two keys; others send it as it is. */
export const openHostCode = (code: string): string =>
  decryptForIv(code) || decryptForIv(code, hostKeys.secondKey) || code
