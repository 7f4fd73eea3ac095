import type { Reason } from '@/api/records/flight-booking'
import type { FormRow } from '@/components/form/rows'

/** A row in which an order says why it is dear, late or urgent. */
export interface ReasonRow<Form> extends FormRow<Form> {
  /** Left out by rows that stand among the others and ask for something else: the page opens their choice. */
  reason?: {
    offered(form: Form): readonly Reason[] | undefined | Promise<readonly Reason[]>
    give(form: Form, reason: string): void
    /** People may say it in their own words, too. They always can where the company lists no reasons. */
    isFree?: boolean
    /** Some companies have further ones for whoever books above the standard. */
    special?(form: Form): readonly Reason[] | undefined
  }
}
