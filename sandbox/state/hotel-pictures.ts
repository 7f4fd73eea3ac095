import { scattered } from './hotel-places.ts'

const rect = (x: number, y: number, width: number, height: number, fill: string, round = 0): string =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${round}" fill="${fill}"/>`

/** The house by day: its windows, its door, the street. */
function house(hue: number, floors: number): string {
  const top = 200 - floors * 26
  const windows = Array.from({ length: floors * 6 }, (_, at) =>
    rect(
      112 + (at % 6) * 31,
      top + 12 + Math.floor(at / 6) * 24,
      20,
      14,
      `hsl(${(hue + 40) % 360} 80% 88%)`,
      1,
    ),
  )
  return [
    rect(0, 0, 400, 240, `hsl(${hue} 45% 82%)`),
    rect(20, 110, 70, 100, `hsl(${hue} 20% 70%)`),
    rect(310, 90, 60, 120, `hsl(${hue} 20% 66%)`),
    rect(100, top, 200, 210 - top, `hsl(${hue} 30% 46%)`, 3),
    ...windows,
    rect(182, 184, 36, 26, `hsl(${hue} 30% 22%)`),
    rect(0, 208, 400, 32, `hsl(${hue} 12% 55%)`),
  ].join('')
}

/** A room: wall, picture, lamp and bed. */
const room = (hue: number): string =>
  [
    rect(0, 0, 400, 240, `hsl(${hue} 28% 86%)`),
    rect(0, 178, 400, 62, `hsl(${(hue + 20) % 360} 22% 62%)`),
    rect(150, 34, 100, 52, `hsl(${(hue + 150) % 360} 32% 66%)`, 2),
    rect(90, 100, 220, 60, `hsl(${hue} 30% 40%)`, 8),
    rect(80, 136, 240, 62, '#fdfdfb', 8),
    rect(106, 122, 80, 28, '#fff', 8),
    rect(214, 122, 80, 28, '#fff', 8),
    rect(80, 168, 240, 30, `hsl(${hue} 42% 58%)`, 4),
    rect(36, 150, 34, 44, `hsl(${hue} 24% 34%)`, 2),
    rect(42, 116, 22, 20, 'hsl(45 90% 76%)', 6),
  ].join('')

/** No two hotels look alike, and each always looks the same. */
export function drawHotel(hotelId: string, at: number): string {
  const seed = scattered(hotelId)
  const drawn = at ? room((seed + at * 47) % 360) : house(seed % 360, 3 + (seed % 4))
  return `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="240" viewBox="0 0 400 240">${drawn}</svg>`
}
