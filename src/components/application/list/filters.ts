import { getLan, textsOf } from '@/locales'
import { applicationKinds } from '@/utils/application-kinds'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { applyState } from '@/utils/common'
import { reimbursements } from './card'
import type { Condition } from './use-application-list'

/** What the bar above a list of applications offers. */

export interface Option {
  text: string
  value: string | number
}

type Field = 'applyType' | 'state' | 'orderReimburseStatus'

export interface Filter {
  field: Field | 'startDate'
  title: string
  options: Option[]
}

const text = textsOf('apply_order_list')

const { draft, inReview, inEffect, rejected, cancelled, closed } = applyState
const states = [
  [draft, 'draftText'],
  [inReview, 'reviewText'],
  [inEffect, 'doneText'],
  [rejected, 'rejectText'],
  [cancelled, 'cancelText'],
  [closed, 'closedText'],
] as const

interface Offer {
  /** The kinds of application that this person can have. */
  kinds: number[]
  hasReimbursement?: boolean
  /** Only what an order can be linked to. */
  isRelevance?: boolean
}

export function filtersFor({ kinds, hasReimbursement, isRelevance }: Offer): Filter[] {
  const all: Option = { text: text('filtersApplyOptions.all'), value: '' }
  const linkable: number[] = [inReview, inEffect, closed]
  const filters: (Filter | false | undefined)[] = [
    !isRelevance &&
      kinds.length > 1 && {
        field: 'applyType',
        title: text('filtersOptions.type'),
        options: [
          all,
          ...applicationKinds
            .filter(({ applyType }) => kinds.includes(applyType))
            .map(({ applyType, name }) => ({ text: getLan(name), value: applyType })),
        ],
      },
    {
      field: 'state',
      title: text('filtersOptions.applyState'),
      options: [
        all,
        ...states
          .filter(([state]) => !isRelevance || linkable.includes(state))
          .map(([state, key]) => ({ text: text(`filtersApplyOptions.${key}`), value: String(state) })),
      ],
    },
    hasReimbursement && {
      field: 'orderReimburseStatus',
      title: text('filtersOptions.reimbursementState'),
      options: [
        all,
        ...reimbursements.map((key, at) => ({
          text: text(`filtersReimbursementOptions.${key}`),
          value: String(at),
        })),
      ],
    },
    { field: 'startDate', title: text('filtersOptions.startDate'), options: [] },
  ]
  return filters.filter((filter) => !!filter)
}

/** Every filter keeps its value until another one is chosen. Without a kind, all that the bar offers are meant. */
export const withOption = (
  condition: Condition,
  field: Field,
  value: Option['value'],
  kinds: number[],
): Condition => {
  const next = { applyType: '', ...condition, [field]: value }
  return { ...next, applyTypeIn: next.applyType === '' ? kinds : [] }
}

/** What stands in the bar: the chosen option, or the filter's own name. */
export function nameOf({ field, title, options }: Filter, condition: Condition): string {
  if (field === 'startDate') {
    const { earlyStartDate, lateStartDate } = condition
    // Each day has a line of its own: beside the other filters there is no room for both.
    return (
      [earlyStartDate, lateStartDate].filter(Boolean).join(`${text('filtersDateText.dateToText')}\n`) || title
    )
  }
  const value = condition[field] ?? ''
  return value === '' ? title : (options.find((option) => option.value === value)?.text ?? title)
}

// ---- days of departure ----

export interface StartDates {
  earlyStartDate: string
  lateStartDate: string
}

const spans = [
  [7, 'nearlyWeek'],
  [15, 'nearlyHalfMonth'],
  [30, 'nearlyMonth'],
  [90, 'nearlyThreeMonth'],
  [180, 'nearlyHalfYear'],
] as const

/** Up to yesterday. */
export const recentSpans = (): { text: string; dates: StartDates }[] =>
  spans.map(([days, key]) => ({
    text: text(`filtersDateOptions.${key}`),
    dates: {
      earlyStartDate: addDay(getNowFormatDate(), -days),
      lateStartDate: addDay(getNowFormatDate(), -1),
    },
  }))
