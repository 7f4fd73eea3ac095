import { read } from '@/api/read'
import type { Rank } from '@/api/records/people'
import { loginContext } from '@/session'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { dateParameters } from '@/utils/gates/booking-dates'
import { asText, isTrue, isTrueInAnyCase, readSettings, type Settings } from '@/utils/settings'
import type { NightlyStandard } from '../nightly-standard'
import { findRank } from '@/utils/login/login-context'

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
  const { loginOrgId: cid } = loginContext()
  const rankId = await findRank()
  const [settings, rank] = await Promise.all([
    readSettings(parameters),
    // People without a rank are free to book.
    isNullOrUndefined(rankId) ? undefined : read.getRankById({ id: rankId, cid }),
  ])
  return { ...settings, rank: rank ?? undefined }
}

export const controlOf = (
  { control }: Partial<NightlyStandard>,
  { overStandard }: Partial<Rules> = {},
): NightlyStandard['control'] => (isNullOrUndefined(control) ? overStandard : control)
