import { getLan } from '@/locales'
import { modal } from '@/utils/ModalsManager'

/** A test that a form must pass, with the text (or its key) that says what is wrong. */
export type Check = readonly [isWrong: boolean | (() => boolean), text: string]

export const firstFailure = (checks: readonly Check[]): string | undefined =>
  checks.find(([isWrong]) => (typeof isWrong === 'function' ? isWrong() : isWrong))?.[1]

const alert = (text: string): void => void modal.showAlert(getLan('tips'), text)

/** Shows the first failure; true when there is none. */
export function passes(checks: readonly Check[], show = alert): boolean {
  const text = firstFailure(checks)
  if (text) show(text)
  return !text
}

/** What the login forms accept as a mobile number; the profile is stricter. */
export const isLoginMobile = (text: string): boolean => /^(1[3-9]\d)+\d{8}$/.test(text)
