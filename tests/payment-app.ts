import type { Page } from 'playwright-core'
import { onTop } from './steps'

/** A payment app in the mood that a journey has set. It counts what it is asked for. */
export interface Mood {
  payMode?: 'cancelled' | 'broken' | 'late'
  payments?: number
  /** While it holds, the person is still in the payment app. */
  isBusy?: boolean
}
/** For `usePhone`: it runs in the phone. */
export const paymentApp = () => ({
  payment: {
    async pay({ orderInfo }: { orderInfo: string }) {
      const mood = globalThis as Mood
      mood.payments = (mood.payments ?? 0) + 1
      while (mood.isBusy) await new Promise((resolve) => setTimeout(resolve, 50))
      if (mood.payMode === 'cancelled') throw new Error('the person went back')
      if (mood.payMode === 'late') return
      const order = JSON.parse(orderInfo).outTradeNo
      await fetch('/sandbox/paid', { method: 'POST', body: JSON.stringify({ order }) })
      if (mood.payMode === 'broken') throw new Error('no answer')
    },
  },
})

export const setMood = (page: Page, mood: Mood) =>
  page.evaluate((given) => void Object.assign(globalThis, given), mood)
export const payments = (page: Page) => page.evaluate(() => (globalThis as Mood).payments ?? 0)
export const payButton = (page: Page) => onTop(page).getByRole('button', { name: /^确认支付/ })
