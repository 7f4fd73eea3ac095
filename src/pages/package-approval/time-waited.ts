import { timestamp } from '@/platform/clock'
import { readMoment } from '@/utils/date-format'
import { dayAndTime } from '@/utils/day-text'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

const units = [
  { name: '年', length: 360 * DAY },
  { name: '月', length: 30 * DAY },
  { name: '周', length: 7 * DAY },
  { name: '天', length: DAY },
  { name: '小时', length: HOUR },
  { name: '分钟', length: MINUTE },
]

/** How long a bill has been waiting, in its largest unit; under a minute, when it was handed over. */
export function timeWaited(since?: string): string {
  if (!since) return ''
  const waited = timestamp() - readMoment(since).getTime()
  const unit = units.find(({ length }) => waited >= length)
  return unit ? `已停留${Math.floor(waited / unit.length)}${unit.name}` : `${dayAndTime(since)}传递`
}
