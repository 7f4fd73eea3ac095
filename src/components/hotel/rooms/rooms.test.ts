/*
 * Runs small made-up hotels through the room list and compares what comes out: which rooms and
 * rates stay, in which order, and how they are folded or labelled. `look` hands rooms straight to
 * `toRows`; for an earlier stay `lastRoomFirst` or `roomsToRenew` goes first and leaves marks that
 * `toRows` reads. Labels and invoice kinds also depend on the shared `sysConfigTravel`, which some
 * tests overwrite.
 */
import { afterEach, expect, test } from 'vitest'
import { sysConfigTravel } from '@env/index'
import type { HotelProduct, HotelRoom } from '@/api/records/hotel'
import { invoiceKind, lastRoomFirst, roomsToRenew, toRows, type WishName } from './rooms'

/**
 * Kept from before the tests and put back after each: they write to one shared object, and a flag
 * left behind would change the labels in the next.
 */
const { hasGroupAgreements, hasSpecialInvoices } = sysConfigTravel
afterEach(() => void Object.assign(sysConfigTravel, { hasGroupAgreements, hasSpecialInvoices }))

const rate = (
  avgPrice: number,
  breakfastDesc = '无早',
  cancelType = '不可退订',
  vipHotel = 0,
): HotelProduct => ({
  productId: `${avgPrice}${breakfastDesc}${cancelType}`,
  avgPrice,
  breakfastDesc,
  cancelType,
  vipHotel,
  windowType: '有窗',
  dailyPrices: [],
})
const room = (roomName: string, products: HotelProduct[], more: Partial<HotelRoom> = {}): HotelRoom => ({
  roomName,
  bedType: '大床',
  products,
  ...more,
})
const look = (
  rooms: HotelRoom[],
  wanted: WishName[] = [],
  more: { standard?: number; control?: number } = {},
) => toRows(rooms, { wanted: new Set(wanted), ...more })

// At 300 breakfast decides first (双早 before 单早), then cancellation, and the two behind the best
// are folded. The own rates at 500 share a price too, yet both show.
test('own rates come first; of the others each price shows its best, and the rest waits behind a tap', () => {
  const rates = [
    rate(320, '单早', '免费退订'),
    rate(300, '单早', '不可退订'),
    rate(300, '双早', '不可退订'),
    rate(300, '双早', '免费退订'),
    rate(500, '无早', '不可退订', 1),
    rate(500, '双早', '不可退订', 1),
  ]
  const [row] = look([room('大床房', rates)])
  expect(
    row!.rates.map(({ product, isFolded }) => `${String(product.productId)}${isFolded ? '…' : ''}`),
  ).toEqual([
    '500双早不可退订',
    '500无早不可退订',
    '300双早免费退订',
    '300双早不可退订…',
    '300单早不可退订…',
    '320单早免费退订',
  ])
  expect(row!.isOpen).toBe(true)
  expect(look([room('大床房', rates), room('双床房', [rate(200)])]).some(({ isOpen }) => isOpen)).toBe(false)
})

/**
 * '大/双床' answers to either bed wish. 不明 has neither rates nor `hadRoom`, so it is never listed; 满房
 * tells `hadRoom` and may stand there empty.
 */
const rooms = [
  room('标准', [rate(300, '无早'), rate(420, '双早', '限时取消')]),
  room('家庭', [rate(500, '单早', '免费退订')], { bedType: '大/双床' }),
  room('双床', [rate(350, '不含早')], { bedType: '双床' }),
  // Platforms may leave out what a full room doesn't have.
  { roomName: '满房', hadRoom: 0 },
  room('不明', []),
]
// The digit counts the rates left. A wish drops the full room, even `withinStandard` without a
// standard, which lets each price pass; control 2 drops it too.
test.each<[WishName[], { standard?: number; control?: number }, string]>([
  [[], {}, '标准2 家庭1 双床1 满房0'],
  [['twoBeds'], {}, '家庭1 双床1'],
  [['bigBed', 'breakfast'], {}, '标准1 家庭1'],
  [['refundable'], {}, '标准1'],
  [['withinStandard'], { standard: 350 }, '标准1 双床1'],
  [['withinStandard'], {}, '标准2 家庭1 双床1'],
  // Who may not go above the standard sees nothing above it, or sees it and can't take it.
  [[], { standard: 350, control: 2 }, '标准1 双床1'],
  [[], { standard: 350, control: 1 }, '标准2 家庭1 双床1 满房0'],
])('of the rooms, %j within %j are shown: %s', (wanted, rules, shown) => {
  expect(
    look(rooms, wanted, rules)
      .map((row) => `${row.room.roomName}${row.rates.length}`)
      .join(' '),
  ).toBe(shown)
})

// Among several rates, the room gets a label only if one is the company's own and the first as
// given has a label itself: without group agreements [2, 1] passes and [0, 1] doesn't.
test.each([
  [true, [0], '辅助资源', ''],
  [true, [0, 1], undefined, '单体协议酒店,辅助资源'],
  [false, [2], '优选价', ''],
  [false, [2, 1], '协议价', '协议价,优选价'],
  [false, [0, 1], undefined, '协议价,'],
])(
  'with agreements of the group: %s, rates of the kinds %j are labelled %s',
  (isGroup, kinds, label, ofRates) => {
    sysConfigTravel.hasGroupAgreements = isGroup
    const [row] = look([
      room(
        '标准',
        kinds.map((kind, at) => rate(300 + at, '无早', '', kind)),
      ),
    ])
    expect(row!.label?.text).toBe(label)
    if (ofRates) expect(row!.rates.map((one) => one.label?.text).join()).toBe(ofRates)
  },
)

const last = {
  roomName: '标准',
  bedType: '大床',
  breakfastDesc: '双早',
  totalAmount: 1000,
  rebookLiveCount: 3,
}
// Where nothing matches, a full row is made up from the order: 1000 divided by 3 gives '333.33', a
// text, while offered rates keep their numbers.
test.each([
  [
    'stands first',
    { ...last, roomName: '家庭', breakfastDesc: '单早', bedType: '大/双床' },
    '家庭,标准,双床',
    false,
    500,
  ],
  [
    'is known by its name where the order tells no more',
    { ...last, bedType: undefined, breakfastDesc: '' },
    '标准,家庭,双床',
    false,
    300,
  ],
  [
    'has another breakfast now: it is gone',
    { ...last, breakfastDesc: '单早' },
    '标准,标准,家庭',
    true,
    '333.33',
  ],
])('the room of an earlier stay %s', (_, earlier, order, isFull, price) => {
  const rows = look(lastRoomFirst(rooms, earlier))
  const [first] = rows
  expect(
    rows
      .slice(0, 3)
      .map((row) => row.room.roomName)
      .join(),
  ).toBe(order)
  expect([first!.isLast, first!.isFull, first!.rates[0]!.product.avgPrice]).toEqual([true, isFull, price])
})

const all = ['双床房', '大床房']
const double = { roomName: '大床房', bedType: '大床' }
// The room is picked before prices are judged: under control 2 大床房 still stands alone, then loses
// 500 and 450 to the standard of 400, and 双床房 doesn't come back.
test.each([
  ['shows its room alone', { ...double, breakfastDesc: '双早' }, undefined, ['大床房'], true],
  ['shows every room once its own is gone', { ...double, breakfastDesc: '单早' }, undefined, all, false],
  ['shows every room while its own is full', { roomName: '家庭房' }, undefined, all, false],
  [
    'shows nothing where its room has become too dear',
    { ...double, breakfastDesc: '双早' },
    2,
    [],
    undefined,
  ],
])('a stay that goes on %s', (_, earlier, control, names, isLast) => {
  const offered = [
    room('双床房', [rate(200)]),
    room('大床房', [rate(500, '双早'), rate(450)]),
    { roomName: '家庭房', hadRoom: 0 },
  ]
  const question = { wanted: new Set<WishName>(), standard: 400, control, isPlain: true }
  const rows = toRows(roomsToRenew(offered, earlier), question)
  expect(rows.map((row) => row.room.roomName)).toEqual(names)
  expect(rows[0]?.isLast).toBe(isLast)
  // `isPlain` keeps the hotel's order; sorting would put 450 first.
  if (isLast) expect(rows[0]!.rates.map(({ product }) => product.avgPrice)).toEqual([500, 450])
})

test.each([
  ['1', '专票'],
  [undefined, '普票'],
  ['false', '普票'],
  [0, '普票'],
])('of a special invoice the platform says %j: %s', (supportSpecialInvoice, kind) => {
  // Switched on, this flag gives 专票 whatever the platform says.
  sysConfigTravel.hasSpecialInvoices = false
  expect(invoiceKind({ supportSpecialInvoice })).toBe(kind)
})
