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

const placeOf = ({ applyId, costTypeId, travellers }: CostForm): string =>
  [loginContext().userId, applyId, costTypeId, ...travellers.map(({ userId }) => userId)].join()

/** Called while the page is built. */
export function useKeptCost() {
  const kept = useKeptDraft<Partial<CostForm>>('costDraft')

  return {
    kept,
    /** What is there of such a cost for this trip. From now on what is typed is kept. */
    begin(form: CostForm): 'none' | 'unsaved' | 'sent' {
      const place = placeOf(form)
      const found = kept.find(place)
      if (found) renewStandard(Object.assign(form, found.values))
      kept.keep(place, () => Object.fromEntries(typed.map((name) => [name, form[name]])))
      if (!found) return 'none'
      return found.isSent ? 'sent' : 'unsaved'
    },
  }
}
