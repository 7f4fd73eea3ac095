import type { Id } from './common'

/** What a company insures its travellers with. */
export interface InsuranceProduct {
  /** Its name. */
  insureType?: string
  insureDesc?: string
  /** For each traveller. */
  totalAmount?: Id
}

/** The insurance that was bought with a ticket. */
export interface InsuranceOrder {
  insureTypeName?: string
  orderNum?: string
  /** O, or T when the ticket was given back. */
  orderType?: string
  orderStatus?: Id
  /** Below 0 on a refund. */
  totalAmount?: Id
  startDate?: string
  endDate?: string
  errMessage?: string
  insuredName?: string
  insuredMobile?: string
  insuredIdNumber?: string
}
