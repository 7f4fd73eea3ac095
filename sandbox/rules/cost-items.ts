/*
 * Checks costs that people enter by hand for a trip and stores them as orders of the subsidy kind.
 * The rules stand in objectionTo; verdictOn applies them beforehand and adds questions of its own.
 * Nothing is checked again in saveCost, which takes for granted that the application is visible
 * and that its travellers include each member, so objectionTo has to come first.
 */
import type { Member } from '../area.ts'
import { applicationState, travelsOn, type Application } from '../state/applications.ts'
import { replaceAttachments } from '../state/attachments.ts'
import { dayAfter, stamp } from '../state/clock.ts'
import { costTypes, standardsOf } from '../state/cost-types.ts'
import { isTheirs, orderKind, ordersOf, type Order } from '../state/orders.ts'
import { newId } from '../state/platform.ts'
import { findVisibleApplication } from './approval.ts'
import { findVisibleOrder } from './orders.ts'

/** What a client sends of a cost. Members are joined by commas. */
export interface SentCost extends Record<string, unknown> {
  /**
   * Empty for a new cost, otherwise that of the record to change.
   */
  id: string
  applyId: string
  costTypeId: string
  totalAmount: string
  replaceUserId: string
  startDate: string
  endDate?: string
  pictureData?: string[]
}

export const isCostItem = ({ typeId }: Order): boolean => typeId === orderKind.subsidy
/** It has been handed over, or its trip's costs are confirmed. */
export const isSettled = ({ push, expenseConfirmed }: Order): boolean => !!push || !!expenseConfirmed

/**
 * The applicant, whoever is named in appointManId, and the travellers. A missing appointManId
 * becomes empty text, so it matches no real user.
 */
const mayEnter = ({ user }: Member, application: Application): boolean =>
  application.userId === user.userId ||
  String(application.appointManId ?? '') === user.userId ||
  travelsOn(application, user.userId)

/** Whoever may enter costs of a trip mends those of colleagues, too. */
export function findCostItem(member: Member, id: unknown): Order | undefined {
  // Their own record is found even when its application isn't visible to them; a colleague's needs
  // that application and the right to enter costs for it.
  const order = findVisibleOrder(member, id)
  if (!order || !isCostItem(order)) return undefined
  const application = findVisibleApplication(member, order.applyId)
  return isTheirs(order, member.user.userId) || (application && mayEnter(member, application))
    ? order
    : undefined
}

/**
 * Amounts are compared as whole numbers, because 19.99 * 100 gives 1998.9999999999998 and only
 * rounding makes it 1999.
 */
const inHundredths = (amount: unknown): number => Math.round(Number(amount) * 100)

const MOST_BYTES = 4 * 1024 * 1024
/**
 * Pictures come as data URLs in base64, where four characters after the comma hold three bytes:
 * 400 characters count as 300 bytes. Padding is counted as well, so the result may be a byte or
 * two too high.
 */
const sizeOf = (url: string): number => Math.floor((url.length - url.indexOf(',') - 1) * 0.75)

/** Why a cost can't be taken; '' when it can. */
export function objectionTo(member: Member, sent: SentCost): string {
  const { company } = member
  const application = findVisibleApplication(member, String(sent.applyId))
  if (!application || !mayEnter(member, application)) return '申请单不存在'
  const { inEffect, closed } = applicationState
  if (application.state !== inEffect && application.state !== closed) return '申请单未生效，不可补录费用'
  if (!costTypes.some(({ id }) => id === sent.costTypeId)) return '费用类型不存在'
  // The pattern shuts out signs, exponents and a third decimal, but lets 0.00 through; the second
  // test refuses that.
  if (!/^\d+(\.\d{1,2})?$/.test(String(sent.totalAmount)) || !inHundredths(sent.totalAmount))
    return '金额有误'
  if (!/^\d{4}-\d{2}-\d{2}$/.test(sent.startDate) || (sent.endDate && sent.endDate < sent.startDate))
    return '日期有误'
  const members = sent.replaceUserId.split(',')
  if (!members.every((userId) => travelsOn(application, userId))) return '补录人员不在申请单出行人中'
  const { standards, isTyped } = standardsOf(company.cid, sent.costTypeId, application)
  const standard = standards.find(({ id }) => id === String(sent.objTypeId))
  if (standards.length && !standard) return '补助类型不存在'
  // At a price of 80, a liveCount of 5 and a discarCount of 1 leave 4 days, so just 320.00 is
  // accepted. Without a liveCount this is NaN, which equals no amount, and the cost is refused.
  const days = Number(sent.liveCount) - Number(sent.discarCount ?? 0)
  if (standard && !isTyped && inHundredths(sent.totalAmount) !== Math.round(standard.price * days * 100))
    return '金额与补助标准不符'
  if ((sent.pictureData ?? []).reduce((sum, url) => sum + sizeOf(url), 0) > MOST_BYTES)
    return '附件总量大小不能超出4M'
  if (!sent.id) return ''
  const stored = findCostItem(member, sent.id)
  if (!stored) return '记录不存在'
  return isSettled(stored) ? '当前申请单已推单报销，不允许修改记录' : ''
}

/** Each member has a record of the whole amount. */
export function saveCost(member: Member, sent: SentCost): void {
  const { platform, company, user } = member
  // Pictures are stored apart from the order, and names are taken from the application instead of
  // the client.
  const { pictureData = [], userCnName: _names, ...content } = sent
  const application = findVisibleApplication(member, String(sent.applyId))!
  const standard = standardsOf(company.cid, sent.costTypeId, application).standards.find(
    ({ id }) => id === String(sent.objTypeId),
  )
  for (const replaceUserId of sent.replaceUserId.split(',')) {
    const id = sent.id || newId(platform)
    const { userCnName } = application.travelApplyUsers.find((one) => String(one.userId) === replaceUserId)!
    // What was sent is spread first, so that the fields below win over anything a client sends
    // under the same names, such as cid, userId or push.
    const order = {
      ...content,
      id,
      orderNum: `BL${id}`,
      cid: company.cid,
      typeId: orderKind.subsidy,
      orderType: 'O',
      orderStatus: '1',
      aprvStatus: 1,
      userId: user.userId,
      replaceUserId,
      passengerName: userCnName,
      applyId: application.id,
      travelTypeId: String(application.travelTypeId ?? ''),
      travelType: String(application.travelType ?? ''),
      corpPayType: 0,
      reimburseStatus: 0,
      endDate: sent.endDate ?? '',
      totalAmount: inHundredths(sent.totalAmount) / 100,
      objTypeName: standard?.categoryname ?? standard?.typeName ?? '',
      servicesFee: standard?.price ?? 0,
      dayRuleType: standard?.dayRuleType ?? '',
      push: 0,
      createDate: stamp(),
    } as Order
    const stored = sent.id && findCostItem(member, sent.id)
    // Whoever mends a record doesn't become its owner: the userId of the one who entered it is put
    // back.
    if (stored) Object.assign(stored, order, { userId: stored.userId })
    else ordersOf(platform).unshift(order)
    replaceAttachments(platform, id, pictureData)
  }
}

/** What the accounts say beforehand: 1 no, 2 if the person insists, 3 only with a file. */
export function verdictOn(member: Member, sent: SentCost): { messageType: number; msg: string } {
  // Pictures are left out, so their size isn't judged yet.
  const objection = objectionTo(member, { ...sent, pictureData: [] })
  if (objection) return { messageType: 1, msg: objection }
  // A record being changed mustn't count as its own duplicate, hence the comparison of ids.
  const isAlike = (order: Order) =>
    isCostItem(order) &&
    order.id !== sent.id &&
    order.applyId === String(sent.applyId) &&
    order.costTypeId === sent.costTypeId &&
    order.startDate === sent.startDate &&
    sent.replaceUserId.split(',').includes(order.replaceUserId)
  // This comes before the question of a receipt: a cost of 600 that also looks like a duplicate
  // gets 2, not 3.
  if (ordersOf(member.platform).some(isAlike))
    return { messageType: 2, msg: '当天已补录过同类费用，是否继续？' }
  const NEEDS_RECEIPT = 500
  return Number(sent.totalAmount) > NEEDS_RECEIPT
    ? { messageType: 3, msg: '单笔超过500元的费用需上传凭证' }
    : { messageType: 0, msg: '' }
}

/** The days on which nobody works, a year back and half a year ahead. */
export function holidays(): { day: string }[] {
  // The 550 days start 365 days ago, so the last one is 549 - 365 = 184 days ahead. Saturdays and
  // Sundays are picked by their UTC weekday, since text that is only a date is read as midnight
  // UTC; the local weekday could be off by one.
  const first = dayAfter(stamp(), -365)
  return Array.from({ length: 550 }, (_, days) => dayAfter(first, days)).flatMap((day) =>
    [0, 6].includes(new Date(day).getUTCDay()) ? { day } : [],
  )
}
