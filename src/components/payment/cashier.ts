import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import { getSystemInfo, isWebAddress, openScheme, requirePlugin } from '@/platform/device'
import { openThreeApply } from '@/utils/common'
import { modal } from '@/utils/ModalsManager'
import { whilePaying, type PaymentEnd } from './paid-here'

/** The partner's cashier, as a phone shell brings it along. */
interface Cashier {
  openCashier(order: { cashierUrl: string }, tell: (end: { code?: Id; message?: string }) => void): void
  setAppSchemeAsyncFunc(appId: string, tell: () => void): void
  setWechatAsyncFunc(app: { appId: string; universalLink: string }, tell: () => void): void
}

const appId: string = import.meta.env.VITE_WECHAT_APP_ID ?? ''
const universalLink: string = import.meta.env.VITE_UNIVERSAL_LINK ?? ''

/** As the payment apps of a phone register them: a platform may lead straight there. */
const paymentApps = /^(weixin|wxp|alipays?):/i

/** Where the platform sends people to pay, or back to afterwards. Anything else would run in the app's own page. */
export async function openCashier(address = ''): Promise<void> {
  if (isWebAddress(address)) return openThreeApply(address, '收银台')
  if (paymentApps.test(address)) openScheme(address)
}

/** There nobody tells how it ended. */
export async function payElsewhere(address?: string): Promise<'elsewhere'> {
  await openCashier(address)
  return 'elsewhere'
}

/** Has several orders paid at once. */
export async function payAtCashier(ids: Id[]): Promise<PaymentEnd> {
  const answer = (await write.appPayDV({ payWay: 'DVPAY', outTradeNoList: ids })) as
    | { message?: string; h5PayUrl?: string }
    | undefined
  const { message, h5PayUrl: cashierUrl } = answer ?? {}
  if (message) modal.showToast(message)
  return cashierUrl ? whilePaying(ids, () => payAt(cashierUrl)) : 'failed'
}

async function payAt(cashierUrl: string): Promise<PaymentEnd> {
  const cashier = requirePlugin<Cashier>('Tosk-Cashier_Plugin')
  if (!cashier) return payElsewhere(cashierUrl)
  if (getSystemInfo().platform !== 'android') {
    cashier.setAppSchemeAsyncFunc(appId, () => {})
    cashier.setWechatAsyncFunc({ appId, universalLink }, () => {})
  }
  const end = await new Promise<{ code?: Id; message?: string }>((resolve) =>
    cashier.openCashier({ cashierUrl }, resolve),
  )
  if (end.message) modal.showToast(end.message)
  return String(end.code) === '0' ? 'paid' : 'failed'
}
