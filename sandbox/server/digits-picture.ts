/*
 * Draws digits into a buffer of one grey byte per pixel, first background and specks, then the
 * dots, so that no speck covers a digit, and has it encoded as PNG.
 */
import { randomInt } from 'node:crypto'
import { toPng } from './png.ts'

/** Rows of five dots, the leftmost the highest bit. */
const shapes = [
  [14, 17, 19, 21, 25, 17, 14],
  [4, 12, 4, 4, 4, 4, 14],
  [14, 17, 1, 2, 4, 8, 31],
  [31, 2, 4, 2, 1, 17, 14],
  [2, 6, 10, 18, 31, 2, 2],
  [31, 16, 30, 1, 1, 17, 14],
  [6, 8, 16, 30, 17, 17, 14],
  [31, 1, 2, 4, 8, 8, 8],
  [14, 17, 17, 14, 17, 17, 14],
  [14, 17, 17, 15, 1, 2, 12],
]
const DOT = 4
const DIGIT_WIDTH = 28
const HEIGHT = 44

/** The digits as a grey PNG, a little out of line and speckled. */
export function drawDigits(digits: string): Uint8Array {
  const width = digits.length * DIGIT_WIDTH + 8
  const grey = Buffer.alloc(width * HEIGHT, 245)
  const paint = (x: number, y: number, size: number, shade: number): void => {
    // Only the height is clipped; a square beyond the right edge would run into the next row.
    for (let row = y; row < Math.min(y + size, HEIGHT); row++)
      grey.fill(shade, row * width + x, row * width + x + size)
  }
  for (let speck = 0; speck < 60; speck++) paint(randomInt(width - 2), randomInt(HEIGHT - 2), 2, 170)
  for (const [place, digit] of [...digits].entries()) {
    const [left, top] = [place * DIGIT_WIDTH + randomInt(4, 10), randomInt(3, 13)]
    for (const [row, dots] of shapes[Number(digit)]!.entries()) {
      for (let column = 0; column < 5; column++) {
        // `16 >> column` walks from the left: 17 is 10001, so columns 0 and 4 are painted.
        if (dots & (16 >> column)) paint(left + column * DOT, top + row * DOT, DOT, 60)
      }
    }
  }
  return toPng(grey, width, HEIGHT)
}
