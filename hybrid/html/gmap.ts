/*
 * Lets the user pick a place with a Gaode map and a list beneath one search. Typing goes through
 * `read` and, after a pause, `find`; a map click or the phone's position adds a single entry, and
 * `choose` sends the tapped one to the app. `keyword`, `page` and `hasMore` are shared: `read`
 * resets them, scrolling moves them on, and the search's callback compares them to drop late
 * answers.
 */
import { maps } from '@env/maps'
import { loadGaode, tellApp, type LngLat, type Poi } from '../vendors'

/** A place is searched, tapped on the map, or the one where the phone is. A tap on it in the list is the choice. */
type Place = Pick<Poi, 'name' | 'address' | 'location'> & Partial<Poi>

const PER_PAGE = 10
const TYPING = 300
const NEAR_END = 50
const ZOOM = 15

const element = <Kind extends HTMLElement>(id: string): Kind => document.getElementById(id) as Kind
const [input, list, more] = [
  element<HTMLInputElement>('keyword'),
  element('places'),
  element<HTMLParagraphElement>('more'),
]
const asked = new URLSearchParams(location.search).get('city') ?? ''
/** Empty: anywhere in the country. */
const city = asked === '全国' ? '' : asked

// The vendor's script reads this global, so it must be set before `start` loads the script.
Object.assign(globalThis, { _AMapSecurityConfig: { securityJsCode: maps.gaode.pickerCode } })

async function start() {
  const { Geocoder, Geolocation, Map, Marker, PlaceSearch } = await loadGaode(maps.gaode.pickerKey)
  const map = new Map('map', { zoom: ZOOM, resizeEnable: true })
  const search = new PlaceSearch({ pageSize: PER_PAGE, city, citylimit: !!city })
  const geocoder = new Geocoder()

  // ---- the list ----

  let marker: object | undefined
  // Keeps one marker on the map: the former one goes before the new one comes.
  function point(position: LngLat) {
    if (marker) map.remove(marker)
    marker = new Marker({ position })
    map.add(marker)
  }

  function choose(place: Place, entry: HTMLElement) {
    list.querySelector('.is-selected')?.classList.remove('is-selected')
    entry.classList.add('is-selected')
    point(place.location)
    map.setCenter(place.location)
    // Only the two numbers are copied from the vendor's position, as `postMessage` throws on
    // values it can't clone.
    const { lng, lat } = place.location
    tellApp({ action: 'selectAddress', detail: { ...place, location: { lng, lat } } })
  }

  function add(place: Place): HTMLElement {
    const entry = document.createElement('button')
    entry.className = 'place'
    for (const text of [place.name, place.address]) {
      const line = document.createElement('span')
      line.textContent = text
      entry.append(line)
    }
    entry.onclick = () => choose(place, entry)
    more.before(entry)
    return entry
  }

  // ---- the search ----

  let [keyword, page, hasMore] = ['', 1, false]
  let typing: ReturnType<typeof setTimeout> | undefined
  const clear = () => list.querySelectorAll('.place').forEach((entry) => entry.remove())

  function find() {
    // Kept for the callback, since `keyword` and `page` may have moved on by then.
    const asked = keyword
    const part = page
    search.setPageIndex(part)
    search.search(asked, (status, { poiList }) => {
      // An answer to an earlier word comes too late. "no_data" is an answer, too.
      if (asked !== keyword || part !== page) return
      // If part 3 fails, `page` goes back to 2 and the next scroll asks for 3 again. If the first
      // part fails, the old entries stay.
      if (status === 'error') {
        // A lost part comes when the list is scrolled again.
        if (part > 1) [page, hasMore] = [part - 1, true]
        return
      }
      // The old list goes only now, so it stays visible while the new word is searched.
      if (part === 1) clear()
      for (const { name, address, location, tel, type } of poiList?.pois ?? [])
        add({ name, address, location, tel, type })
      // With 25 results, part 2 has more to come (25 > 20) and part 3 has not (25 > 30 fails).
      hasMore = (poiList?.count ?? 0) > part * PER_PAGE
      more.textContent = hasMore ? '上拉加载更多' : '没有更多结果了'
      more.hidden = false
    })
  }

  const read = () => {
    clearTimeout(typing)
    // Set at once and not after the pause, so that an answer on its way to an earlier word is
    // already outdated.
    keyword = input.value.trim()
    ;[page, hasMore] = [1, false]
    if (keyword) typing = setTimeout(find, TYPING)
    else {
      clear()
      more.hidden = true
    }
  }
  input.oninput = read
  // On a weak line people have typed before the vendor's script is here.
  if (input.value) read()
  list.onscroll = () => {
    // With a height of 1000 and 400 visible, the next part is asked for from a scroll position of
    // 550.
    if (!hasMore || list.scrollTop + list.clientHeight < list.scrollHeight - NEAR_END) return
    // Closed until the answer comes, or further scroll events would skip parts.
    hasMore = false
    page++
    find()
  }

  // ---- the map ----

  map.on('click', ({ lnglat }) => {
    point(lnglat)
    geocoder.getAddress([lnglat.lng, lnglat.lat], (status, { regeocode }) => {
      if (status !== 'complete') return
      add({ name: '地图选点', address: regeocode?.formattedAddress ?? '', location: lnglat }).scrollIntoView()
    })
  })

  const showHere = () =>
    new Geolocation({ needAddress: true }).getCurrentPosition(
      (status, { position, formattedAddress = '' }) => {
        if (status !== 'complete') return
        map.setCenter(position)
        // During a search the map still moves, but this entry would mix with the results.
        if (!keyword) add({ name: '当前定位位置', address: formattedAddress, location: position })
      },
    )
  // A city that can't be found is treated like none: the phone's position is shown.
  const showCity = (center?: LngLat) => (center ? map.setCenter(center) : showHere())

  if (!city) return showHere()
  geocoder.getLocation(city, (status, { geocodes }) =>
    showCity(status === 'complete' ? geocodes?.[0]?.location : undefined),
  )
}

start().catch(() => tellApp({ action: 'unavailable' }))
