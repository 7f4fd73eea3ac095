import type { Rank } from '@/api/records/people'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { dateParameters } from '@/utils/gates/booking-dates'
import { readOwnRank } from '@/utils/login/login-context'
import { asText, isTrue, isTrueInAnyCase, readSettings, type Settings } from '@/utils/settings'
import type { NightlyStandard } from '../nightly-standard'

const parameters = {
  ...dateParameters('hotel'),
  /** What is above the standard is marked as such in the order. */
  isJudged: ['HOTEL_MANDATORY_CONTROL', isTrue],
  /** Above the standard, as in `NightlyStandard`; ranks may have rules of their own. */
  overStandard: ['HOTEL_OVER_STANDARD_CONTROL', asText],
  showsInvoice: ['IS_DISP_SUPPORT_INVOICE', isTrue],
  isDifferencePaid: ['IS_OVER_STANDARD_SELF_PAY', isTrueInAnyCase],
} as const
/** What the company has set, and the rank of whoever books. */
export type Rules = Settings<typeof parameters> & { rank?: Rank }

export async function readRules(): Promise<Rules> {
  const [settings, rank] = await Promise.all([readSettings(parameters), readOwnRank()])
  return { ...settings, rank }
}

export const controlOf = (
  { control }: Partial<NightlyStandard>,
  { overStandard }: Partial<Rules> = {},
): NightlyStandard['control'] => (isNullOrUndefined(control) ? overStandard : control)
