import type { Attachment } from '@/components/attachment/attachment'
import type { Verdict } from '@/components/form/checks'
import { getLan } from '@/locales'

/** What people add to an order in their own words; files, where the kind of order takes them. */
export interface Remarked {
  remark: string
  isBanned: boolean
  attachmentData?: Attachment[]
}

export const hasBannedWords = ({ isBanned }: Remarked): Verdict =>
  isBanned && { text: getLan('travel_apply.tipsMessage.incorrectTips'), field: 'remark' }
