/*
 * Gathers the places that trips touch, then fetches their weather and the articles about them.
 * placesOf does the gathering without any request; useSurroundings runs it again whenever the days
 * change and fills `weather` and `notices` as answers arrive. Weather has to come before articles,
 * since a train's cities are learned from the weather of its stations.
 */
import { shallowReactive, shallowRef, watch } from 'vue'
import httpService from '@/api'
import type { TripDay, TripNotice, TripPlace, Weather } from '@/api/records/trip'
import { codeIs } from '@/api/result'
import { loginContext } from '@/session'
import { orderTypeId } from '@/utils/common'
import { weatherIn } from '@/utils/weather'

/** What travellers want to know of the places on their way. */

interface Places {
  cities: string[]
  stations: string[]
  /** For what there may be articles. A train's cities are known only by its stations. */
  wanted: TripPlace[]
}

export function placesOf(days: readonly TripDay[], cid: TripPlace['cid']): Places {
  const cities = new Set<string>()
  const stations = new Set<string>()
  // Keyed by the JSON of the whole article, so equal wishes collapse into one and keep their first
  // position.
  const wanted = new Map<string, TripPlace>()
  for (const trip of days.flatMap((day) => day.tripOrderList ?? [])) {
    // Lists may hold null in place of a trip, and a trip may lack its details; both end up with no
    // names here.
    const { aCityName, dCityName, takeoffPort, landingPort } = trip?.exDataMap ?? {}
    const want = (place: Omit<TripPlace, 'cid' | 'sourceType'>) => {
      const article = { cid, sourceType: trip.typeId, ...place }
      wanted.set(JSON.stringify(article), article)
    }
    if (trip?.typeId === orderTypeId.train) {
      if (takeoffPort) stations.add(takeoffPort)
      if (landingPort) stations.add(landingPort)
      // Needs both ends, and carries the trip's id, so two trains between the same stations remain
      // two wishes.
      if (takeoffPort && landingPort) want({ takeoffPort, landingPort, id: trip.id })
    } else if (trip?.typeId === orderTypeId.flight || trip?.typeId === orderTypeId.hotel) {
      const isStay = trip.typeId === orderTypeId.hotel
      if (aCityName) cities.add(aCityName)
      if (dCityName) cities.add(dCityName)
      // A stay begins and ends in the same city: for a hotel in 上海 both startCity and endCity are
      // 上海.
      const startCity = isStay ? aCityName : dCityName
      if (startCity && aCityName) want({ startCity, endCity: aCityName })
    }
  }
  return { cities: [...cities], stations: [...stations], wanted: [...wanted.values()] }
}

/** Weather by the names of cities and stations, and articles. Trips show without them, too. */
export function useSurroundings(days: () => readonly TripDay[]) {
  const weather = shallowReactive(new Map<string, Weather>())
  const notices = shallowRef<readonly TripNotice[]>([])
  // Number of the latest run. A run whose `turn` is lower has been overtaken and must not touch
  // the notices.
  let newest = 0

  const look = (isStation: boolean) => async (place: string) => {
    weather.set(place, await weatherIn(place, isStation))
  }
  async function lookAround(shown: readonly TripDay[]): Promise<void> {
    const turn = ++newest
    const { cities, stations, wanted } = placesOf(shown, loginContext().loginOrgId)
    // Waits for all the weather, because the request below reads city names out of it.
    await Promise.all([...cities.map(look(false)), ...stations.map(look(true))])
    // With nothing wanted, no request is made and earlier notices stay as they are.
    if (turn !== newest || !wanted.length) return
    const answer = await httpService.getTripArticleList(
      wanted.map((place) => ({
        ...place,
        startCity: place.startCity ?? weather.get(place.takeoffPort ?? '')?.cityName,
        endCity: place.endCity ?? weather.get(place.landingPort ?? '')?.cityName,
      })),
    )
    // Compared once more, as the days may have changed while the articles were on their way.
    if (turn === newest && codeIs(answer, 0, 200) && answer.data) notices.value = answer.data
  }
  // Runs at once and on each change. A failure is swallowed, and weather that has already arrived
  // stays visible.
  watch(days, (shown) => void lookAround(shown).catch(() => {}), { immediate: true })
  return { weather, notices }
}
