import type { Form } from './forms.ts'

type Fields = Record<string, unknown>
const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Suppliers have heard of it, and have nothing to say. */
const HEARD = /\/createApplyNew$/
/** Here only 200 means that it is done: a refusal may have the code 0, and words are no refusal. */
const ONLY_BY_200 = new RegExp(
  `/(${[
    'hotelOrderCheck',
    'refundHotel',
    'idVerification',
    'train/refundOrder',
    '(create|cancel|pay|refund|update)HbOrder\\w*',
    'convertCorpPayType',
    'start(OfficialToPrivate|TourismOrderToPrivate)Flow',
    'startWithFlightRefund',
    'cancelCheckPrice',
    'submitMessageBoard',
    'saveCommentaryInformation',
    'saveInteraction',
  ].join('|')})$`,
)

/** How a platform says that something is done: some with praise, some with nothing at all. */
export function toldDone(answer: unknown, forms: ReadonlySet<Form>, path: string): unknown {
  if (!isRecord(answer)) return answer
  const isDone = String(answer.code) === '200'
  if (forms.has('curt') && HEARD.test(path) && isDone) return undefined
  if (!forms.has('praise')) return answer
  // Without a type, the words of this check object to nothing.
  if (path.endsWith('/getSaveOrderJzVerify') && isRecord(answer.result) && !answer.result.messageType)
    return { ...answer, result: { msg: '校验通过' } }
  if (!ONLY_BY_200.test(path)) return answer
  return isDone ? { ...answer, data: answer.data ?? { message: '成功' } } : { ...answer, code: 0 }
}
