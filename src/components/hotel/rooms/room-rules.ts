import type { Rank } from '@/api/records/people'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { dateRules } from '@/utils/company-settings/dates'
import { readOwnRank } from '@/utils/login/login-context'
import {
  guestPaysDifference,
  hotelControl,
  hotelsAreJudged,
  invoiceIsShown,
} from '@/utils/company-settings/hotels'
import { readSettings, unset, type Settings } from '@/utils/settings'
import type { NightlyStandard } from '../nightly-standard'

const parameters = {
  ...dateRules.hotel,
  /** What is above the standard is marked as such in the order. */
  isJudged: hotelsAreJudged,
  /** Above the standard, as in `NightlyStandard`; ranks may have rules of their own. */
  overStandard: hotelControl,
  showsInvoice: invoiceIsShown,
  isDifferencePaid: guestPaysDifference,
} as const
/** What the company has set, and the rank of whoever books without an application. */
export type Rules = Settings<typeof parameters> & { rank?: Rank }

export async function readRules(goesByRank: boolean): Promise<Rules> {
  const [settings, rank] = await Promise.all([
    readSettings(parameters),
    goesByRank ? readOwnRank() : undefined,
  ])
  return { ...settings, rank: rank ?? undefined }
}

/** Of a room that its guest pays: what the company has set is about its own, and so is the kind of invoice. */
export const noRules = (): Rules => ({ ...unset(parameters), showsInvoice: false })

export const controlOf = (
  { control }: Partial<NightlyStandard>,
  { overStandard }: Partial<Rules> = {},
): NightlyStandard['control'] => (isNullOrUndefined(control) ? overStandard : control)
