import type { TravelApply } from '@/api/records/application'
import { codeIs } from '@/api/result'

/** Nobody pays for a trip that was cancelled, refused, or not even applied for. */
export const isPursued = ({ state, isCanceledTrip }: TravelApply): boolean =>
  !codeIs(state, 0, 3, 5) && !codeIs(isCanceledTrip, 1)
