import { computed, reactive, watch } from 'vue'
import httpService from '@/api'
import { read } from '@/api/read'
import { getLan } from '@/locales'
import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { fromOwnMap } from '@/utils/common/coordinates'
import { getNowFormatDate } from '@/utils/DateUtil'
import { locate as findPosition } from '@/utils/location'
import { modal, withLoading } from '@/utils/ModalsManager'
import { pickKeyword } from './pick-keyword'
import { placeOf, type HotelPlace } from './place'
import { recentHotels } from './recent-hotels'
import type { HotelCity } from './search'
import { followNights, stayFrom, stayToCome, type Stay } from '../dates/stay'
import { readCircles } from '../list/zones'

export interface StayForm {
  city?: HotelCity
  place?: HotelPlace
  stay: Stay
  isHourRoom: boolean
}

interface LastSearch extends Stay {
  city: HotelCity
  place?: HotelPlace
}

/** The `type` of a place that is the person's own position. */
const AROUND_PERSON = 3

/**
 * Where and when somebody wants to sleep, whoever pays for it. `lastKey`: what is behind the user's id in the name under
 * which the last search is kept.
 */
export function useStaySearch(lastKey: (isHourRoom: boolean) => string) {
  const form: StayForm = reactive({ stay: stayFrom(getNowFormatDate()), isHourRoom: false })
  followNights(
    () => form,
    (stay) => (form.stay = stay),
  )
  const key = () => `${loginContext().userId}${lastKey(form.isHourRoom)}`

  function setCity(city: HotelCity | undefined, place?: HotelPlace): void {
    Object.assign(form, { city, place })
  }

  /** Around the person; the city is the platform's own, whatever the map calls it. */
  async function locate(): Promise<void> {
    await withLoading(async () => {
      const found = await findPosition()
      if (!found) return
      const { city = '', district = '', street = '', streetNum = '' } = found.address
      const name = city.replace(getLan('shi'), '')
      const known = (await read.getCityInfoByName({ name }))?.[0]
      if (!known) {
        const where = city && `（${city}）`
        return void modal.showAlert(getLan('tips'), `暂不支持您当前所在的城市${where}，请手动选择城市`)
      }
      const address = street && `${district}${street}${streetNum}`
      const { latitude, longitude } = found.location
      const { lat, lng: lon } = fromOwnMap({ lat: latitude, lng: longitude })
      const place = {
        name: address || getLan('book_hotel.currentLocation'),
        query: { lat, lon, type: AROUND_PERSON },
        isHere: true,
      }
      setCity({ cityId: known.code, cityName: known.city }, place)
    }, getLan('locating'))
  }

  async function chooseKeyword(): Promise<void> {
    const { city, isHourRoom } = form
    if (!city) return modal.showToast(getLan('book_hotel.message.selectCity'), 'none', { duration: 2000 })
    const chosen = await pickKeyword(city, isHourRoom)
    if (chosen) form.place = placeOf(chosen)
  }

  const recent = () => recentHotels(form.isHourRoom ? '-hotelSearchData-hourRoom' : '-hotelSearchData')

  const search = reactive({
    form,
    /** What can be looked for by a word: companies may have places near which their people work. */
    keywordTip: getLan('hotel_keywords.workPlaceholder'),
    destination: computed(() => {
      const { city, place } = form
      return place?.isHere ? `${city?.cityName} ${place.name}` : city?.districtName || city?.cityName
    }),
    setCity,
    locate,
    chooseKeyword,
    recent,
    fillInLast() {
      const last = readStorage<LastSearch>(key())
      if (!last?.city) return
      setCity(last.city, last.place)
      const toCome = stayToCome(last, form.isHourRoom)
      // What has begun was another stay: the next one is for a night from today on.
      const hasBegun = toCome.checkinDate !== last.checkinDate
      form.stay = hasBegun ? stayFrom(toCome.checkinDate, form.isHourRoom) : toCome
    },
    /** `isWanted` is asked once the city is known: something else may have filled in the form by then. */
    async fillInUsual(isWanted: () => boolean = () => true) {
      const name = getLan('book_hotel.defaultCity')
      const found = await httpService.getCityInfoByName({ name }).catch(() => undefined)
      const code = found?.data?.[0]?.code
      if (code && !form.city && isWanted()) setCity({ cityId: code, cityName: name })
    },
    /** `isLast`: the page begins with it next time. */
    remember({ isLast }: { isLast: boolean }) {
      const { city, place, stay } = form
      // Next time, the person is elsewhere.
      const kept = { city: city!, place: place?.isHere ? undefined : place }
      recent().add(kept)
      if (isLast) writeStorage(key(), { ...kept, ...stay } satisfies LastSearch)
    },
  })

  watch(
    () => form.city,
    async (city) => {
      if (!city) return
      const circles = await readCircles(city, form.isHourRoom).catch(() => [])
      if (city !== form.city) return
      search.keywordTip = getLan(
        circles.length ? 'hotel_keywords.workPlaceholder' : 'hotel_keywords.businessPlaceholder',
      )
    },
  )
  return search
}
