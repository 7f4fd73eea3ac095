import { expect, test } from 'vitest'
import {
  either,
  envelope,
  fields,
  inOrder,
  page,
  perhapsText,
  text,
  verdict,
  type Answer,
} from '../shapes/answers/notation.ts'
import type { Form } from './forms.ts'
import { turnLists } from './order.ts'
import { shaped } from './shaping.ts'

const guests = [{ userId: '1', idNumber: 'secret' }, { userId: '2' }]
const ofGuest = fields('userId')

test.each<[name: string, given: unknown, shape: Answer, plainly: unknown, otherwise?: unknown]>([
  [
    'a row has its own fields, and none that only the record has',
    { total: 1, rows: [{ id: 7, reason: 'x', guests, rank: { id: 3 } }], secret: 1 },
    page({ ...fields('id rank'), guests: ofGuest }),
    { total: 1, rows: [{ id: 7, guests: [{ userId: '1' }, { userId: '2' }] }] },
    { total: 1, rows: [{ id: 7, guests: [{ userId: '2' }, { userId: '1' }] }] },
  ],
  [
    'a refusal says why',
    { code: 500, message: 'no', data: null },
    fields('id'),
    { code: 500, message: 'no' },
  ],
  ['a refusal where a bare word is promised', { message: 'no', id: 1 }, 'value', { message: 'no' }],
  [
    'one thing, two names',
    { id: 1, paramValue: 'x' },
    fields('id paramValue|name'),
    { id: 1, paramValue: 'x' },
    { id: 1, name: 'x' },
  ],
  [
    'one thing, two places',
    { data: { total: 3 }, total: 3 },
    either(fields('total'), { data: fields('total') }),
    { total: 3 },
    { data: { total: 3 } },
  ],
  ['a list, or its text', { data: [1] }, envelope(perhapsText('value')), { data: [1] }, { data: '[1]' }],
  ['always text', { data: guests[1] }, { data: text(ofGuest) }, { data: '{"userId":"2"}' }],
  [
    'kept as text, promised as a record',
    { data: JSON.stringify(guests[0]) },
    { data: ofGuest },
    { data: { userId: '1' } },
  ],
  ['an order that is promised', guests, inOrder(ofGuest), [{ userId: '1' }, { userId: '2' }]],
  [
    'the same of rows that are kept as text',
    JSON.stringify(guests),
    inOrder(ofGuest),
    [{ userId: '1' }, { userId: '2' }],
  ],
  ['a yes or no', true, verdict, true, 1],
])('%s', async (_, given, shape, plainly, otherwise = plainly) => {
  const give = (...forms: Form[]) => JSON.parse(JSON.stringify(shaped(given, shape, new Set(forms))))
  expect(give()).toEqual(plainly)
  expect(turnLists(shape, () => give('names', 'lists', 'verdicts'))).toEqual(otherwise)
})
