import { EVERY_COMPANY } from '../state/parameters.ts'
import { Refusal, status } from './refusal.ts'

/** A session sees its own company only, whichever path it asks. The platform-wide parameters are everybody's. */
export function checkCompany(body: unknown, own: string | undefined): void {
  for (const entry of Array.isArray(body) ? body : [body]) {
    const cid = String((entry as { cid?: unknown } | null | undefined)?.cid ?? '')
    if (cid && cid !== own && cid !== EVERY_COMPANY)
      throw new Refusal(status.forbidden, `company ${cid} is not theirs`)
  }
}
