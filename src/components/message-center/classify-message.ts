import type { KeyIn } from '@/locales'

/** What a message is about, and whether something went wrong. The platform writes simplified Chinese for everybody. */
export function classifyMessage(
  headline: string | null | undefined,
  text: string | null | undefined,
): { kind: KeyIn<'message_center.msgType'>; isFailure: boolean } {
  const says = (word: string) => !!headline?.includes(word) || !!text?.includes(word)
  const isGood = !!headline?.includes('成功') || !!text?.includes('通过')
  return {
    kind: kinds.find(([, word]) => says(word))?.[0] ?? 'other',
    isFailure: !isGood && (!!headline?.includes('失败') || !!text?.includes('驳回')),
  }
}

/** The first that is named counts: a flight message may speak of a hotel. */
const kinds = [
  ['flight', '机票'],
  ['hotel', '酒店'],
  ['train', '火车'],
  ['travel', '出差申请'],
] as const
