import { toPng } from '../server/png.ts'
import { scattered } from './hotel-places.ts'

/** Colours are hue, saturation and lightness, the latter two in per cent. */
type Colour = readonly [number, number, number]
type Rect = readonly [x: number, y: number, width: number, height: number, colour: Colour]

const [WIDTH, HEIGHT] = [400, 240]

/** The house by day: its windows, its door, the street. */
function house(hue: number, floors: number): Rect[] {
  const top = 200 - floors * 26
  const windows = Array.from({ length: floors * 6 }, (_, at): Rect => [
    112 + (at % 6) * 31,
    top + 12 + Math.floor(at / 6) * 24,
    20,
    14,
    [hue + 40, 80, 88],
  ])
  return [
    [0, 0, WIDTH, HEIGHT, [hue, 45, 82]],
    [20, 110, 70, 100, [hue, 20, 70]],
    [310, 90, 60, 120, [hue, 20, 66]],
    [100, top, 200, 210 - top, [hue, 30, 46]],
    ...windows,
    [182, 184, 36, 26, [hue, 30, 22]],
    [0, 208, WIDTH, 32, [hue, 12, 55]],
  ]
}

/** A room: wall, picture, lamp and bed. */
const room = (hue: number): Rect[] => [
  [0, 0, WIDTH, HEIGHT, [hue, 28, 86]],
  [0, 178, WIDTH, 62, [hue + 20, 22, 62]],
  [150, 34, 100, 52, [hue + 150, 32, 66]],
  [90, 100, 220, 60, [hue, 30, 40]],
  [80, 136, 240, 62, [60, 30, 99]],
  [106, 122, 80, 28, [0, 0, 100]],
  [214, 122, 80, 28, [0, 0, 100]],
  [80, 168, 240, 30, [hue, 42, 58]],
  [36, 150, 34, 44, [hue, 24, 34]],
  [42, 116, 22, 20, [45, 90, 76]],
]

function toRgb([hue, saturation, lightness]: Colour): number[] {
  const light = lightness / 100
  const reach = (saturation / 100) * Math.min(light, 1 - light)
  return [0, 8, 4].map((turn) => {
    const at = (turn + hue / 30) % 12
    return Math.round(255 * (light - reach * Math.max(-1, Math.min(at - 3, 9 - at, 1))))
  })
}

/** No two hotels look alike, and each always looks the same. A photo like those of hotels, which phones draw with ease. */
export function drawHotel(hotelId: string, at: number): Uint8Array {
  const seed = scattered(hotelId)
  const rects = at ? room((seed + at * 47) % 360) : house(seed % 360, 3 + (seed % 4))
  const pixels = Buffer.alloc(WIDTH * HEIGHT * 3)
  for (const [x, y, width, height, colour] of rects) {
    const line = Buffer.alloc(width * 3, Buffer.from(toRgb(colour)))
    for (let row = y; row < Math.min(y + height, HEIGHT); row++) pixels.set(line, (row * WIDTH + x) * 3)
  }
  return toPng(pixels, WIDTH, HEIGHT)
}
