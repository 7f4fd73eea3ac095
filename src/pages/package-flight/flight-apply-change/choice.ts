import type { ReasonGiven } from '@/components/order/reason/reason'
import { readStorage, removeStorage } from '@/platform/storage'
import { keepForOwner } from '@/session'
import type { ChangeChoice } from '../flight-order/order-form'

const KEY = 'changeReason'

/** What was said here is read where the new flight is ordered. */
export function storeChoice(changeTypeVal: string, { isVoluntary, reason, remark }: ReasonGiven): void {
  keepForOwner(KEY, {
    changeTypeVal,
    changeReasonVal: reason?.name ?? '',
    changeRemarkVal: remark,
    freeWillFlag: isVoluntary ? 'Y' : 'N',
    changeReasonCode: reason?.value ?? '',
  } satisfies ChangeChoice)
}

export const readChoice = (): ChangeChoice =>
  readStorage<ChangeChoice>(KEY) ?? {
    changeTypeVal: '',
    changeReasonVal: '',
    changeRemarkVal: '',
    freeWillFlag: 'Y',
    changeReasonCode: '',
  }

/** Once the change is sent: the next one has a reason of its own. */
export const forgetChoice = (): void => removeStorage(KEY)
