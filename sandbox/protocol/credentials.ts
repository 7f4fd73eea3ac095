import { Refusal, status } from '../server/refusal.ts'
import { fromBase64, rsaDecryptLong, sm2Decrypt } from './ciphers.ts'

/** Names, passwords and codes come under a cipher of their own, whichever way the body is wrapped. */
const decrypt = (cipher: string): string =>
  /^[0-9a-f]+$/i.test(cipher) ? sm2Decrypt(cipher) : rsaDecryptLong(cipher)

function open<Value>(read: () => Value): Value {
  try {
    return read()
  } catch {
    throw new Refusal(status.badRequest, 'a credential does not open')
  }
}

/** Encrypted only: the account in a question for its companies. */
export const openAccount = (cipher: string): string => open(() => decrypt(cipher))

/** Base64, then encrypted: everything else. */
export const openCredential = (cipher: string): string => open(() => fromBase64(decrypt(cipher)))

const CENTRE_MARK = 'SEC10001'

/** The user centre has its own mark for what came under SM2. */
export const openForUserCentre = (cipher: string): string =>
  open(() => decrypt(cipher.startsWith(CENTRE_MARK) ? cipher.slice(CENTRE_MARK.length) : cipher))

/** Codes that a person typed are Base64 twice. */
export const openTypedCode = (text: string): string => open(() => fromBase64(fromBase64(text)))
