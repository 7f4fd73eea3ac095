import { shallowRef } from 'vue'
import { readViewer } from '@/components/order/viewer'
import type { TrainViewer } from '@/components/order/train/actions'
import { loginContext } from '@/session'
import { callCar, canCallCars } from './call-car'

/** Who looks at trips, and what the company lets such a person do. Trips show before that is known. */
export function useViewer(remind: TrainViewer['remind'] = async () => true) {
  const viewer = shallowRef<TrainViewer>({ userId: loginContext().userId, from: 'schedule', remind })
  const learn = (known: Partial<TrainViewer>) => (viewer.value = { ...viewer.value, ...known })
  void readViewer().then(learn)
  void canCallCars().then(
    (can) => can && learn({ callCar }),
    () => {},
  )
  return viewer
}
