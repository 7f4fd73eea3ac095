/*
 * Turns a waiting bill, or an order that somebody pays privately, into one line of text. For a
 * bill, a table keyed by bill type says whose name to put in front and which text follows; types
 * outside the table fall back on the title of their application kind. Private orders are told
 * apart by `typeId` instead and take no part in that table.
 */
import type { WaitingBill } from '@/api/records/approval'
import type { PrivateOrder } from '@/api/records/order'
import { codeIs } from '@/api/result'
import { firstGuestOf } from '@/components/order/hotel/stay'
import { format, getLan, type TextKey } from '@/locales'
import { applicationKind, kindOfBill } from '@/utils/application-kinds'
import { applyType, billTypeTravel as type, orderType, orderTypeId } from '@/utils/common'
import { namesOnBill } from '@/utils/flow/waiting-bills'

/** One line for each thing that waits. */

export function lineOfBill(bill: WaitingBill): string {
  const kind = kindOfBill(bill.type)
  // The table goes first, so an entry there overrides the general title of the same type.
  const line = lines[String(bill.type)] ?? (kind && { who: travellers, text: kind.title })
  // A type found in neither place gives an empty line, not an error.
  if (!line) return ''
  const { who, text } = line
  // `text` is a function where the bill type alone doesn't settle the wording. Without names,
  // `who` gives an empty string and the text stands alone.
  return who(bill) + getLan(typeof text === 'function' ? text(bill) : text)
}

interface Line {
  who: (bill: WaitingBill) => string
  text: TextKey | ((bill: WaitingBill) => TextKey)
}

const passenger = ({ passengerName = '' }: WaitingBill): string => passengerName

function travellers(bill: WaitingBill): string {
  const names = namesOnBill(bill)
  const [first = ''] = names
  // Three names give the first and the number 3, as in '李岚等3人'. The number counts everybody, the
  // first included. One name stands alone, and none gives an empty string.
  return names.length > 1 ? first + format(getLan('personFormat'), [names.length]) : first
}

/**
 * Inside here `type` is the bill's own application type and hides the imported bill types, while
 * `applyType` is still the imported table of codes.
 */
const applicationText = ({ applyType: type }: WaitingBill): TextKey => {
  const kind = applicationKind(type)
  return kind.applyType === applyType.business ? 'home.application.apply' : kind.title
}

/**
 * This table is built when the module loads, so the constants it uses, `passenger` and
 * `applicationText`, have to stand above it. `lineOfBill` may stand higher, as it reads the table
 * only when called.
 */
const lines: Record<string, Line> = {
  [type.apply]: { who: travellers, text: applicationText },
  [type.account]: { who: travellers, text: 'home.application.costConfirm' },
  [type.hotel]: { who: firstGuestOf, text: 'todo.hotelOverApproval' },
  [type.flight]: { who: passenger, text: 'todo.flightOverApproval' },
  [type.flightChange]: { who: passenger, text: 'todo.flightChangeOverApproval' },
  [type.train]: {
    who: passenger,
    // One bill type covers both cases, and the order type tells a change from a first booking. The
    // comparison is strict, so the code must match in type as well as in value.
    text: (bill) =>
      bill.orderType === orderType.G ? 'todo.trainChangeOverApproval' : 'todo.trainOverApproval',
  },
  [type.toPrivateFlightRefund]: { who: passenger, text: 'toPrivate.toPrivateFlightRefund' },
  [type.toPrivateFlightChange]: { who: passenger, text: 'toPrivate.toPrivateFlightChange' },
  [type.toPrivateTrainRefund]: { who: passenger, text: 'toPrivate.toPrivateTrainRefund' },
  [type.toPrivateTrainChange]: { who: passenger, text: 'toPrivate.toPrivateTrainChange' },
  // Here the guests stand in the field of the passengers.
  [type.toPrivateHotelRefund]: {
    // `firstGuestOf` reads JSON from `orderData`, so the text of the other field is passed under
    // that name.
    who: ({ passengerName }) => firstGuestOf({ orderData: passengerName }),
    text: 'toPrivate.toPrivateHotelRefund',
  },
  [type.registerApprove]: {
    who: ({ userRegisters }) => userRegisters?.userName ?? '',
    text: 'todo.registerApproveText',
  },
  [type.recuperateOrderRefundApprove]: { who: passenger, text: 'todo.recuperateOrderRefundApprove' },
}

const { flight, train, hotel, recuperation, account, useCar } = orderTypeId

export function lineOfPrivateOrder(order: PrivateOrder): string {
  const { typeId, dCityName = '', aCityName = '', hotelName = '' } = order
  // The empty defaults keep the word 'undefined' out of the line; without either city only the
  // hyphen is left.
  const way = `${dCityName}-${aCityName}`
  if (codeIs(typeId, flight)) return way + getLan('orderTypeName.flight')
  if (codeIs(typeId, train)) return way + getLan('orderTypeName.train')
  if (codeIs(typeId, hotel, recuperation)) return hotelName + getLan('fourModules.hotel')
  if (codeIs(typeId, account)) return getLan('orderTypeName.account')
  // Unlike a bill, an order of an unknown kind still gets a line, with a text that says so.
  return getLan(codeIs(typeId, useCar) ? 'orderTypeName.useCar' : 'orderTypeName.unknown')
}
