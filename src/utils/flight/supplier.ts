import type { SupplierVerdict } from '@/api/records/flight-checks'
import { isBusy } from '@/api/result'
import { getLan, textsOf } from '@/locales'

const REFUSED = '9999'

/** Why a supplier has not done what was asked. */
export function supplierRefusal(verdict: SupplierVerdict | null): string {
  const { returnCode, message } = verdict ?? {}
  if ((returnCode === REFUSED || isBusy(verdict)) && message) return message
  if (returnCode === '1002') return getLan('flight_cabin.md5ValidFail')
  return getLan(returnCode === '1001' ? 'flight_cabin.authorValidFail' : 'flight_cabin.emptyResult')
}

/** The same for a ticket that is there already, in words of its own. */
export function ticketRefusal(verdict: SupplierVerdict | null): string {
  const text = textsOf('flight_error_result')
  const { returnCode, message } = verdict ?? {}
  if (!verdict || !Object.keys(verdict).length) return text('callError')
  if (isBusy(verdict) && message) return message
  if (returnCode === REFUSED) return message || text('noAllowRefund')
  if (returnCode === '1002') return text('verifyError')
  return text(returnCode === '1001' ? 'permissionsError' : 'resultsError')
}
