import { codeIs } from '@/api/result'
import { base64Encode, rsaEncryptLong, servicesConfig, SmCrypto } from '@/request'
import { initServiceConfig } from './service-config'

/** Accounts go out under the cipher that the platform asks for at that moment. */
export async function encryptAccount(text: string): Promise<string> {
  return (await wantsSm2()) ? SmCrypto.sm2Encrypt(text) : rsaEncryptLong(text)
}

async function wantsSm2(): Promise<boolean> {
  await initServiceConfig()
  return codeIs(Number(servicesConfig.isNationalSecret), 1)
}

/** Everything else that a login sends: passwords, numbers, codes, companies. */
export const encryptCredential = (text: string): Promise<string> => encryptAccount(base64Encode(text))

/** Encrypts each field on its own. */
export async function encryptFields<Name extends string>(
  fields: Record<Name, string>,
): Promise<Record<Name, string>> {
  const entries = Object.entries<string>(fields).map(async ([name, value]) => [
    name,
    await encryptCredential(value),
  ])
  return Object.fromEntries(await Promise.all(entries)) as Record<Name, string>
}

/** The user centre tells the two ciphers apart by a mark. */
export async function secEncrypt(text: string): Promise<string> {
  return (await wantsSm2()) ? `SEC10001${await SmCrypto.sm2Encrypt(text)}` : rsaEncryptLong(text)
}
