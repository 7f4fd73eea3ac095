/*
 * Lets people confirm or dispute consumed orders, either singly or by whole application. Both ways
 * write the same fields on the orders through say and then call settleDuty, so an answer given one
 * way shows up in the other. A trip's state isn't stored but derived from its orders. Each update
 * makes all its checks before the first change, so a refusal leaves everything as it was.
 */
import { asksAs, envelope, needs, page, refused, type Area, type Member } from '../area.ts'
import { amountOf, isOver, mayPush, spentFor } from '../rules/pushes.ts'
import { consumed, consumedKinds, stateOf, unconfirmed } from '../rules/consumed-orders.ts'
import { isUnfinished } from '../rules/unfinished.ts'
import { checkSelf } from '../server/rights.ts'
import * as shapes from '../shapes/costs.ts'
import { applicationsOf, type Application } from '../state/applications.ts'
import { stamp } from '../state/clock.ts'
import { dutiesOf } from '../state/duties.ts'
import type { Order } from '../state/orders.ts'

/**
 * Missing names count as empty text, and an empty word matches every order, so a search without
 * text filters nothing.
 */
const holds = (order: Order, word: string): boolean =>
  [order.passengerName, order.dCityName, order.aCityName].some((text) => String(text ?? '').includes(word))

const listed = asksAs('userId', ['cid', 'pageNum', 'pageSize', 'comfirmStatus'], (query, member) => {
  const { typeId = '', startDate = '', endDate = '', inputSearchStr = '' } = query as Record<string, string>
  // Empty filters let everything pass. Both date bounds include their day and apply to the start
  // of the order, compared as text.
  const rows = consumed(member).filter(
    (order) =>
      stateOf(order) === Number(query.comfirmStatus) &&
      (typeId === '' || order.typeId === Number(typeId)) &&
      (!startDate || order.startDate.slice(0, 10) >= startDate) &&
      (!endDate || order.startDate.slice(0, 10) <= endDate) &&
      holds(order, inputSearchStr),
  )
  // This list counts pages from 1, so page 1 is handed on as 0. The list of trips passes its
  // pageNum unchanged.
  return page(rows, { ...query, pageNum: Number(query.pageNum) - 1 })
})

interface Sent {
  userId: string | number
  /**
   * Order ids when single orders are confirmed, application ids when whole trips are.
   */
  idList: (string | number)[]
  comfirmStatus: string | number
  suggest: string
}

/** Whoever has said something of all of them is free to travel again. */
function settleDuty(member: Member): void {
  // Must run after say, since unconfirmed looks at the new states. The splice changes the shared
  // list in place, and the test for at >= 0 matters because splice(-1, 1) would remove the last
  // person instead.
  const { ordersToConfirm } = dutiesOf(member.platform)
  const at = ordersToConfirm.indexOf(member.user.userId)
  if (at >= 0 && !unconfirmed(member).length) ordersToConfirm.splice(at, 1)
}

function say(orders: Order[], { comfirmStatus, suggest }: Sent): void {
  for (const order of orders)
    Object.assign(order, { comfirmStatus: Number(comfirmStatus), comfirmReason: suggest })
}

const said = needs(shapes.saidOfOrders, (sent: Sent, member: Member) => {
  checkSelf(member, sent.userId)
  const ids = sent.idList.map(String)
  const orders = consumed(member).filter(({ id }) => ids.includes(id))
  // An id that isn't among the member's consumed orders refuses the whole request. So does a
  // repeated one: ['7', '7'] finds one order for two ids.
  if (orders.length !== ids.length) return refused('订单不可确认')
  // Only confirmed orders are closed; a disputed one, in state 2, can be answered again.
  if (orders.some((order) => stateOf(order) === 1)) return refused('订单已确认，请刷新后重试')
  if (Number(sent.comfirmStatus) === 2 && !sent.suggest) return refused('请输入异议')
  say(orders, sent)
  settleDuty(member)
  return envelope(null, 200, '操作成功')
})

// ---- whole trips ----

const ordersOf = ({ platform }: Member, application: Application): Order[] =>
  spentFor(platform, application, consumedKinds)
/**
 * Orders in states 1, 1 give 1; 1, 2 give 2; 1, 0 give 0. An empty list would count as confirmed,
 * but trips leaves out applications without orders.
 */
const stateOfTrip = (orders: Order[]): number =>
  orders.every((order) => stateOf(order) === 1) ? 1 : orders.some((order) => stateOf(order) === 2) ? 2 : 0

const trips = (member: Member) =>
  applicationsOf(member.platform).flatMap((application) => {
    const { cid } = application
    // Only finished trips of the current company that this member may push are offered, and
    // saidOfTrips picks from the same list, so nothing else can be confirmed by id.
    if (cid !== member.company.cid || !isOver(application) || !mayPush(application, member.user.userId))
      return []
    const orders = ordersOf(member, application)
    return orders.length ? { application, orders } : []
  })

const listedTrips = asksAs('userId', ['cid', 'pageNum', 'pageSize', 'comfirmStatus'], (query, member) =>
  page(
    trips(member)
      .filter(({ orders }) => stateOfTrip(orders) === Number(query.comfirmStatus))
      .map(({ application, orders }) => ({
        ...application,
        orderCreateList: orders.map((order) => ({
          ...order,
          startCity: order.dCityName,
          endCity: order.aCityName,
          totalAmount: amountOf(order),
        })),
      })),
    query,
  ),
)

const saidOfTrips = needs(shapes.saidOfOrders, (sent: Sent, member: Member) => {
  checkSelf(member, sent.userId)
  const ids = sent.idList.map(String)
  const chosen = trips(member).filter(({ application }) => ids.includes(application.id))
  if (chosen.length !== ids.length) return refused('申请单不可确认')
  if (chosen.some(({ orders }) => stateOfTrip(orders) === 1)) return refused('申请单已确认，请刷新后重试')
  // Checked for whole trips only: one unfinished order holds back every chosen application.
  if (chosen.some(({ orders }) => orders.some(isUnfinished)))
    return refused('存在未完结的订单，请核实后再操作')
  for (const { application, orders } of chosen) {
    say(orders, sent)
    // A dispute is written on the orders alone; the application itself is marked and dated only on
    // confirmation.
    if (Number(sent.comfirmStatus) === 1) Object.assign(application, { isConfirmed: 1, confirmDate: stamp() })
  }
  settleDuty(member)
  return envelope(null, 200, '操作成功')
})

/** After a trip its orders are looked through: singly, or all of an application together. */
export const orderConfirmations: Area = {
  members: {
    '/travel/orderCreate/getConfirmOrderList': listed,
    '/travel/orderCreate/updateOrderConfirm': said,
    '/travel/orderCreate/getOrderConfrimPelList': listedTrips,
    '/travel/orderCreate/orderConfirmPel': saidOfTrips,
  },
}
