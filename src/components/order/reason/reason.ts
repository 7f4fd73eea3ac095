import { read } from '@/api/read'
import type { TicketReason } from '@/api/records/flight-order'
import type { Refusal } from '@/components/form/checks'
import { findMissing, type FormRow } from '@/components/form/rows'
import { objectionToWords } from '@/components/popup/sensitive-word-tip/banned-words'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { ask } from '@/utils/asked'

/** Why somebody gives an order back or changes it. */
export interface ReasonGiven {
  /** The traveller's own wish; undefined until said, and where nobody asks. */
  isVoluntary?: boolean
  reason?: TicketReason
  remark: string
}

export const newReason = (): ReasonGiven => ({ remark: '' })

type Text = () => string

/** Each kind of order has its own words. */
export interface ReasonTexts {
  /** Left out where it doesn't matter whether the traveller wishes it. */
  type?: {
    label: Text
    title: Text
    missing: Text
    voluntary: { name: Text; hint: Text }
    involuntary: { name: Text; hint: Text }
  }
  /** Where nobody asks why, neither this nor the remark. */
  reason?: { label: Text; title: Text; missing: Text }
  remark?: { label: Text; placeholder: Text; missing: Text }
  /** Whoever chooses this reason has to explain it. */
  other: Text
}

/** The type's text is what later pages and the platform are told. */
export function typeText({ type }: ReasonTexts, { isVoluntary }: ReasonGiven): string {
  if (!type || isVoluntary === undefined) return ''
  return (isVoluntary ? type.voluntary : type.involuntary).name()
}

export const reasonRows = (texts: ReasonTexts): FormRow<ReasonGiven>[] => [
  ...(texts.type
    ? [
        {
          name: 'type',
          label: texts.type.label,
          isRequired: true,
          missing: texts.type.missing,
          text: (form: ReasonGiven) => typeText(texts, form),
        },
      ]
    : []),
  ...(texts.reason
    ? [
        {
          name: 'reason',
          label: texts.reason.label,
          isRequired: true,
          missing: texts.reason.missing,
          text: ({ reason }: ReasonGiven) => reason?.name ?? '',
        },
      ]
    : []),
  ...(texts.remark
    ? [
        {
          name: 'remark',
          label: texts.remark.label,
          isRequired: ({ reason }: ReasonGiven) => reason?.name === texts.other(),
          missing: texts.remark.missing,
          placeholder: texts.remark.placeholder,
          text: ({ remark }: ReasonGiven) => remark,
          write: (form: ReasonGiven, typed: string) => (form.remark = typed),
          keyboard: 'lines' as const,
          maxlength: 50,
          isCounted: true,
        },
      ]
    : []),
]

/** What still stands against sending it. */
export const objectionTo = async (texts: ReasonTexts, form: ReasonGiven): Promise<Refusal | undefined> =>
  findMissing(reasonRows(texts), form) ?? objectionToWords(form.remark)

/** What a form offers: the reasons, or the question for them. Then only their sheet waits for the answer. */
export type ReasonsOffered = readonly TicketReason[] | (() => Promise<readonly TicketReason[]>)

/**
 * The reasons that a company keeps as a parameter, such as HOTEL_CANCEL_REASON. Where it has none, or they can't be had, people
 * say their own: otherwise nothing could be given back.
 */
export function askForReasons(paramName: string): () => Promise<TicketReason[]> {
  const asked = ask(
    async () => (await read.getTrainReasonList({ cid: loginContext().loginOrgId, paramName })) ?? [],
  )
  return async () => {
    const rows = await asked.known().catch(() => [])
    return rows.length
      ? rows.map((row) => ({ ...row, name: row.paramValue }))
      : [{ name: getLan('hotel_refund.otherReason') }]
  }
}

/** The same for a page that shows nothing else. */
export const readReasons = (paramName: string): Promise<TicketReason[]> => askForReasons(paramName)()
