import type { ReasonGiven } from '@/components/order/reason/reason'
import { readStorage, writeStorage } from '@/platform/storage'

/** Why a ticket is changed: said before the other train is looked for, and sent with its order. */
export interface ChangeReason {
  changeReasonVal: string
  changeRemarkVal: string
}

const KEY = 'trainChangeReason'

export const storeChangeReason = ({ reason, remark }: ReasonGiven): void =>
  writeStorage(KEY, { changeReasonVal: reason?.name ?? '', changeRemarkVal: remark } satisfies ChangeReason)

export const readChangeReason = (): ChangeReason =>
  readStorage<ChangeReason>(KEY) ?? { changeReasonVal: '', changeRemarkVal: '' }
