import { plainAmount, type Amount } from '@/utils/money'

/** Accounts are compared digit by digit: "￥553.50", also where the hundredths are zero. */
export function toTheHundredth(amount: Amount): string {
  const value = Number(plainAmount(String(amount ?? ''))) || 0
  return `${value < 0 ? '-' : ''}￥${Math.abs(value).toFixed(2)}`
}
