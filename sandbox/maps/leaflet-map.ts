/*
 * Draws the maps that both vendor interfaces share, on canvas tiles painted from their
 * coordinates. Importing it adds Leaflet's style sheet to the page, so it needs a document from
 * the start. drawMap sets up tiles, city labels and resizing; pinAt and locate supply the markers
 * and the position.
 */
import L from 'leaflet'
import style from 'leaflet/dist/leaflet.css?inline'
import { cities, type LngLat } from './world.ts'

const sheet = document.createElement('style')
sheet.textContent = style
document.head.append(sheet)

const colours = { land: '#f2efe9', park: '#d6e8cb', water: '#c3dcf0', block: '#e9e5dc', road: '#ffffff' }
const SIZE = 256
const BLOCK = 64

/**
 * Gives the same number from 0 up to 1 for the same pair, so a tile looks alike each time it is
 * painted.
 */
const dice = (x: number, y: number): number => Math.abs(Math.sin(x * 127.1 + y * 311.7) * 43_758.5453) % 1

/** Streets, parks and ponds that are the same wherever one comes from. No tile is fetched from anywhere. */
function paint(context: CanvasRenderingContext2D, { x, y }: L.Coords): void {
  context.fillStyle = colours.land
  context.fillRect(0, 0, SIZE, SIZE)
  for (let column = 0; column < SIZE / BLOCK; column++) {
    for (let row = 0; row < SIZE / BLOCK; row++) {
      // Four blocks fit along a tile's side, so x * 4 + column numbers them on across tile
      // borders. Below 0.1 is water, below 0.25 park.
      const kind = dice(x * 4 + column, y * 4 + row)
      context.fillStyle = kind < 0.1 ? colours.water : kind < 0.25 ? colours.park : colours.block
      // Four pixels left free on each side make streets eight pixels wide, also between tiles.
      context.fillRect(column * BLOCK + 4, row * BLOCK + 4, BLOCK - 8, BLOCK - 8)
    }
  }
  context.fillStyle = '#fbe7a8'
  // Main roads are eight pixels wide and overlap the blocks, so they must be painted last.
  if (x % 2) context.fillRect(0, 0, 8, SIZE)
  if (y % 3 === 0) context.fillRect(0, 0, SIZE, 8)
}

const Tiles = L.GridLayer.extend({
  createTile(coords: L.Coords): HTMLCanvasElement {
    const canvas = document.createElement('canvas')
    canvas.width = canvas.height = SIZE
    paint(canvas.getContext('2d')!, coords)
    return canvas
  },
}) as new () => L.GridLayer

/**
 * The anchor is the bottom middle, where the tip of the pin is. The empty class name drops
 * Leaflet's default white box.
 */
const pin = L.divIcon({
  className: '',
  iconSize: [26, 34],
  iconAnchor: [13, 34],
  html: '<svg viewBox="0 0 26 34"><path d="M13 33C8 25 2 20 2 13a11 11 0 0 1 22 0c0 7-6 12-11 20z" fill="#cf2e27" stroke="#fff"/><circle cx="13" cy="13" r="4" fill="#fff"/></svg>',
})

export const toLatLng = ({ lng, lat }: LngLat): L.LatLngLiteral => ({ lng, lat })
export const pinAt = (point: LngLat): L.Marker => L.marker(toLatLng(point), { icon: pin })

export function drawMap(container: string): L.Map {
  const element = document.getElementById(container)!
  const map = L.map(element, { zoomControl: false, attributionControl: false })
  map.setView(toLatLng(cities[0]!.center), 15)
  map.addLayer(new Tiles())
  // Labels are not interactive, so a click on one reaches the map.
  for (const { name, center } of cities)
    L.marker(toLatLng(center), {
      interactive: false,
      icon: L.divIcon({ className: '', html: `<b style="white-space:nowrap">${name}</b>` }),
    }).addTo(map)
  // Leaflet remembers the size of its container and must be told when it changes.
  new ResizeObserver(() => map.invalidateSize()).observe(element)
  return map
}

/** Where the phone is, or nothing. */
export const locate = (): Promise<LngLat | undefined> =>
  new Promise((resolve) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve({ lng: coords.longitude, lat: coords.latitude }),
      () => resolve(undefined),
      { timeout: 10_000 },
    ),
  )
