/*
 * Defines the application kind for business trips: trip rows first, then those for company, costs
 * and remarks.
 */
import { applyKind } from '@/components/application/apply-kind'
import { companyRows, costRows, remarkRows, tripRows } from '@/components/application/rows'
import { applyType } from '@/utils/common'

export const domesticTrip = applyKind({
  applyType: applyType.business,
  sharesIfAllowed: true,
  rows: [tripRows(applyType.business), companyRows, costRows, remarkRows],
})
