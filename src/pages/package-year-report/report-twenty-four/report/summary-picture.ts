/*
 * Draws the summary on a canvas that is never added to the page and returns it as a PNG data URL.
 * The height depends on how many lines the words take, so they are measured and wrapped first;
 * then the canvas gets its size, and title, words, badges and code are painted from top to bottom.
 */
import { qrCode } from '@/utils/qr-code'
import type { YearBadge } from './report-pages'

interface Summary {
  title: string
  words: string
  badges: readonly YearBadge[]
  address: string
  /** Beside the code. */
  caption: readonly string[]
}

const WIDTH = 750
const MARGIN = 56

/** The last page of the report as a picture, drawn from the same figures. */
export function drawSummary({ title, words, badges, address, caption }: Summary): string {
  const canvas = document.createElement('canvas')
  const context = canvas.getContext('2d')!
  const font = (size: number, weight = 400) =>
    (context.font = `${weight} ${size}px "PingFang SC", "Noto Sans CJK SC", sans-serif`)

  // measureText uses the font set at that moment, so this must be the size in which the words are
  // drawn later.
  font(30)
  const lines = wrap(words, (line) => context.measureText(line).width, WIDTH - 2 * MARGIN)
  const heightOfBadge = 110
  // Two lines and three badges give 190 + 96 + 402 + 40 = 728. The badges start from a similar sum
  // below; change both together, or they run into the code.
  const codeTop = 190 + lines.length * 48 + badges.length * (heightOfBadge + 24) + 40
  // Setting the size clears the canvas and resets its context, so fonts and colours have to be set
  // again from here on.
  canvas.width = WIDTH
  canvas.height = codeTop + 260

  context.fillStyle = '#fff1e6'
  context.fillRect(0, 0, WIDTH, canvas.height)
  context.fillStyle = '#2b2440'
  font(52, 700)
  context.fillText(title, MARGIN, 110)
  font(30)
  lines.forEach((line, at) => context.fillText(line, MARGIN, 180 + at * 48))

  badges.forEach(({ label, value }, at) => {
    const top = 170 + lines.length * 48 + at * (heightOfBadge + 24)
    context.fillStyle = '#ffffff'
    context.fillRect(MARGIN, top, WIDTH - 2 * MARGIN, heightOfBadge)
    context.fillStyle = '#5f6a7b'
    font(24)
    if (label) context.fillText(label, MARGIN + 32, top + 40)
    context.fillStyle = '#c2410c'
    font(32, 600)
    // The last argument is the greatest width: a long list of names is squeezed into the badge
    // instead of running out of it.
    context.fillText(value, MARGIN + 32, top + (label ? 82 : 66), WIDTH - 2 * MARGIN - 64)
  })

  const rows = qrCode(address)
  const size = 200
  // Four extra squares leave a white edge of two on each side; a code of 21 rows gets squares of
  // 200 / 25 = 8.
  const square = size / (rows.length + 4)
  context.fillStyle = '#ffffff'
  context.fillRect(MARGIN, codeTop, size, size)
  context.fillStyle = '#000000'
  rows.forEach((row, y) =>
    row.forEach((isDark, x) => {
      // A little larger than a square, or light lines would show between them.
      if (isDark)
        context.fillRect(MARGIN + (x + 2) * square, codeTop + (y + 2) * square, square + 0.5, square + 0.5)
    }),
  )
  context.fillStyle = '#2b2440'
  font(28)
  caption.forEach((line, at) => context.fillText(line, MARGIN + size + 32, codeTop + 90 + at * 44))
  return canvas.toDataURL('image/png')
}

/**
 * Breaks between any two characters, as Chinese text allows, and for...of keeps surrogate pairs
 * whole. An empty text still gives one empty line.
 */
function wrap(text: string, widthOf: (line: string) => number, most: number): string[] {
  const lines = ['']
  for (const character of text) {
    if (widthOf(lines.at(-1)! + character) > most) lines.push('')
    lines[lines.length - 1] += character
  }
  return lines
}
