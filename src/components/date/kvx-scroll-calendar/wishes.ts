import { getCls } from '@/components/date/kvx-datetime-picker/picker-modes'
import { formatDate } from '@/utils/date-format'
import { format, isInForm, isValueForm, type DateValue } from '@/utils/kit-helpers'

/** What a page wants of the calendar. */
export interface Wishes {
  type?: string
  /** Days are all that a calendar offers: any mode but "day" is refused. */
  mode?: unknown
  start?: DateValue
  end?: DateValue
  range?: boolean
  value?: DateValue
  startValue?: DateValue
  endValue?: DateValue
}

const { parse, validator } = getCls('day')!

/** Empty for what is none. */
export const dayOf = (value: DateValue | undefined): string =>
  value && validator(value) ? formatDate(parse(value)) : ''

type Labelled = [label: string, value: DateValue | undefined]

/** Why no calendar can be shown: what the page has given it can't be read, or contradicts itself. */
export function faultsIn({ type, mode = 'day', ...wishes }: Wishes): string[] {
  const chosen = chosenIn(wishes)
  const ofForm = [
    ...(isValueForm(type) ? [] : ['type 错误']),
    ...(mode === 'day' ? [] : ['无此模式']),
    ...Object.entries(chosen)
      .filter(([, [, value]]) => value && !isInForm(value, type))
      .map(([name]) => format('{0} 格式错误', name)),
  ]
  if (ofForm.length) return ofForm

  const bounds: Labelled[] = [
    ['可选开始时间', wishes.start],
    ['可选结束时间', wishes.end],
  ]
  const days = [...bounds, ...Object.values(chosen)]
  const unreadable = days.filter(([, value]) => !validator(value))
  if (unreadable.length) return unreadable.map(([label]) => format('{0} 不是合法的日期格式', label))
  return [...crossings(days), ...incomplete(wishes)]
}

const chosenIn = ({ range, value, startValue, endValue }: Wishes): Record<string, Labelled> =>
  range
    ? { startValue: ['选中开始时间', startValue], endValue: ['选中结束时间', endValue] }
    : { value: ['选中时间', value] }

/** The first two are the bounds of the others. */
function crossings(labelled: Labelled[]): string[] {
  const [first, last, ...picked] = labelled.map(([label, value]) => ({ label, day: dayOf(value) }))
  const pairs = [
    [first!, last!],
    ...picked.flatMap((one) => [
      [first!, one],
      [one, last!],
    ]),
    picked,
  ]
  return pairs
    .filter(([early, late]) => early!.day && late?.day && early!.day > late.day)
    .map(([early, late]) => format('{0} {1} {2}', late!.label, '早于', early!.label))
}

const incomplete = ({ range, start, end, startValue, endValue }: Wishes): string[] => [
  ...(range && endValue && !startValue ? ['仅有选中结束时间，无选中开始时间'] : []),
  ...(range && start && dayOf(start) === dayOf(end) ? ['可选区间最少2天'] : []),
]
