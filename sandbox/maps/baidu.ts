/*
 * Puts a BMapGL object on the global scope, with Leaflet doing the drawing and the invented world
 * answering the lookups. Map, Marker and Overlay work together through addOverlay, while the two
 * lookup classes answer by callback. Setting isMapRefusing makes lookups fail but leaves drawing
 * alone.
 */
import type L from 'leaflet'
import { drawMap, locate, pinAt, toLatLng } from './leaflet-map.ts'
import { addressOf, addressText, placesAround, pointOf, type LngLat } from './world.ts'

/** A small browser interface with the calls of the second vendor. */
const isRefusing = (): boolean => !!(globalThis as { isMapRefusing?: boolean }).isMapRefusing
const REFUSED = 5

class Point {
  readonly lng: number
  readonly lat: number
  constructor(lng: number, lat: number) {
    this.lng = lng
    this.lat = lat
  }
}

class Marker {
  readonly marker: L.Marker
  constructor(point: LngLat) {
    this.marker = pinAt(point)
  }
  /**
   * Markers have the same two methods as client overlays, so addOverlay can treat both alike.
   */
  initialize({ map }: Map) {
    this.marker.addTo(map)
  }
  draw() {}
  addEventListener(event: string, react: () => void) {
    this.marker.on(event, react)
  }
}

/** What clients draw themselves. */
class Overlay {
  initialize(_map: Map): unknown {
    return undefined
  }
  draw(): void {}
}

class Map {
  readonly map: L.Map
  constructor(container: string) {
    this.map = drawMap(container)
  }
  centerAndZoom(center: LngLat, zoom: number) {
    this.map.setView(toLatLng(center), zoom)
  }
  panTo(center: LngLat) {
    this.map.panTo(toLatLng(center))
  }
  enableScrollWheelZoom() {}
  getPanes() {
    return { labelPane: this.map.getPane('popupPane') }
  }
  /**
   * Layer pixels count from the map's moving pane, not from the visible corner, so they stay right
   * while the map is dragged.
   */
  pointToOverlayPixel(point: LngLat) {
    return this.map.latLngToLayerPoint(toLatLng(point))
  }
  addOverlay(overlay: Overlay) {
    overlay.initialize(this)
    overlay.draw()
    // Zooming changes the pixel of every point, so the overlay must be drawn again. Panning needs
    // no redraw.
    this.map.on('zoomend viewreset', () => overlay.draw())
  }
}

class Geolocation {
  private status = REFUSED
  getStatus() {
    return this.status
  }
  async getCurrentPosition(tell: (result?: { point: LngLat }) => void) {
    const point = isRefusing() ? undefined : await locate()
    // The status is set before the callback runs, because the callback may ask for it at once.
    this.status = point ? 0 : REFUSED
    tell(point && { point })
  }
}

class Geocoder {
  getPoint(address: string, tell: (point: LngLat | null) => void) {
    // Refusal is judged when the timer fires; an unknown address and a refusal both give null.
    setTimeout(() => tell((!isRefusing() && pointOf(address)) || null), 20)
  }
  getLocation(point: LngLat, tell: (result: object | null) => void) {
    const found = isRefusing() ? undefined : addressOf(point)
    const result = found && {
      point,
      address: addressText(found),
      addressComponents: { ...found, streetNumber: found.number },
      surroundingPois: placesAround(point).map(({ name: title }) => ({ title })),
    }
    setTimeout(() => tell(result ?? null), 20)
  }
}

Object.assign(globalThis, { BMapGL: { Map, Point, Marker, Overlay, Geolocation, Geocoder } })
