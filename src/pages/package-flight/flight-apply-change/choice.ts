import type { ReasonGiven } from '@/components/order/reason/reason'
import { readStorage, writeStorage } from '@/platform/storage'
import type { ChangeChoice } from '../flight-order/order-form'

/** What was said here is read where the new flight is ordered. */
export function storeChoice(changeTypeVal: string, { isVoluntary, reason, remark }: ReasonGiven): void {
  writeStorage('changeReason', {
    changeTypeVal,
    changeReasonVal: reason?.name ?? '',
    changeRemarkVal: remark,
    freeWillFlag: isVoluntary ? 'Y' : 'N',
    changeReasonCode: reason?.value ?? '',
  } satisfies ChangeChoice)
}

export const readChoice = (): ChangeChoice =>
  readStorage<ChangeChoice>('changeReason') ?? {
    changeTypeVal: '',
    changeReasonVal: '',
    changeRemarkVal: '',
    freeWillFlag: 'Y',
    changeReasonCode: '',
  }
