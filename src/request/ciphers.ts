import { afterFirstFrame } from '@/platform/idle'
import { fetchPart, keep } from '@/platform/on-demand'

/**
 * The ciphers weigh more than the rest of the start together. Those of every request arrive beside the first page,
 * SM2 only where the platform asks for it; whoever needs one waits for it.
 */
const everyday = keep(() => import('./rsa-and-md5'))
const national = keep(() => import('./sm2'))
afterFirstFrame.then(everyday).catch(() => {})

/** 32 lower-case hexadecimal digits over the text's UTF-8 bytes. */
export const md5 = async (text: string): Promise<string> => (await fetchPart(everyday)).md5(text)

export const rsaEncryptLong = async (text: string): Promise<string> =>
  (await fetchPart(everyday)).rsaEncryptLong(text)
export const rsaDecryptLong = async (text: string): Promise<string> =>
  (await fetchPart(everyday)).rsaDecryptLong(text)

export const SmCrypto = {
  sm2Encrypt: async (text: string): Promise<string> => (await fetchPart(national)).sm2Encrypt(text),
  sm2Decrypt: async (cipherText: string): Promise<string> =>
    (await fetchPart(national)).sm2Decrypt(cipherText),
  /** The platform names a mode after SM4 but leaves its texts as they are. */
  sm4Encrypt: (text: string): string => text,
  sm4Decrypt: (text: string): string => text,
}
