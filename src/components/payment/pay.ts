import { sysConfigTravel } from '@env/index'
import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import { paymentRuntime } from '@/platform/device'
import { whilePaying } from './paid-here'

/** Only the maker's private build pays under an account of its own. */
const ownAccount = () =>
  sysConfigTravel.paysUnderOwnAccount && sysConfigTravel.appType?.toLowerCase() === 'private'
    ? { appId: import.meta.env.VITE_WECHAT_APP_ID ?? '' }
    : {}

/**
 * Hands an order to the payment app. That app's word isn't the last one: the platform may learn of a payment later, and
 * one that broke off may have gone through, so whoever calls this reads the order afterwards.
 */
export async function pay(orderId: Id): Promise<'paid' | 'failed' | 'unavailable'> {
  const runtime = paymentRuntime()
  if (!runtime) return 'unavailable'
  const provider = 'wxpay'
  const info: unknown = await write.appPay({ outTradeNo: orderId, payWay: provider, ...ownAccount() })
  const orderInfo = typeof info === 'string' ? info : JSON.stringify(info)
  return whilePaying([orderId], () =>
    runtime.pay({ provider, orderInfo }).then(
      () => 'paid',
      () => 'failed',
    ),
  )
}
