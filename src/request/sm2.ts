import { protocol } from '@env/index'
import { sm2 } from 'sm-crypto-v2'

/** The parts of a cipher text stand in the order C1 C2 C3, in hexadecimal digits, without the point's prefix "04". */
const C1C2C3 = 0
const LENGTH_OF_EMPTY_TEXT = 192

export const sm2Encrypt = (text: string): string => sm2.doEncrypt(text, protocol.sm2PublicKey, C1C2C3)

export function sm2Decrypt(cipherText: string): string {
  const text = sm2.doDecrypt(cipherText, protocol.sm2PrivateKey, C1C2C3, { output: 'string' })
  // The library answers a damaged text with an empty one.
  if (text === '' && cipherText.length > LENGTH_OF_EMPTY_TEXT)
    throw new Error('SM2: damaged text or wrong key')
  return text
}
