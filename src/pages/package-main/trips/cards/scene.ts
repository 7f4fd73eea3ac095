import type { TripNotice, Weather } from '@/api/records/trip'
import type { TrainViewer } from '@/components/order/train/actions'
import { looseEqual } from '@/utils/commonUtil'

/** What the cards of a list have in common. */
export interface Scene {
  viewer: TrainViewer
  /** The trips are over. */
  isHistory?: boolean
  /** By the names of cities and stations. */
  weather?: ReadonlyMap<string, Weather>
  notices?: readonly TripNotice[]
}

/** What travellers of this kind should know of the place to which they go. */
export const articlesFor = (
  { notices = [] }: Scene,
  { sourceType, endCity }: { sourceType: unknown; endCity?: string },
) =>
  notices.find((notice) => looseEqual(notice.sourceType, sourceType) && notice.endCity === endCity)
    ?.travelInfoList ?? []
