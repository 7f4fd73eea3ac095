/*
 * Keeps the flights a person has asked about in storage, under a key of his or her own. Adding
 * builds the whole entry from number and day; reading turns the stored order round.
 */
import { loginContext } from '@/session'
import { dayText } from '@/utils/day-text'
import { StorageHistory } from '@/utils/StorageHistory'

export interface AskedFlight {
  checkFlightNumber: string
  /** yyyy-MM-dd */
  flightDate: string
  showFlightDate: string
  recordKey: string
}

const MOST = 5

/** The flights that a person has asked about, the newest first. */
export function recentFlights() {
  // The key is settled here: after another login `recentFlights()` has to be called again.
  const key = `${loginContext().userId}-checkFlightStatus`
  return {
    read: (): AskedFlight[] => StorageHistory.getUsedCacheData<AskedFlight>(key).toReversed(),
    add(checkFlightNumber: string, flightDate: string): void {
      const showFlightDate = dayText(flightDate)
      const recordKey = `${checkFlightNumber}@@${flightDate}`
      const asked = { checkFlightNumber, flightDate, showFlightDate, recordKey }
      StorageHistory.setUsedCacheData<AskedFlight>(key, asked, 'recordKey', MOST)
    },
    clear: (): void => StorageHistory.removeStorageSync(key),
  }
}
