import type { Draft } from '@/components/form/draft'
import { useKeptDraft } from '@/components/form/kept-draft'

/** A new application that somebody is writing, kept on the phone until it is sent. Called while the page is built. */
export function useUnfinished<Form extends object, Kept>(
  { form, isChanged }: Draft<Form>,
  toKept: (form: Form) => Kept,
) {
  const kept = useKeptDraft<Kept>('unfinishedApplication')
  return {
    kept,
    /** What stood there when the phone closed the app, unless it was sent. From now on what is typed is kept. */
    begin(place: string): Kept | undefined {
      const found = kept.find(place)
      // Files aren't kept, and comparing them at each letter would take too long.
      const fields = (Object.keys(form) as (keyof Form)[]).filter((name) => name !== 'attachmentData')
      kept.keep(place, () => (fields.some(isChanged) ? toKept(form) : undefined))
      return found?.isSent ? undefined : found?.values
    },
  }
}
