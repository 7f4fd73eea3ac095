/*
 * Puts an AMap object on the global scope, with Leaflet doing the drawing and the invented world
 * answering the lookups. The lookup classes compute their result at once and pass it to answer,
 * which delivers it later with a status. An undefined result becomes 'no_data' there, so none of
 * them has to deal with failure itself.
 */
import type L from 'leaflet'
import { drawMap, locate, pinAt, toLatLng } from './leaflet-map.ts'
import {
  addressOf,
  addressText,
  findPlaces,
  placesAround,
  pointOf,
  type LngLat,
  type Place,
} from './world.ts'

/** A small browser interface with the calls of the first vendor. */
const isRefusing = (): boolean => !!(globalThis as { isMapRefusing?: boolean }).isMapRefusing

type Answer = (status: 'complete' | 'no_data' | 'error', result: object | string) => void

/** Vendors answer later, never at once. */
const answer = (tell: Answer, result: object | undefined): void =>
  void setTimeout(() => {
    // The flag is read only when the delay is over, and a refusal wins even over a result that was
    // found.
    if (isRefusing()) tell('error', 'INVALID_USER_KEY')
    else if (result) tell('complete', { info: 'OK', ...result })
    else tell('no_data', {})
  }, 20)

class Map {
  readonly map: L.Map
  constructor(container: string, { zoom }: { zoom: number }) {
    this.map = drawMap(container).setZoom(zoom)
  }
  setCenter(center: LngLat) {
    this.map.panTo(toLatLng(center))
  }
  add({ marker }: Marker) {
    marker.addTo(this.map)
  }
  remove({ marker }: Marker) {
    marker.remove()
  }
  on(event: 'click', react: (event: { lnglat: LngLat }) => void) {
    // Leaflet's latlng is handed on under the name lnglat that clients of this interface read.
    this.map.on(event, ({ latlng: { lng, lat } }) => react({ lnglat: { lng, lat } }))
  }
}

class Marker {
  readonly marker: L.Marker
  constructor({ position }: { position: LngLat }) {
    this.marker = pinAt(position)
  }
}

class Geolocation {
  private readonly options?: { needAddress?: boolean }
  constructor(options?: { needAddress?: boolean }) {
    this.options = options
  }
  async getCurrentPosition(tell: Answer) {
    const position = await locate()
    // The address is looked up only on request. Far from all known cities it is undefined, and the
    // position is then reported without one.
    const address = position && this.options?.needAddress && addressOf(position)
    answer(tell, position && { position, ...(address && { formattedAddress: addressText(address) }) })
  }
}

class Geocoder {
  private readonly options?: { extensions?: string }
  constructor(options?: { extensions?: string }) {
    this.options = options
  }
  getLocation(text: string, tell: Answer) {
    const location = pointOf(text)
    answer(tell, location && { geocodes: [{ location, formattedAddress: text }] })
  }
  getAddress([lng, lat]: [number, number], tell: Answer) {
    const address = addressOf({ lng, lat })
    if (!address) return answer(tell, undefined)
    // For 北京 both province and city read 北京市, so the city becomes an empty array; for 杭州 it stays
    // 杭州市.
    const { province, city, street, number: streetNumber, ...rest } = address
    // A city that is a province of its own has no name of its own.
    const addressComponent = { ...rest, province, city: province === city ? [] : city, street, streetNumber }
    const pois = this.options?.extensions === 'all' ? placesAround({ lng, lat }) : undefined
    return answer(tell, { regeocode: { formattedAddress: addressText(address), addressComponent, pois } })
  }
}

const isAmong = (places: Place[], { name }: Place): boolean => places.some((one) => one.name === name)

class PlaceSearch {
  private page = 1
  private readonly options: { pageSize: number; city: string; citylimit?: boolean }
  constructor(options: { pageSize: number; city: string; citylimit?: boolean }) {
    this.options = options
  }
  setPageIndex(page: number) {
    this.page = page
  }
  search(keyword: string, tell: Answer) {
    const { pageSize, city, citylimit } = this.options
    const there = findPlaces(keyword, city)
    // Places in the wished city come first, others follow unless citylimit is set. Without a city
    // the first search has covered everything already.
    const elsewhere = city && !citylimit ? findPlaces(keyword, '').filter((one) => !isAmong(there, one)) : []
    const found = [...there, ...elsewhere]
    // Pages count from 1. Searching 机场 in 杭州 finds 39 places, so page 2 of size 20 is slice(20,
    // 40) and holds 19. The count stays 39, and a page past the end is empty but still 'complete'.
    const pois = found.slice((this.page - 1) * pageSize, this.page * pageSize)
    answer(tell, found.length ? { poiList: { pois, count: found.length } } : undefined)
  }
}

Object.assign(globalThis, { AMap: { Map, Marker, Geolocation, Geocoder, PlaceSearch } })
