import { verify } from './regexEnum'

/**
 * Address books write a number with blanks, hyphens, brackets, invisible marks and the country code of the mainland; staff
 * records have country codes as they are dialled. What is sent has none of that. A text that is no mobile number keeps all
 * but its outer blanks: it may be an account.
 */
export function plainMobile(text: string): string {
  const plain = text
    .normalize('NFKC')
    .replace(/[\s()\p{Dash}\p{Format}]/gu, '')
    .replace(/^00/, '+')
    .replace(/^\+86/, '')
  return verify('MOBILE', plain) ? plain : text.trim()
}

/** The one check of all forms but those of the login. */
export const isMobile = (number: string | number | null | undefined): boolean =>
  verify('MOBILE', plainMobile(String(number ?? '')))

/** Whether two texts name one account: staff records may write the number that people type in their own way. */
export const isSameAccount = (one: unknown, other: string): boolean =>
  !!one && plainMobile(String(one)) === plainMobile(other)
