import type { Coordinates } from '@/utils/common/coordinates'
import { pick } from '@/platform/pick'
import { urlTranParams } from '@/utils/common'

/** An exact place, as the map vendor knows it. */
export interface ChosenAddress {
  name: string
  address: string
  /** In the system of Chinese maps. */
  location: Coordinates
  tel?: string
  type?: string
}

/** Opens the map on which an address is searched or tapped, in one city if it is named. */
export const chooseAddress = (city?: string): Promise<ChosenAddress | undefined> =>
  pick(`/src/pages/package-common/select-adress-map/select-adress-map?params=${urlTranParams({ city })}`)
