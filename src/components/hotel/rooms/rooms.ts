import { sysConfigTravel } from '@env/index'
import type { HotelProduct, HotelRoom } from '@/api/records/hotel'
import type { RebookedStay } from '@/api/records/hotel-booking'
import { codeIs } from '@/api/result'
import { getLan, type TextKey } from '@/locales'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { accDiv } from '@/utils/money'

/** A hotel's rooms as its page lists them: which are wanted, in which order, and what of their rates shows at once. */

export interface Label {
  text: string
  className: string
}

export interface Rate {
  product: HotelProduct
  label?: Label
  /** Costs as much as the one before: it waits behind a tap. */
  isFolded: boolean
}

export interface RoomRow {
  room: HotelRoom
  rates: Rate[]
  label?: Label
  isFull: boolean
  /** It was booked the last time. */
  isLast: boolean
  /** Of several rates, these show without a tap. */
  isOpen: boolean
}

// ---- what is wanted ----

/** Rates and beds are told by the platform in these words, whatever the language of the app. */
const hasBed =
  (kind: string) =>
  ({ bedType = '' }: HotelRoom) =>
    bedType.includes(kind) || bedType.includes('大/双床')
const offers =
  (field: 'cancelType' | 'windowType' | 'breakfastDesc', ...words: string[]) =>
  (product: HotelProduct) =>
    words.includes(product[field] ?? '')

const isAgreed = ({ vipHotel }: HotelProduct): boolean =>
  codeIs(vipHotel, ...(sysConfigTravel.hasGroupAgreements ? [1, 2] : [1]))

interface Wish {
  text: TextKey
  room?: (room: HotelRoom) => boolean
  rate?: (product: HotelProduct, standard: number) => boolean
}

const list = 'hotel_room_detail.room_list'
export const wishes = {
  withinStandard: {
    text: `${list}.suitStandard`,
    rate: ({ avgPrice }, standard) => Number(avgPrice) <= standard,
  },
  agreed: { text: `${list}.vipHotelText`, rate: isAgreed },
  bigBed: { text: `${list}.bigBed`, room: hasBed('大床') },
  refundable: { text: `${list}.timeLimitRefund`, rate: offers('cancelType', '限时退订', '限时取消') },
  twoBeds: { text: `${list}.doubleBed`, room: hasBed('双床') },
  window: { text: `${list}.hasWindow`, rate: offers('windowType', '有窗') },
  breakfast: {
    text: `${list}.containBreakfast`,
    rate: offers('breakfastDesc', '床位早', '双早', '含早', '单早'),
  },
} as const satisfies Record<string, Wish>
export type WishName = keyof typeof wishes

// ---- by whose agreement ----

function labelOf(vipHotel: HotelProduct['vipHotel']): Label | undefined {
  if (sysConfigTravel.hasGroupAgreements) {
    if (codeIs(vipHotel, 1))
      return { text: getLan('hotel_sellChannel.singleAgreementHotel'), className: 'badge-c2' }
    if (codeIs(vipHotel, 2))
      return { text: getLan('hotel_sellChannel.groupAgreementHotel'), className: 'badge-c5' }
    return { text: getLan('hotel_sellChannel.fuZhuSource'), className: 'badge-c4' }
  }
  if (codeIs(vipHotel, 1))
    return { text: getLan('hotel_room_detail.room_list.vipHotelText'), className: 'badge-c2' }
  return codeIs(vipHotel, 2)
    ? { text: getLan('hotel_sellChannel.preferredPrice'), className: 'badge-c5' }
    : undefined
}

/** A room with several rates is labelled only where one of them is the company's own. */
function labelOfRoom(products: HotelProduct[]): Label | undefined {
  if (products.length === 1) return labelOf(products[0]!.vipHotel)
  const own = !sysConfigTravel.hasGroupAgreements && products.some(({ vipHotel }) => codeIs(vipHotel, 1))
  return own && labelOf(products[0]!.vipHotel) ? labelOf(1) : undefined
}

// ---- in which order ----

const breakfastRank = ({ breakfastDesc = '' }: HotelProduct): number =>
  [['双早', '含早'], ['单早'], ['无早', '不含早']].findIndex((words) => words.includes(breakfastDesc))
const cancelRank = ({ cancelType = '' }: HotelProduct): number =>
  ['免费退订', '限时退订', '不可退订'].indexOf(cancelType)

function byPrice(a: HotelProduct, b: HotelProduct): number {
  const place = (rank: number) => (rank < 0 ? Infinity : rank)
  const difference = Number(a.avgPrice) - Number(b.avgPrice)
  if (difference) return difference
  for (const rankOf of [breakfastRank, cancelRank]) {
    const [one, other] = [place(rankOf(a)), place(rankOf(b))] as const
    if (one !== other) return one - other
    if (one === Infinity) return 0
  }
  return 0
}

const toRate = (product: HotelProduct, isFolded = false): Rate => ({
  product,
  label: labelOf(product.vipHotel),
  isFolded,
})

/** The company's own rates come first, and all of them show; of the others, the best of each price does. */
function toRates(products: HotelProduct[]): Rate[] {
  if (products.length < 2) return products.map((product) => toRate(product))
  const isOwn = ({ vipHotel }: HotelProduct) => codeIs(vipHotel, 1)
  const others = products.filter((product) => !isOwn(product)).toSorted(byPrice)
  return [
    ...products
      .filter(isOwn)
      .toSorted(byPrice)
      .map((product) => toRate(product)),
    ...others.map((product, at) =>
      toRate(product, Number(others[at - 1]?.avgPrice) === Number(product.avgPrice)),
    ),
  ]
}

// ---- the room of an earlier stay ----

type Known = HotelRoom & { isLast?: boolean; isGone?: boolean }

const bedOf = ({ bedType, roomName }: { bedType?: string; roomName?: string }) =>
  isNullOrUndefined(bedType) ? roomName : bedType

/** Not every order tells its bed and breakfast. */
const isSameRoom = (last: RebookedStay) => (room: HotelRoom) =>
  !isNullOrUndefined(room.roomName) &&
  room.roomName === last.roomName &&
  (isNullOrUndefined(last.bedType) || bedOf(room) === last.bedType) &&
  (isNullOrUndefined(last.breakfastDesc) ||
    !!room.products?.some(({ breakfastDesc }) => breakfastDesc === last.breakfastDesc))

/** It stands first; where it isn't offered any more, the list begins with what it has cost. */
export function lastRoomFirst(rooms: readonly HotelRoom[], last: RebookedStay): Known[] {
  const marked: Known[] = rooms.map((room) => ({ ...room, isLast: isSameRoom(last)(room) }))
  const found = marked.findLast(({ isLast }) => isLast)
  if (found) return [found, ...marked.filter((room) => room !== found)]
  const { roomName, breakfastDesc, productType, cancelRule, totalAmount = 0, rebookLiveCount } = last
  const avgPrice = accDiv(totalAmount, Number(rebookLiveCount) || 1)
  const product = { productId: '', avgPrice, breakfastDesc, productType, cancelRule, dailyPrices: [] }
  const gone: Known = { roomName, bedType: bedOf(last), lowestPrice: avgPrice, products: [product] }
  return [{ ...gone, isLast: true, isGone: true }, ...marked]
}

/** Who stays on wants the same room. The others show only where that is full, or isn't offered any more. */
export function roomsToRenew(rooms: readonly HotelRoom[], last: RebookedStay): Known[] {
  const found = rooms.filter((room) => room.products?.length && !isRoomFull(room)).findLast(isSameRoom(last))
  return found ? [{ ...found, isLast: true }] : [...rooms]
}

// ---- the list ----

interface Question {
  wanted: ReadonlySet<WishName>
  /** What a night may cost; undefined: anything. */
  standard?: number
  /** 2: nothing above it is shown. */
  control?: unknown
  /** Rates stay in the hotel's own order, and none is folded away. */
  isPlain?: boolean
}

const isRoomFull = ({ hadRoom }: HotelRoom): boolean => hadRoom !== undefined && codeIs(hadRoom, 0)

export function toRows(
  rooms: readonly Known[],
  { wanted, standard = Infinity, control, isPlain = false }: Question,
): RoomRow[] {
  const chosen: Wish[] = [...wanted].map((name) => wishes[name])
  const isHidden = ({ avgPrice }: HotelProduct) => codeIs(control, 2) && Number(avgPrice) > standard
  const rows = rooms.flatMap((room): RoomRow[] => {
    const isSuite = !isPlain && sysConfigTravel.hidesSuites && !!room.roomName?.includes('套房')
    if (isSuite || chosen.some((wish) => wish.room?.(room) === false)) return []
    const products = (room.products ?? []).filter(
      (product) => !isHidden(product) && chosen.every((wish) => wish.rate?.(product, standard) !== false),
    )
    const mayBeEmpty = !isPlain && !chosen.length && !codeIs(control, 2) && room.hadRoom !== undefined
    if (!products.length && !mayBeEmpty) return []
    const isFull = isRoomFull(room) || !!room.isGone
    return [
      {
        room,
        rates: isPlain ? products.map((product) => toRate(product)) : toRates(products),
        label: isFull || !products.length ? undefined : labelOfRoom(products),
        isFull,
        isLast: !!room.isLast,
        isOpen: false,
      },
    ]
  })
  // Where every room has to be opened first, the best one is.
  if (rows[0] && rows.every(({ rates }) => rates.length > 1)) rows[0].isOpen = true
  return rows
}

const breakfastKeys = [
  [['无早', '不含早'], 'hotel_room_detail.room_breakfast.noBreakfastText'],
  [['单早'], 'hotel_room_detail.room_breakfast.oneBreakfastText'],
  [['双早', '含早'], 'hotel_room_detail.room_breakfast.twoBreakfastText'],
] as const

export function breakfastText({ breakfastDesc = '' }: HotelProduct): string {
  const key = breakfastKeys.find(([words]) => (words as readonly string[]).includes(breakfastDesc))?.[1]
  return key ? getLan(key) : breakfastDesc
}

/** Which kind of invoice there will be. Some platforms say "no", others nothing. */
export const invoiceKind = ({ supportSpecialInvoice }: Pick<HotelProduct, 'supportSpecialInvoice'>): string =>
  getLan(
    sysConfigTravel.hasSpecialInvoices ||
      !['', 'false', '0'].includes(String(supportSpecialInvoice ?? '').trim())
      ? 'hotel_room_detail.room_confirm.specialInvoice'
      : 'hotel_room_detail.room_confirm.commonInvoice',
  )

/** In a list, where the price matters first. */
export const invoiceText = (product: HotelProduct): string =>
  sysConfigTravel.showsHotelTax ? getLan('hotel_room_detail.room_list.containTax') : invoiceKind(product)
