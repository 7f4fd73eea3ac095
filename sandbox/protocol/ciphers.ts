import { constants, createHash, createPrivateKey, privateDecrypt } from 'node:crypto'
import { sm2 } from 'sm-crypto-v2'
import { settings } from '../settings.ts'

export const md5 = (text: string): string => createHash('md5').update(text, 'utf8').digest('hex')
export const toBase64 = (text: string): string => Buffer.from(text, 'utf8').toString('base64')

export function fromBase64(text: string): string {
  if (!/^[A-Za-z0-9+/]*={0,2}$/.test(text) || text.length % 4) throw new Error('not Base64')
  return Buffer.from(text, 'base64').toString('utf8')
}

const rsaKey = createPrivateKey({
  key: Buffer.from(settings.rsaPrivateKey, 'base64'),
  format: 'der',
  type: 'pkcs8',
})
const BLOCK = rsaKey.asymmetricKeyDetails!.modulusLength! / 8

/** Long texts arrive as several blocks, one after the other, all of it in Base64. */
export function rsaDecryptLong(cipher: string): string {
  const bytes = Buffer.from(cipher, 'base64')
  if (!bytes.length || bytes.length % BLOCK) throw new Error('no RSA text')
  const blocks: Buffer[] = []
  for (let at = 0; at < bytes.length; at += BLOCK) blocks.push(decryptBlock(bytes.subarray(at, at + BLOCK)))
  return Buffer.concat(blocks).toString('utf8')
}

/** The clients pad the old way (type 2 of version 1.5), which this runtime no longer takes off by itself. */
function decryptBlock(block: Buffer): Buffer {
  const padded = privateDecrypt({ key: rsaKey, padding: constants.RSA_NO_PADDING }, block)
  const end = padded.indexOf(0, 2)
  if (padded[0] !== 0 || padded[1] !== 2 || end < 10) throw new Error('no RSA text')
  return padded.subarray(end + 1)
}

/** 0: the parts of a cipher text stand in the order C1C2C3. */
const C1C2C3 = 0

export function sm2Decrypt(cipher: string): string {
  const text = String(sm2.doDecrypt(cipher, settings.sm2PrivateKey, C1C2C3))
  if (!text) throw new Error('no SM2 text')
  return text
}

/** For the app clients: they all hold the key that opens it. */
export const sm2Encrypt = (text: string): string => sm2.doEncrypt(text, settings.sm2ClientPublicKey, C1C2C3)
