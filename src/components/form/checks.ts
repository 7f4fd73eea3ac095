import { getLan } from '@/locales'
import { modal } from '@/utils/ModalsManager'

/** A test that a form must pass, with the text that says what is wrong and the name of the field to mend. */
export type Check = readonly [isWrong: boolean, text: string, field?: string]

export interface Refusal {
  text: string
  field?: string
}

export function refusalOf(checks: readonly Check[]): Refusal | undefined {
  const failed = checks.find(([isWrong]) => isWrong)
  return failed && { text: failed[1], field: failed[2] }
}

export const firstFailure = (checks: readonly Check[]): string | undefined => refusalOf(checks)?.text

/** Answers the field to mend, once the person has read why. */
export async function tellRefusal({ text, field }: Refusal): Promise<string | undefined> {
  modal.hideToast()
  await modal.showAlert(getLan('tips'), text)
  return field
}

/** The same in passing, where nothing has to be closed before the person types on. */
export function mentionRefusal({ text, field }: Refusal): string | undefined {
  modal.showToast(text)
  return field
}

/** Tells the first failure; true when there is none. */
export function passes(checks: readonly Check[], tell: (refusal: Refusal) => unknown = tellRefusal): boolean {
  const refusal = refusalOf(checks)
  if (refusal) void tell(refusal)
  return !refusal
}

/**
 * One of the things that a form must pass, named after its objection: `lacksTravellers`, `isDuplicate`. It objects with a
 * refusal, or with 'told' after it has said why by itself; a refusal without a text only leads to its field.
 *
 *     const lacksTravellers: Step<Trip> = ({ travellers }) =>
 *       !travellers.length && { text: tip('travelApplyUsersTips'), field: 'travellers' }
 */
export type Step<Form> = (form: Form) => Verdict | Promise<Verdict>
export type Verdict = Refusal | 'told' | false | undefined

/** Runs the steps in their order. The first objection is told, and leads to the field to mend. */
export async function passesSteps<Form>(
  form: Form,
  steps: readonly Step<Form>[],
  mend: (field: string | undefined) => unknown,
): Promise<boolean> {
  for (const step of steps) {
    const verdict = await step(form)
    if (!verdict) continue
    if (verdict === 'told') return false
    mend(verdict.text ? await tellRefusal(verdict) : verdict.field)
    return false
  }
  return true
}

/** What the login forms accept as a mobile number: more than the others of the mainland, and the same ones abroad. */
export const isLoginMobile = (text: string): boolean => /^((1[3-9]\d)+\d{8}|\+\d{8,15})$/.test(text)

/** Any provider's address, with a dot and two letters at its end: the same at the registration and in the profile. */
export const isEmail = (text: string): boolean => /^[A-Za-z\d._%+-]+@[A-Za-z\d.-]+\.[A-Za-z]{2,}$/.test(text)
