/**
 * The squares of a QR code, row by row; true is dark. For addresses: up to 106 bytes, with little correction, which a
 * screen doesn't need.
 */
export function qrCode(text: string): boolean[][] {
  const bytes = [...new TextEncoder().encode(text)]
  const version = sizes.findIndex(([room]) => bytes.length + 2 <= room) + 1
  if (!version) throw new Error('too long for a QR code')
  const [room, corrections] = sizes[version - 1]!
  const data = codewords(bytes, room)
  return draw(version, [...data, ...correctionOf(data, corrections)])
}

/** Of each version: its bytes for data and for correction. Larger ones are divided into blocks. */
const sizes: [room: number, corrections: number][] = [
  [19, 7],
  [34, 10],
  [55, 15],
  [80, 20],
  [108, 26],
]

/** The kind of content (bytes), their number, they themselves, an end, and what fills the rest: shifted by half a byte. */
function codewords(bytes: number[], room: number): number[] {
  const halves = [
    4,
    bytes.length >> 4,
    bytes.length & 15,
    ...bytes.flatMap((byte) => [byte >> 4, byte & 15]),
    0,
  ]
  const words = Array.from(
    { length: halves.length / 2 },
    (_, at) => (halves[2 * at]! << 4) | halves[2 * at + 1]!,
  )
  while (words.length < room) words.push((words.length - bytes.length) % 2 ? 0x11 : 0xec)
  return words
}

/** In the field of 256 elements by which the correction is calculated. */
function multiply(a: number, b: number): number {
  let product = 0
  for (let bit = 7; bit >= 0; bit--) {
    product = (product << 1) ^ ((product >> 7) * 0x11d)
    product ^= ((b >> bit) & 1) * a
  }
  return product
}

/** The remainder of a division by (x - 1)(x - 2)(x - 4)… */
function correctionOf(data: number[], length: number): number[] {
  const divisor = [...Array<number>(length - 1).fill(0), 1]
  let root = 1
  for (let turn = 0; turn < length; turn++) {
    for (let at = 0; at < length; at++) divisor[at] = multiply(divisor[at]!, root) ^ (divisor[at + 1] ?? 0)
    root = multiply(root, 2)
  }
  const rest = Array<number>(length).fill(0)
  for (const byte of data) {
    const factor = byte ^ rest.shift()!
    rest.push(0)
    for (let at = 0; at < length; at++) rest[at]! ^= multiply(divisor[at]!, factor)
  }
  return rest
}

/** "Little correction, squares inverted like a chessboard", with its own correction. */
const FORMAT = 0x77c4

function draw(version: number, words: number[]): boolean[][] {
  const size = 17 + 4 * version
  const rows: (boolean | undefined)[][] = Array.from({ length: size }, () => Array(size).fill(undefined))
  const set = (x: number, y: number, isDark: boolean) => {
    if (rows[y] && x >= 0 && x < size) rows[y][x] = isDark
  }
  /** Squares within squares, by which a camera finds the code. */
  const target = (x: number, y: number, radius: number, light: number[]) => {
    for (let dy = -radius; dy <= radius; dy++)
      for (let dx = -radius; dx <= radius; dx++)
        set(x + dx, y + dy, !light.includes(Math.max(Math.abs(dx), Math.abs(dy))))
  }
  for (let at = 0; at < size; at++) {
    set(6, at, at % 2 === 0)
    set(at, 6, at % 2 === 0)
  }
  target(3, 3, 4, [2, 4])
  target(size - 4, 3, 4, [2, 4])
  target(3, size - 4, 4, [2, 4])
  if (version > 1) target(size - 7, size - 7, 2, [1])
  for (let bit = 0; bit < 15; bit++) {
    const isDark = ((FORMAT >> bit) & 1) === 1
    // Beside the upper left target, around the dotted lines; and once more beside the other two.
    if (bit < 8) set(8, bit < 6 ? bit : bit + 1, isDark)
    else set(bit === 8 ? 7 : 14 - bit, 8, isDark)
    if (bit < 8) set(size - 1 - bit, 8, isDark)
    else set(8, size - 15 + bit, isDark)
  }
  set(8, size - 8, true)

  // Up and down in columns of two, from the right, wherever there is room.
  let at = 0
  for (let right = size - 1; right > 0; right -= 2) {
    if (right === 6) right--
    const isUpward = ((right + 1) & 2) === 0
    for (let step = 0; step < size; step++) {
      const y = isUpward ? size - 1 - step : step
      for (const x of [right, right - 1]) {
        if (rows[y]![x] !== undefined) continue
        const bit = ((words[at >> 3] ?? 0) >> (7 - (at & 7))) & 1
        rows[y]![x] = (bit === 1) !== ((x + y) % 2 === 0)
        at++
      }
    }
  }
  return rows as boolean[][]
}
