import type { Refusal } from '@/components/form/checks'
import { getLan } from '@/locales'
import { retryOnce } from '@/utils/retry-once'
import { filterSensitiveWord } from '@/utils/sensitivewordfilter'

/** Asked when a form is sent: the tip under the text may come too late, and other forms' texts were never typed here. */
export async function objectionToWords(
  text: string | undefined,
  field = 'remark',
): Promise<Refusal | undefined> {
  if (!text) return undefined
  const { flag } = await retryOnce(() => filterSensitiveWord(text))
  return flag ? { text: getLan('travel_apply.tipsMessage.incorrectTips'), field } : undefined
}
