/*
 * Keeps what is typed into a cost form as a draft and puts it back when the same cost is begun
 * again. `begin` needs a form that is already loaded, because the draft is laid over it and its
 * standard is then compared with those offered now.
 */
import { useKeptDraft } from '@/components/form/kept-draft'
import { loginContext } from '@/session'
import { renewStandard } from './amounts'
import type { CostForm } from './cost-form'

const typed = [
  'members',
  'startDate',
  'endDate',
  'destination',
  'startPoint',
  'endPoint',
  'days',
  'isUncounted',
  'carDays',
  'standard',
  'amount',
  'invoice',
  'taxRate',
  'taxAmount',
  'payee',
  'area',
  'personNum',
  'dayNum',
  'tool',
  'seat',
  'fund',
  'expense',
  'hotelName',
  'unitPrice',
  'nights',
  'guests',
  'remark',
  'ownRemark',
] as const satisfies (keyof CostForm)[]

/**
 * A draft fits only the same user, application, type of cost and travellers.
 */
const placeOf = ({ applyId, costTypeId, travellers }: CostForm): string =>
  [loginContext().userId, applyId, costTypeId, ...travellers.map(({ userId }) => userId)].join()

/** Called while the page is built. */
export function useKeptCost() {
  const kept = useKeptDraft<Partial<CostForm> & { hadFiles?: boolean }>('costDraft')

  return {
    kept,
    /** What is there of such a cost for this trip, except for its receipts. From now on what is typed is kept. */
    begin(form: CostForm): { isSent: boolean; hadFiles?: boolean } | undefined {
      const place = placeOf(form)
      const found = kept.find(place)
      const { hadFiles, ...values } = found?.values ?? {}
      if (found) renewStandard(Object.assign(form, values))
      // Receipts aren't kept, only whether there were some, so that the caller can tell.
      kept.keep(place, () => ({
        ...Object.fromEntries(typed.map((name) => [name, form[name]])),
        hadFiles: form.files.length > 0,
      }))
      return found && { isSent: found.isSent, hadFiles }
    },
  }
}
