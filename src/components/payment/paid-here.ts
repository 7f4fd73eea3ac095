import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { readStorage, writeStorage } from '@/platform/storage'
import { looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'

/**
 * What the payment app has taken money for. The bank may tell the platform minutes later: until then the order still
 * looks unpaid, and nobody should be asked for the money a second time, or give back what is paid. That holds after a new
 * login, too: sessions end while people are in the payment app.
 */
const PAID = 'paidOrders'
/** Taken to a cashier's web page, which doesn't say how it ended. */
const TAKEN_THERE = 'ordersAtCashier'

/** By then the platform knows, or the money never arrived. */
const PATIENCE = 10 * 60_000

const isRecent = (since: number): boolean => timestamp() - since < PATIENCE
const remembered = (key: string) =>
  Object.entries(readStorage<Record<string, number>>(key) ?? {}).filter(([, since]) => isRecent(since))

const remember = (key: string, ids: readonly Id[]): void =>
  writeStorage(key, Object.fromEntries([...remembered(key), ...ids.map((id) => [id, timestamp()])]))

const isRemembered = (key: string, id: Id): boolean =>
  remembered(key).some(([known]) => looseEqual(known, id))

export const rememberPaid = (...ids: Id[]): void => remember(PAID, ids)
export const wasPaidHere = (id: Id): boolean => isRemembered(PAID, id)
export const rememberAtCashier = (...ids: Id[]): void => remember(TAKEN_THERE, ids)

/** For whoever is about to pay these orders, or to change who pays them. */
export async function isMoneyStillDue(...ids: Id[]): Promise<boolean> {
  if (ids.some(wasPaidHere)) {
    await modal.showAlert(getLan('tips'), '您已付款，正在等待支付结果，请稍后再试。')
    return false
  }
  if (!ids.some((id) => isRemembered(TAKEN_THERE, id))) return true
  const question = '您刚才去过收银台，支付结果尚未返回。如已付款，请勿继续。'
  return (await modal.showConfirm(getLan('tips'), question, { confirmText: '未付款，继续' })).confirm
}
