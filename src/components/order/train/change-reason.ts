import type { ReasonGiven } from '@/components/order/reason/reason'
import { readStorage, removeStorage } from '@/platform/storage'
import { keepForOwner } from '@/session'

/** Why a ticket is changed: said before the other train is looked for, and sent with its order. */
export interface ChangeReason {
  changeReasonVal: string
  changeRemarkVal: string
}

const KEY = 'trainChangeReason'

export const storeChangeReason = ({ reason, remark }: ReasonGiven): void =>
  keepForOwner(KEY, { changeReasonVal: reason?.name ?? '', changeRemarkVal: remark } satisfies ChangeReason)

export const readChangeReason = (): ChangeReason =>
  readStorage<ChangeReason>(KEY) ?? { changeReasonVal: '', changeRemarkVal: '' }

/** Once the change is sent: the next one has a reason of its own. */
export const forgetChangeReason = (): void => removeStorage(KEY)
