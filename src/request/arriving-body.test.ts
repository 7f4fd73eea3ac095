/*
 * Feeds answers to `arrivingBody` in pieces of several sizes and expects the parsed value, or
 * undefined where the answer has to be decoded in one.
 */
import { expect, test } from 'vitest'
import { arrivingBody } from './arriving-body'
import { servicesConfig } from './service-config'

const marker = servicesConfig.nonceStr
const encode = (text: string) => Buffer.from(text).toString('base64')
const text = JSON.stringify({ list: Array.from({ length: 3000 }, (_, at) => `航班 ${at} 😀`) })
const body = encode(encode(text))
const sentList = (list: unknown[]) => marker + encode(encode(JSON.stringify(list)))
const flights = Array.from({ length: 3000 }, (_, at) => ({ id: at, name: `],[{"id":` }))
/**
 * Inner records begin like the outer ones. A cut between them leaves JSON that doesn't parse, and
 * from then on the rest waits for `end`.
 */
const departments = flights.map(({ id }) => ({ id, below: [{ id: 1 }, { id: 2 }] }))
/**
 * The breaks lie in the inner Base64 and must go before signs are counted in fours.
 */
const inLines = encode(encode(text).replace(/.{76}/g, '$&\r\n'))

test.each([
  ['with its marker in front', marker + body, '1', text],
  ['in lines', marker + inLines, '1', text],
  ['with markers within', body.slice(0, 50_001) + marker + body.slice(50_001) + btoa(marker), '5', text],
  ['that is a list', sentList(flights), '1', JSON.stringify(flights)],
  ['that is a list of lists', sentList(departments), '1', JSON.stringify(departments)],
  ['that is short', marker + encode(encode('{}')), '1', undefined],
  ['in quotes', `"${marker}${body}"`, '1', undefined],
  ['with an escaped slash', `${marker}${body.slice(0, 50_001)}/${body.slice(50_001)}`, '1', undefined],
  ['in another mode', marker + body, '4', undefined],
  ['that breaks off within a character', marker + encode(encode(text).slice(0, 60_001)), '1', undefined],
  ['that is no JSON', marker + encode(encode(text.slice(1))), '1', undefined],
  ['that is not encoded', text, '2', undefined],
])('an answer %s, whatever its pieces', (_, sent, jtentt, expected) => {
  // In a long body, pieces of 1460 start the decoding with the twelfth, at 17,520 signs; one piece
  // of 16,384 is just enough by itself.
  for (const size of [1460, 16_384, 65_536]) {
    const arriving = arrivingBody()
    for (let at = 0; at < sent.length; at += size) arriving.onPiece(sent.slice(at, at + size))
    expect(arriving.end({ jtentt })).toEqual(expected && { value: JSON.parse(expected) })
  }
})
