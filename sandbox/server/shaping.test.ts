/*
 * Checks in two tables what a client receives for a given answer and shape. The first gives each
 * answer twice, once plainly and once with other names, lists as text, verdicts as numbers and
 * lists turned. The second names the forms and the path of each case, and lets wordingOf work on
 * what shaped returns.
 */
import { expect, test } from 'vitest'
import {
  either,
  envelope,
  fields,
  inOrder,
  page,
  perhapsEnvelope,
  perhapsText,
  perhapsTexts,
  sometimes,
  text,
  verdict,
  type Answer,
} from '../shapes/answers/notation.ts'
import { wordingOf, type Form } from './forms.ts'
import { turnLists } from './order.ts'
import { shaped } from './shaping.ts'

/**
 * Two rows, so that a turned list differs from a straight one. No shape below names idNumber, so
 * it must be missing from every expected answer.
 */
const guests = [{ userId: '1', idNumber: 'secret' }, { userId: '2' }]
/**
 * Serves for one guest as well as for a list of them, since an array hands its shape on to each
 * row.
 */
const ofGuest = fields('userId')

// A case without a last column expects the same answer both times; for the promised order this
// proves that the rows are not turned. In the first case, reason and the outer secret go because
// the shape doesn't name them, and rank goes because a record stands where a plain value is
// promised. The guests inside the row are turned too.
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
  [
    'a list, or the text of each row',
    guests,
    perhapsTexts(ofGuest),
    [{ userId: '1' }, { userId: '2' }],
    ['{"userId":"2"}', '{"userId":"1"}'],
  ],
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
  // The way through JSON drops fields that are undefined, as sending them would. An answer that is
  // undefined as a whole can't be parsed again, so such a case doesn't fit in this table.
  const give = (...forms: Form[]) => JSON.parse(JSON.stringify(shaped(given, shape, new Set(forms))))
  expect(give()).toEqual(plainly)
  // The shaping has to run inside the callback, because lists are turned only while turnLists is
  // at work.
  expect(turnLists(shape, () => give('names', 'lists', 'verdicts'))).toEqual(otherwise)
})

/**
 * Expected wherever a search comes back with nothing under the form "codes", so code and wording
 * must match those in nothing.ts.
 */
const none = { code: 201, data: null, message: '没有查询到数据' }
/**
 * A success without data. It is also what the form "envelopes" makes of no answer at all.
 */
const done = { code: 200, data: null, message: '' }

// Of these forms shaped itself reads only "sparse" and "envelopes"; the others can show only
// through wordingOf. The same envelope is given to several paths under "codes", as the path
// decides whether missing data means that nothing was found: /saveNote keeps its 200, while
// /parameter/getCostItem gets 201.
test.each<[name: string, forms: Form[], path: string, given: unknown, shape: Answer, otherwise: unknown]>([
  [
    'no field that nobody has promised',
    ['sparse'],
    '/getNotes',
    [{ id: 1, startDate: 'x', readers: guests }],
    { ...fields('id'), ...sometimes('startDate'), readers: sometimes(ofGuest) },
    [{ id: 1 }],
  ],
  ['an empty list is none', ['empties'], '/getNotes', [], 'value', null],
  ['an empty part of a list', ['empties'], '/getNotes', { total: 0, rows: [] }, page(ofGuest), null],
  [
    'a part that tells more',
    ['empties'],
    '/getNotes',
    { total: 0, rows: [], unread: 2 },
    fields('total rows unread'),
    { total: 0, rows: [], unread: 2 },
  ],
  [
    'the same in an envelope',
    ['empties'],
    '/getNotes',
    { ...done, data: { total: 0, rows: [] } },
    envelope(page(ofGuest)),
    done,
  ],
  [
    'ids and sums of lists',
    ['texts', 'rowIds', 'cents'],
    '/getNotes',
    { rows: [{ id: '7', price: 200 }] },
    'anything',
    { rows: [{ id: 7, price: '200.00' }] },
  ],
  [
    'the same in the record',
    ['texts', 'rowIds', 'cents'],
    '/getNote',
    { id: 7, price: 200 },
    'anything',
    { id: '7', price: '200' },
  ],
  [
    'a refusal that can be looked up',
    ['traces'],
    '/x',
    { code: 500, message: 'no' },
    'value',
    { code: 500, message: 'no', timestamp: expect.any(Number), traceId: expect.any(String) },
  ],
  ['none by its code', ['codes', 'empties'], '/getNotes', { ...done, data: [] }, envelope('value'), none],
  [
    'the same of a list by days',
    ['codes', 'empties'],
    '/getNotes',
    { ...done, data: {} },
    envelope('anything'),
    none,
  ],
  ['a change is done', ['codes'], '/saveNote', done, envelope('value'), done],
  ['parameters are there', ['codes'], '/getSystemParam', done, envelope('value'), done],
  ['what lies beside them may not be', ['codes'], '/parameter/getCostItem', done, envelope('value'), none],
  ['a number that is none', ['codes'], '/getOrderingCountByApplyId', 0, 'value', none],
  [
    'what is done is praised',
    ['praise'],
    '/refundHotel',
    done,
    'anything',
    { ...done, data: { message: '成功' } },
  ],
  [
    'what is refused, not by its code',
    ['praise'],
    '/refundHotel',
    { ...none, code: 500 },
    'anything',
    { ...none, code: 0 },
  ],
  ['what has been heard needs no word', ['curt'], '/createApplyNew', done, 'anything', undefined],
  ['a bare answer in an envelope', ['envelopes'], '/x', 1, perhapsEnvelope('value'), { ...done, data: 1 }],
  ['nothing in an envelope', ['envelopes'], '/x', undefined, perhapsEnvelope('value'), done],
  ['the reverse', ['envelopes'], '/x', { ...done, data: [1] }, perhapsEnvelope(envelope('value')), [1]],
  [
    'a refusal without an envelope',
    ['envelopes'],
    '/x',
    { code: 500, message: 'no' },
    perhapsEnvelope(ofGuest),
    { code: 500, message: 'no' },
  ],
])('another platform: %s', (_, forms, path, given, shape, otherwise) => {
  const wanted = new Set(forms)
  // Compared without a way through JSON, so that "curt" can expect undefined. No list is turned
  // here, as turnLists isn't called.
  expect(wordingOf(wanted, path).answer(shaped(given, shape, wanted))).toEqual(otherwise)
})
