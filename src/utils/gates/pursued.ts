import type { TravelApply } from '@/api/records/application'
import { codeIs } from '@/api/result'
import { applyState } from '@/utils/common'

/** Nobody pays for a trip that was cancelled, refused, or not even applied for. */
export const isPursued = ({ state, isCanceledTrip }: TravelApply): boolean =>
  !codeIs(state, applyState.cancelled, applyState.rejected, applyState.draft) && !codeIs(isCanceledTrip, 1)

export const notPursuedText = '该申请单已取消或未生效，不能预订。'
