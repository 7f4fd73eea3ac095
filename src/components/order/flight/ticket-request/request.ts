import type { TicketReason } from '@/api/records/flight-order'
import type { FormRow } from '@/components/form/rows'
import { getLan, type TextKey } from '@/locales'

/** What an airline is asked for a ticket that somebody has: to take it back, or to give another one for it. */
export interface TicketRequest {
  kind: 'refund' | 'change'
  /** Unknown until the person has said who wants it: he or she, or the airline, whose flight has moved. */
  isVoluntary?: boolean
  reason?: TicketReason
  remark: string
  /** A banned word stands in the remark. */
  isBanned: boolean
}

export const newRequest = (kind: TicketRequest['kind']): TicketRequest => ({
  kind,
  remark: '',
  isBanned: false,
})

const texts = {
  refund: {
    title: 'flight_apply_refund.navBarTitle',
    type: 'flight_apply_refund.refundTypeLabel',
    typeTitle: 'flight_apply_refund.refundTypeTitle',
    typeMissing: 'flight_apply_refund.tipsMessage.refundTypeTips',
    voluntary: 'flight_apply_refund.voluntaryRefund',
    voluntaryHint: 'flight_apply_refund.voluntaryTypeDesc',
    involuntary: 'flight_apply_refund.notVoluntaryRefund',
    involuntaryHint: 'flight_apply_refund.notVoluntaryTypeDesc',
    reason: 'flight_apply_refund.refundReasonLabel',
    reasonTitle: 'flight_apply_refund.refundReasonTitle',
    reasonMissing: 'flight_apply_refund.tipsMessage.refundReasonTips',
    otherReason: 'flight_apply_refund.otherReason',
    remark: 'flight_apply_refund.refundRemarkLabel',
    remarkHint: 'flight_apply_refund.refundRemarkPlaceholder',
    remarkMissing: 'flight_apply_refund.tipsMessage.refundRemarkTips',
    privateTip: 'flight_apply_refund.pubilcToPrivateTip',
    submit: 'flight_apply_refund.refundBtnText',
    submitting: 'flight_apply_refund.submitLoadingTips',
  },
  change: {
    title: 'flight_apply_change.navBarTitle',
    type: 'flight_apply_change.changeTypeLabel',
    typeTitle: 'flight_apply_change.changeTypeTitle',
    typeMissing: 'flight_apply_change.tipsMessage.changeTypeTips',
    voluntary: 'flight_apply_change.voluntaryChange',
    voluntaryHint: 'flight_apply_change.voluntaryTypeDesc',
    involuntary: 'flight_apply_change.notVoluntaryChange',
    involuntaryHint: 'flight_apply_change.notVoluntaryTypeDesc',
    reason: 'flight_apply_change.changeReasonLabel',
    reasonTitle: 'flight_apply_change.changeReasonTitle',
    reasonMissing: 'flight_apply_change.tipsMessage.changeReasonTips',
    otherReason: 'flight_apply_change.otherReason',
    remark: 'flight_apply_change.changeRemarkLabel',
    remarkHint: 'flight_apply_change.changeRemarkPlaceholder',
    remarkMissing: 'flight_apply_change.tipsMessage.changeRemarkTips',
    privateTip: 'flight_apply_change.pubilcToPrivateTip',
    submit: 'flight_apply_change.changeBtnText',
    submitting: 'flight_apply_change.submitLoadingTips',
  },
} as const satisfies Record<TicketRequest['kind'], Record<string, TextKey>>
type Text = keyof typeof texts.refund

export const requestText = ({ kind }: Pick<TicketRequest, 'kind'>, name: Text): string =>
  getLan(texts[kind][name])

/** The types as they are offered. Without reasons for it, the involuntary one can only be asked for by telephone. */
export const typesOf = (request: TicketRequest, hasInvoluntary: boolean) => [
  { name: requestText(request, 'voluntary'), desc: requestText(request, 'voluntaryHint'), isVoluntary: true },
  {
    name: requestText(request, 'involuntary'),
    desc: requestText(request, 'involuntaryHint'),
    isVoluntary: false,
    disable: !hasInvoluntary,
  },
]

export function typeName(request: TicketRequest): string {
  if (request.isVoluntary === undefined) return ''
  return requestText(request, request.isVoluntary ? 'voluntary' : 'involuntary')
}

/** Each type has reasons of its own: another type takes the reason away. */
export function setType(request: TicketRequest, isVoluntary: boolean): void {
  if (request.isVoluntary !== isVoluntary) request.reason = undefined
  request.isVoluntary = isVoluntary
}

export const reasonsFor = (
  { isVoluntary }: Pick<TicketRequest, 'isVoluntary'>,
  reasons: readonly TicketReason[],
): TicketReason[] => reasons.filter(({ freeWillFlag }) => freeWillFlag === (isVoluntary ? 'Y' : 'N'))

export const REMARK_LENGTH = 50

const of = (name: Text) => (request: TicketRequest) => requestText(request, name)

/** What must be there before it is sent, in the order in which people are told. */
export const requestRows: FormRow<TicketRequest>[] = [
  { name: 'type', label: of('type'), isRequired: true, missing: of('typeMissing'), text: typeName },
  {
    name: 'reason',
    label: of('reason'),
    isRequired: true,
    missing: of('reasonMissing'),
    text: ({ reason }) => reason?.name ?? '',
  },
  {
    name: 'remark',
    label: of('remark'),
    isRequired: (request) => request.reason?.name === requestText(request, 'otherReason'),
    missing: of('remarkMissing'),
    placeholder: of('remarkHint'),
    text: ({ remark }) => remark,
    write: (request, text) => (request.remark = text),
    keyboard: 'lines',
    maxlength: REMARK_LENGTH,
  },
]
