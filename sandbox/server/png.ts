/*
 * Encodes raw pixels as a PNG in memory: toPng builds the header and the rows, and chunk frames
 * each part with its length and checksum.
 */
import { crc32, deflateSync } from 'node:zlib'

/** A picture of grey dots, a byte each, or of coloured ones, three bytes each. */
export function toPng(pixels: Buffer, width: number, height: number): Uint8Array {
  // Ten dots a row in 10 bytes are grey, and in 30 coloured.
  const bytes = pixels.length / height
  const [GREY, COLOURED] = [0, 2]
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  header.set([8, bytes === width ? GREY : COLOURED, 0, 0, 0], 8)
  const rows = Array.from({ length: height }, (_, row) =>
    Buffer.concat([Buffer.from([0]), pixels.subarray(row * bytes, (row + 1) * bytes)]),
  )
  const signature = Buffer.from([137, 80, 78, 71, 13, 10, 26, 10])
  const chunks = [
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(Buffer.concat(rows))),
    chunk('IEND', Buffer.alloc(0)),
  ]
  return Buffer.concat([signature, ...chunks])
}

function chunk(type: string, content: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type), content])
  // Four bytes for the length, which counts the content alone, and four for the checksum, which
  // covers the type too.
  const framed = Buffer.alloc(body.length + 8)
  framed.writeUInt32BE(content.length, 0)
  framed.set(body, 4)
  framed.writeUInt32BE(crc32(body), body.length + 4)
  return framed
}
