/*
 * Turns a cost's dates into text and tells by its `push` code whether it was handed over. A
 * missing code counts as no, just like 0.
 */
import type { CostItemRecord } from '@/api/records/cost-item'
import { codeIs } from '@/api/result'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { dayText, periodText } from '@/utils/day-text'

/** A single day has no end. */
export const daysOf = ({ startDate, endDate }: Pick<CostItemRecord, 'startDate' | 'endDate'>): string =>
  endDate ? periodText(startDate, endDate) : dayText(startDate)

export const isHandedOver = ({ push }: Pick<CostItemRecord, 'push'>): boolean =>
  !isNullOrUndefined(push) && !codeIs(push, 0)
