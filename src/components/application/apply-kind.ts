import type { TravelApply, TravelApplyBill } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { Step } from '@/components/form/checks'
import type { FormRow } from '@/components/form/rows'
import type { TextKey } from '@/locales'
import { isRtqLogin } from '@/mixins/travelMixin'
import type { Params } from '@/platform/navigation'
import { findApplicationKind } from '@/utils/application-kinds'
import { billTypeTravel } from '@/utils/common'
import { isChange, sentAs, type ApplyForm, type SentAs } from './apply-form'
import type { BookedOrder } from './booked-orders'

/** How a field of the form stands in the record: there and back, or it would be gone when the application opens again. */
export interface KeptField<Value, Form> {
  write(value: Value, form: Form): Partial<TravelApplyBill>
  read(stored: TravelApply): Value
}
export type KeptFields<Fields, Form> = { [Name in keyof Fields]-?: KeptField<Fields[Name], Form> }

/** What is about to be sent. */
export interface Submission<Form extends ApplyForm = ApplyForm> {
  form: Form
  kind: ApplyKind
  as: SentAs
  /** Its record, as the form stands. */
  buildRecord(): TravelApplyBill
}

/** For `checks`: what is asked only of a new application, and only once it is handed in. */
export const ofNew =
  <Form extends ApplyForm>(step: Step<Submission<Form>>): Step<Submission<Form>> =>
  (submission) =>
    !isChange(submission.form) && submission.as !== sentAs.draft && step(submission)

/** In what the kinds of application differ. Each is a record of this shape, in the package of its pages. */
interface Common<Form extends ApplyForm> {
  /** Names, pages and bill types of the kind stand under it in `utils/application-kinds`. */
  applyType: number
  /** Of the form, and of the page to read. */
  title?: TextKey
  detailsTitle?: TextKey
  /** Of a change, where it isn't that of the form. */
  changeTitle?: TextKey
  /** Whether the form begins with the warning that private trips don't belong here; it does unless this is false. */
  hasNotice?: boolean
  /** A list for each card. Travellers and costs stand below the one with `dates`. */
  rows: readonly FormRow<Form>[][]
  /** What else it must pass, new or changed, once it is complete and before the platform is asked about it. */
  checks?: readonly Step<Submission<Form>>[]
  /** What else it hears of when it opens, and must pass once it is handed in: rules that a draft may have outlived. */
  lapses?: readonly Step<Pick<Submission<Form>, 'form'>>[]
  /** All that a new one must pass, where the common steps don't fit. */
  steps?: readonly Step<Submission<Form>>[]
  /** The travel type that a new form begins with, by its name. */
  usualType?: string
  /** People apply for it although they have yet to confirm what they have consumed. */
  forgivesConsumption?: boolean
  /** It is changed even by people who have earlier trips to settle. */
  isChangedAtOnce?: boolean
  /** A change is charged as the accounts have it by now, not as they had it. */
  renewsCostBelong?: boolean
  /** The company has to let people say whether costs are shared; in all other kinds they may unless it objects. */
  sharesIfAllowed?: boolean
  /** What the travellers are called, and what the page is told on which they are chosen. `stay`: a change leaves them. */
  travellers?: { title?: TextKey; page?: Params; stay?: boolean }
  /** What stands in the last question before it is sent, in place of the usual words. */
  confirmation?: {
    title?: TextKey
    /** For shared costs, and for each traveller's own. */
    subtitles?: readonly [TextKey, TextKey]
    notice?: TextKey
  }
  /** Whether its maker is asked for the platform's picture of it where that is missing, and not only offered to take it. */
  asksForSnapshot?: boolean
  /** Whether people already get something for it besides what was booked: then it can't simply be given up. */
  isDrawnOn?(id: Id): Promise<boolean>
  /** What its fields lack once a form is new, or a record read: names behind ids, what is usual. */
  complete?(form: Form): Promise<Partial<Form>>
  /** Bookings that the platform lists apart from all others. */
  readOrders?(application: TravelApply): Promise<BookedOrder[]>
  /** What its record has besides its fields. */
  extra?(form: Form): Partial<TravelApplyBill>
}

/** Fields that only this kind has: what a new form begins with, and how they are kept. */
type OwnFields<Own> = object extends Own
  ? { begin?(): Partial<ApplyForm>; fields?: object }
  : { begin(): Own & Partial<ApplyForm>; fields: KeptFields<Own, ApplyForm & Own> }

export interface ApplyKind extends Common<ApplyForm> {
  /** Under which its record, its cost rows and its changes run. */
  billType: string
  begin?(): Partial<ApplyForm>
  fields?: KeptFields<object, ApplyForm>
}

/**
 *   export const abroad = applyKind({ applyType: applyType.international, rows: [...] })
 *   export const recuperation = applyKind<Recuperation>({ ..., begin: () => ({ range: '' }), fields: { range: { ... } } })
 */
export const applyKind = <Own extends object = object>(
  kind: Common<ApplyForm & Own> & OwnFields<Own>,
): ApplyKind => {
  const row = findApplicationKind(kind.applyType)
  if (!row) throw new Error(`utils/application-kinds has no row for the kind ${kind.applyType}`)
  // Shared code sees the common fields only; the kind's own rows and checks get the form with all of them.
  return { ...kind, billType: row.billType } as unknown as ApplyKind
}

/** What the approval flow is told. Inside the user centre there is one process for applications of all kinds. */
export const flowTypeOf = ({ billType }: ApplyKind): string =>
  isRtqLogin() ? billTypeTravel.apply : billType
