import { getLan } from '@/locales'
import { currentPage } from '@/platform/page-at-work'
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

/** Runs the steps in their order, up to the first that objects. */
export async function firstObjection<Form>(form: Form, steps: readonly Step<Form>[]): Promise<Verdict> {
  for (const step of steps) {
    const verdict = await step(form)
    if (verdict) return verdict
  }
  return undefined
}

type Mend = (field: string | undefined) => unknown

/** The first objection is told, and leads to the field to mend. */
export async function passesSteps<Form>(
  form: Form,
  steps: readonly Step<Form>[],
  mend: Mend,
): Promise<boolean> {
  return passesAs(await firstObjection(form, steps), mend)
}

async function passesAs(verdict: Verdict, mend: Mend): Promise<boolean> {
  if (verdict && verdict !== 'told') mend(verdict.text ? await tellRefusal(verdict) : verdict.field)
  return !verdict
}

/**
 * For a form that opens with what the app, or somebody on another day, has filled in: what would stop it at its end is told
 * now, one after the other, unless it has been left. The same steps are asked again when it is sent, so a lost answer is no
 * matter.
 */
export async function foretell<Form>(form: Form, steps: readonly Step<Form>[], mend: Mend): Promise<void> {
  const page = currentPage()
  for (const step of steps) {
    const verdict = await firstObjection(form, [step]).catch(() => undefined)
    if (page?.isClosed) return
    await passesAs(verdict, mend)
  }
}

/** For what was written on elsewhere since it was opened here: its writer decides which of the two counts. */
export async function mayOverwrite(name: string): Promise<boolean> {
  const question = `${name}在此期间已在别处更新，是否以本页内容覆盖？`
  return (await modal.showConfirm(getLan('tips'), question, { confirmText: '覆盖' })).confirm
}

/** What the login forms accept as a mobile number: more than the others of the mainland, and the same ones abroad. */
export const isLoginMobile = (text: string): boolean => /^((1[3-9]\d)+\d{8}|\+\d{8,15})$/.test(text)

/** Any provider's address, with a dot and two letters at its end: the same at the registration and in the profile. */
export const isEmail = (text: string): boolean => /^[A-Za-z\d._%+-]+@[A-Za-z\d.-]+\.[A-Za-z]{2,}$/.test(text)
