import type { Reason } from '@/api/records/flight-booking'
import type { FormRow } from '@/components/form/rows'

/** A row in which an order says why it is dear, late or urgent. */
export interface ReasonRow<Form> extends FormRow<Form> {
  /** Left out by rows that stand among the others and ask for something else: the page opens their choice. */
  reason?: {
    offered(form: Form): readonly Reason[] | undefined
    give(form: Form, reason: string): void
    /** Whoever books above the standard may say it in his own words; some companies have special reasons besides. */
    isAboveStandard?: boolean
    special?(form: Form): readonly Reason[] | undefined
  }
}
