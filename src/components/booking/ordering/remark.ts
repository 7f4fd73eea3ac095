import type { Attachment } from '@/components/attachment/attachment'
import type { Refusal } from '@/components/form/checks'
import { objectionToWords } from '@/components/popup/sensitive-word-tip/banned-words'

/** What people add to an order in their own words; files, where the kind of order takes them. */
export interface Remarked {
  remark: string
  attachmentData?: Attachment[]
}

export const hasBannedWords = ({ remark }: Pick<Remarked, 'remark'>): Promise<Refusal | undefined> =>
  objectionToWords(remark)
