import { protocol } from '@env/index'
import { md5 as digest } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { JSEncrypt } from 'jsencrypt'

export const md5 = (text: string): string => bytesToHex(digest(utf8ToBytes(text)))

/**
 * A long text is cut into pieces that fit into one RSA block (PKCS#1 v1.5) in UTF-8. The blocks, each as long as the
 * key, stand one behind the other, and the whole is written as Base64. To read it: cut the bytes by the key's length,
 * decrypt each block, join the texts.
 */
const PADDING = 11
const LONGEST_CHARACTER = 3

const platformKey = new JSEncrypt()
platformKey.setPublicKey(protocol.rsaPublicKey)
const platformBlock = blockLength(platformKey)

export function rsaEncryptLong(text: string): string {
  const pieceLength = Math.floor((platformBlock - PADDING) / LONGEST_CHARACTER)
  let blocks = ''
  for (let at = 0; at < text.length; at += pieceLength) {
    blocks += atob(checked(platformKey.encrypt(text.slice(at, at + pieceLength))))
  }
  return btoa(blocks)
}

export function rsaDecryptLong(text: string): string {
  const clientKey = new JSEncrypt()
  clientKey.setPrivateKey(protocol.rsaPrivateKey)
  const length = blockLength(clientKey)
  const blocks = atob(text)
  let plain = ''
  for (let at = 0; at < blocks.length; at += length) {
    plain += checked(clientKey.decrypt(btoa(blocks.slice(at, at + length))))
  }
  return plain
}

function blockLength(key: JSEncrypt): number {
  return atob(checked(key.encrypt(''))).length
}

function checked(result: string | false): string {
  if (typeof result !== 'string') throw new Error('RSA failed: wrong key or damaged text')
  return result
}
