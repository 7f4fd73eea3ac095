import type { Id } from '@/api/records/common'
import type { StepGroup } from '@/components/approval/steps'
import { textsOf } from '@/locales'
import { timestamp } from '@/platform/clock'
import { readMoment } from '@/utils/date-format'
import { formatMinuteTime } from '@/utils/DateUtil'
import { dayText } from '@/utils/day-text'

/** An objection to an order on its way through the customer service. */
export interface Appeal {
  /** 0 submitted, 1 waits, 2 dealt with. */
  flowStep: Id
  /** yyyy-MM-dd HH:mm:ss */
  consumeConfirmDate?: string
  consumeConfirmPerson?: string
  consumeConfirmReason?: string
}

const text = textsOf('appealRecord')
const unit = textsOf('timeText')

const steps = [
  { name: 'submitAppeal', look: 'plain' },
  { name: 'waitReply', look: 'waiting' },
  { name: 'dealWith', look: 'done' },
] as const
const WAITING = 1

/** The latest step first. Whoever waits has done so since the objection was made. */
export function appealSteps(appeals: readonly Appeal[]): StepGroup['steps'] {
  const waited = waitedSince(appeals[0]?.consumeConfirmDate)
  return appeals.toReversed().map((appeal) => {
    const { name, look } = steps[Number(appeal.flowStep)] ?? {}
    const isWaiting = Number(appeal.flowStep) === WAITING
    return {
      look: look ?? 'plain',
      state: name ? text(name) : '',
      person: appeal.consumeConfirmPerson ?? '',
      organisation: isWaiting ? waited : '',
      amount: '',
      opinion: appeal.consumeConfirmReason ?? '',
      time: dayText(appeal.consumeConfirmDate),
    }
  })
}

const MINUTE = 60_000

/** Begun days count as whole ones. */
function waitedSince(start = ''): string {
  const minutes = (timestamp() - readMoment(start).getTime()) / MINUTE
  if (Number.isNaN(minutes)) return ''
  if (minutes >= 1440) return `${unit('stopedTime')}${Math.ceil(minutes / 1440)}${unit('day')}`
  return unit('stopedTime') + (minutes < 1 ? unit('notOveOneMin') : formatMinuteTime(minutes))
}
