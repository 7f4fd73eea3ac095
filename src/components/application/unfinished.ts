import type { Draft } from '@/components/form/draft'
import { useKeptDraft } from '@/components/form/kept-draft'
import type { Address } from '@/platform/routes'

/** A new application that somebody is writing, kept on the phone until it is sent. Called while the page is built. */
export function useUnfinished<Form extends object, Kept>(
  { form, isChanged }: Draft<Form>,
  toKept: (form: Form) => Kept,
  /** Where people find it once it is sent. */
  list: Address,
) {
  const { find, keep, mayBeSent, drop } = useKeptDraft<Kept>('unfinishedApplication')
  return {
    /** What stood there when the phone closed the app, unless it was sent. From now on what is typed is kept. */
    begin(place: string): Kept | undefined {
      const found = find(place)
      // Files aren't kept, and comparing them at each letter would take too long.
      const fields = (Object.keys(form) as (keyof Form)[]).filter((name) => name !== 'attachmentData')
      keep(place, () => (fields.some(isChanged) ? toKept(form) : undefined))
      return found?.isSent ? undefined : found?.values
    },
    mayBeSent: () => mayBeSent({ name: '申请', list }),
    drop,
  }
}
