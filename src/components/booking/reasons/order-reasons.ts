import { read } from '@/api/read'
import type { Reason } from '@/api/records/flight-booking'
import type { Refusal } from '@/components/form/checks'
import { findMissing, shownRows, type FormRow } from '@/components/form/rows'
import { objectionToWords } from '@/components/popup/sensitive-word-tip/banned-words'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { ownWordsIn } from './reason-text'

/** Asked for when the form opens, and waited for when somebody taps on the row. */
export type Offered = readonly Reason[] | undefined | Promise<readonly Reason[]>

/** One of the company's lists, by its name on the platform. */
export const reasonList = (paramName: string): Asked<Reason[]> =>
  ask(async () => (await read.getReasonList({ cid: loginContext().loginOrgId, paramName })) ?? [])

/** A row in which an order says why it is dear, late or urgent. */
export interface ReasonRow<Form> extends FormRow<Form> {
  /** Left out by rows that stand among the others and ask for something else: the page opens their choice. */
  reason?: {
    offered(form: Form): Offered
    give(form: Form, reason: string): void
    /** People may say it in their own words, too. They always can where the company lists no reasons. */
    isFree?: boolean
    /** Some companies have further ones for whoever books above the standard. */
    special?(form: Form): Offered
  }
}

/** A form that keeps its reasons under the names of their rows, and beside them the lists. */
type Explained<Name extends string> = Record<Name, string> & {
  reasonLists: Partial<Record<Name, Asked<Reason[]>>>
}

/** What all rows of such a form have in common. */
export const reasonRow = <Name extends string>(name: Name, more: { isFree?: boolean } = {}) => ({
  name,
  isRequired: true,
  text: (form: Explained<Name>): string => form[name],
  reason: {
    offered: ({ reasonLists }: Explained<Name>): Offered => reasonLists[name]?.known(),
    give: (form: Explained<Name>, reason: string) => void Object.assign(form, { [name]: reason }),
    ...more,
  },
})

/** A reason is missing, or holds a banned word; the company's own may hold any. */
export async function objectionToReasons<Form>(
  rows: readonly FormRow<Form>[],
  form: Form,
): Promise<Refusal | undefined> {
  const missing = findMissing(rows, form)
  if (missing) return missing
  for (const { name, text } of shownRows(rows, form)) {
    const refusal = await objectionToWords(ownWordsIn(text(form)), name)
    if (refusal) return refusal
  }
  return undefined
}
