import type { SupplierVerdict } from '@/api/records/flight-checks'
import { getLan } from '@/locales'

const REFUSED = '9999'

/** Why a supplier has not done what was asked. */
export function supplierRefusal(verdict: SupplierVerdict | null): string {
  const { returnCode, message } = verdict ?? {}
  if (returnCode === REFUSED && message) return message
  if (returnCode === '1002') return getLan('flight_cabin.md5ValidFail')
  return getLan(returnCode === '1001' ? 'flight_cabin.authorValidFail' : 'flight_cabin.emptyResult')
}
