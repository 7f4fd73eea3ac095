import type { Id } from '@/api/records/common'
import type { Action } from '@/components/form/action'
import { getLan, type TextKey } from '@/locales'
import { now } from '@/platform/clock'
import type { orderType } from '@/utils/common'
import { isShowOptOrderBtn } from '@/utils/common-buession'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { readDate, readMoment } from '@/utils/date-format'
import { modal, withLoading } from '@/utils/ModalsManager'
import type { ConsumedOrder } from './consumption'
import { consumptionActions } from './confirm-consumption'
import { isPrivate } from './paid-by'
import type { OrderViewer } from './viewer'

/** What can be done with an order of whatever kind: the same on its card, on its page and on the card of the trip. */

export interface OrderRule<Order, Viewer = OrderViewer> {
  text: TextKey
  /** Among the trips, where orders of all kinds stand side by side. */
  tripText?: TextKey
  /** Changes nothing: offered to everybody who sees the order, and of an archive. */
  isReading?: boolean
  isStrong?: boolean
  isOffered(order: Order, viewer: Viewer): boolean
  run(order: Order, viewer: Viewer): Promise<unknown>
}

interface OrderKind<Order, Viewer> {
  /** In the order in which they stand. */
  rules: readonly OrderRule<Order, Viewer>[]
  /** Whether its traveller can say by now what was consumed. */
  isToConfirm(order: Order, viewer: Viewer): boolean
  /** Lists and trips tell less of an order than its actions go by. */
  find?(id: Id, archiveYear?: Id): Promise<Order | null | undefined>
}

interface Booked extends ConsumedOrder {
  id: Id
  orderNum?: string
  orderType?: string
  typeId?: Id
  userId?: Id
  replaceUserId?: Id
}

/** Who neither travels nor has booked it changes nothing. */
export function actionsOf<Order extends Booked, Viewer extends OrderViewer>(
  order: Order,
  viewer: Viewer,
  { rules, isToConfirm, find }: OrderKind<Order, Viewer>,
): Action[] {
  const isWhole = !find || !!viewer.from?.endsWith('Detail')
  const whole = async () =>
    isWhole ? order : ((await withLoading(find(order.id, viewer.archiveYear))) ?? order)
  const isTheirs = isShowOptOrderBtn(viewer, order.replaceUserId, order.userId)
  const mayChange = isTheirs && !viewer.isReader && !viewer.archiveYear
  const actions = rules
    .filter(({ isReading, isOffered }) => (mayChange || isReading) && isOffered(order, viewer))
    .map(({ text, tripText, isStrong, run }) => ({
      text: getLan((viewer.from === 'schedule' && tripText) || text),
      isStrong,
      run: async () => run(await whole(), viewer),
    }))
  const { askWhy } = viewer
  return askWhy && mayChange && isToConfirm(order, viewer)
    ? [...actions, ...consumptionActions(order, askWhy)]
    : actions
}

interface Ridden {
  replaceUserId?: Id
  startDate?: string
  takeoffTime?: string
  corpPayType?: Id
  corpPersonType?: Id
}

/**
 * Only whoever sat in it knows, and only once it has left. The company's accounts know no private journeys. From abroad it
 * leaves by the clocks there, which are those of its traveller's phone.
 */
export const hasRidden = (
  order: Ridden,
  { userId }: Pick<OrderViewer, 'userId'>,
  isAbroad = false,
): boolean =>
  looseEqual(order.replaceUserId, userId) &&
  !isPrivate(order) &&
  (isAbroad ? readDate : readMoment)(`${order.startDate?.slice(0, 10)} ${order.takeoffTime}`) < now()

type Related = { id: Id; orderType: keyof typeof orderType; toPrivateBillType?: Id }

/** The way to the order that changed a ticket, gave it back or was there before. An archive doesn't always know it. */
export const openRelatedBy =
  (open: (related: Related, archiveYear?: Id) => Promise<unknown>) =>
  async (
    kind: keyof typeof orderType,
    id: Id | undefined,
    { toPrivateBillType }: Pick<Related, 'toPrivateBillType'>,
    { archiveYear }: OrderViewer,
  ): Promise<unknown> => {
    if (!isNullOrUndefined(id)) return open({ id: id!, orderType: kind, toPrivateBillType }, archiveYear)
    const missing = kind === 'T' ? 'unableToViewRefund' : 'unableToViewChange'
    return modal.showAlert(getLan('tips'), getLan(`flight_order_list.${missing}`))
  }
