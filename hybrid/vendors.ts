import { maps } from '@env/maps'

/** What the frames use of the two vendors' browser interfaces. */

export interface LngLat {
  lng: number
  lat: number
}

type Answer<Result> = (status: string, result: Result) => void

interface Geocode {
  formattedAddress: string
  location: LngLat
}

/** A city that is a province of its own comes as an empty list. */
export interface GaodeAddress {
  country?: string
  province?: string
  city?: string | unknown[]
  district?: string
  citycode?: string
  street?: string
  streetNumber?: string | { street?: string; number?: string }
}

export interface Poi {
  name: string
  address: string
  location: LngLat
  tel?: string
  type?: string
}

export interface Gaode {
  Map: new (
    container: string,
    options: { zoom: number; resizeEnable: boolean },
  ) => {
    setCenter(center: LngLat): void
    add(marker: object): void
    remove(marker: object): void
    on(event: 'click', react: (event: { lnglat: LngLat }) => void): void
  }
  Marker: new (options: { position: LngLat }) => object
  Geolocation: new (options: { needAddress: boolean }) => {
    getCurrentPosition(answer: Answer<{ position: LngLat; formattedAddress?: string }>): void
  }
  Geocoder: new (options?: { city?: string; extensions?: 'all' }) => {
    getLocation(address: string, answer: Answer<{ info: string; geocodes?: Geocode[] }>): void
    getAddress(
      point: [lng: number, lat: number],
      answer: Answer<{
        info: string
        /** The places around it come with `extensions` only. */
        regeocode?: { formattedAddress?: string; addressComponent?: GaodeAddress; pois?: { name?: string }[] }
      }>,
    ): void
  }
  /** The city comes first; without `citylimit` others follow. */
  PlaceSearch: new (options: { pageSize: number; city: string; citylimit: boolean }) => {
    setPageIndex(page: number): void
    search(keyword: string, answer: Answer<{ poiList?: { count: number; pois: Poi[] } }>): void
  }
}

export interface BaiduAddress {
  country?: string
  province?: string
  city?: string
  district?: string
  street?: string
  streetNumber?: string
}

export interface BaiduMap {
  centerAndZoom(center: LngLat, zoom: number): void
  panTo(center: LngLat): void
  enableScrollWheelZoom(on: boolean): void
  addOverlay(overlay: object): void
  getPanes(): { labelPane: HTMLElement }
  pointToOverlayPixel(point: LngLat): { x: number; y: number }
}

export interface Baidu {
  Map: new (container: string) => BaiduMap
  Point: new (lng: number, lat: number) => LngLat
  Marker: new (point: LngLat) => { addEventListener(event: 'click', react: () => void): void }
  Overlay: new () => object
  Geolocation: new () => {
    getStatus(): number
    getCurrentPosition(answer: (result?: { point: LngLat }) => void, options: object): void
  }
  Geocoder: new () => {
    getPoint(address: string, answer: (point: LngLat | null) => void, city: string): void
    getLocation(
      point: LngLat,
      answer: (
        result: {
          address?: string
          addressComponents?: BaiduAddress
          surroundingPois?: { title?: string }[]
        } | null,
      ) => void,
    ): void
  }
}

/** On a slow line. Whoever gives up sooner breaks off a script that is on its way, and the next try begins from nothing. */
const PATIENCE = 10_000
const ROUND = 100

/** Loads a vendor's script. Rejects when it can't be had, or its interface isn't there in time. */
async function load<Vendor>(name: string, script: string, query: Record<string, string>): Promise<Vendor> {
  // Opened by a link, outside the app's frame, this page would have the app's origin.
  if (origin !== 'null') throw new Error('not in its frame')
  const scope = globalThis as unknown as Record<string, Vendor | undefined>
  const element = document.createElement('script')
  element.src = `${script}${script.includes('?') ? '&' : '?'}${new URLSearchParams(query)}`
  const lost = new Promise((_, reject) => element.addEventListener('error', reject))
  document.head.append(element)
  for (let waited = 0; waited < PATIENCE; waited += ROUND) {
    if (scope[name]) return scope[name]
    await Promise.race([lost, new Promise((resolve) => setTimeout(resolve, ROUND))])
  }
  throw new Error('no map vendor')
}

export const loadGaode = (key: string): Promise<Gaode> =>
  load('AMap', maps.gaode.script, {
    v: '2.0',
    key,
    plugin: 'AMap.Geolocation,AMap.PlaceSearch,AMap.Geocoder,AMap.AutoComplete',
  })

/** Without a callback to tell, the script would write into a page that has been read. */
export const loadBaidu = (): Promise<Baidu> =>
  load('BMapGL', maps.baidu.script, { type: 'webgl', v: '3.0', ak: maps.baidu.key, callback: 'Boolean' })

/** Tells the app, which alone has opened this frame. A frame without an origin knows no other address for it. */
export const tellApp = (message: { action: string; [detail: string]: unknown }): void =>
  parent.postMessage(message, '*')
