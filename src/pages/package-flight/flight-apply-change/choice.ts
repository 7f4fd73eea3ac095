import type { ReasonGiven } from '@/components/order/reason/reason'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import type { ChangeChoice } from '../flight-order/order-form'

/** What was said here is read where the new flight is ordered, and on the page of the result. */
export function storeChoice(changeTypeVal: string, { isVoluntary, reason, remark }: ReasonGiven): void {
  writeStorage('changeReason', {
    changeTypeVal,
    changeReasonVal: reason?.name ?? '',
    changeRemarkVal: remark,
    freeWillFlag: isVoluntary ? 'Y' : 'N',
    changeReasonCode: reason?.value ?? '',
  } satisfies ChangeChoice)
  // The flag of a change that was given up half-way must not speak for this one.
  if (isVoluntary) removeStorage('notVoluntaryChange')
  else writeStorage('notVoluntaryChange', true)
}

export const readChoice = (): ChangeChoice =>
  readStorage<ChangeChoice>('changeReason') ?? {
    changeTypeVal: '',
    changeReasonVal: '',
    changeRemarkVal: '',
    freeWillFlag: 'Y',
    changeReasonCode: '',
  }
