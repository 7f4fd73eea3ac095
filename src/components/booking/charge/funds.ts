import httpService from '@/api'
import type { BillCostCenter } from '@/api/records/flight-booking'
import type { DepositQuery } from '@/api/records/budget'
import { codeIs, isBusy } from '@/api/result'
import type { CostShare } from '@/components/cost-center-switch/cost-shares'
import type { Verdict } from '@/components/form/checks'
import { getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'
import { isEmpty, looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { retryWithLoading } from '@/utils/retry-once'

/** Whether the company's money reaches for an order, whatever is booked. */

const tip = textsOf('flight_order.tipsMessage')

/** Of what the company has paid in advance. */
export async function exceedsDeposit(query: Omit<DepositQuery, 'cid'>): Promise<Verdict> {
  const { loginOrgId: cid } = loginContext()
  const { data } = await retryWithLoading(() => httpService.getBalanceForPay({ cid, ...query }))
  if (isEmpty(data?.code) || codeIs(data, 200)) return undefined
  // A busy platform hasn't looked: it says so itself.
  const saysWhy = codeIs(data, 100) || isBusy(data)
  return { text: (saysWhy && data?.message) || getLan('insufficientDepositAmount') }
}

const budgetStatus = { broken: -1, usedUp: 1 }

/**
 * `price` is what all travellers cost together. `ifExceeded`: what becomes of an order where the company lets people
 * exceed a budget. They are told, or can think better of it; for some kinds it is the end all the same.
 */
export async function exceedsBudget(
  price: number,
  costs: readonly Pick<CostShare, 'costCenterId' | 'costCenterName' | 'percentage'>[],
  ifExceeded: 'tell' | 'ask' | 'stop' = 'tell',
): Promise<Verdict> {
  const { loginOrgId: cid, loginOrgName: cname } = loginContext()
  const billCostCenterList = costs.map(({ costCenterId, costCenterName, percentage }): BillCostCenter => ({
    costCenterDxmc: costCenterName,
    costCenterId,
    percentage: String(percentage),
  }))
  const query = { cid, cname, billCostCenterList, price }
  const { data } = await retryWithLoading(() => httpService.getOverBudgetStatusByCostCenterIds(query))
  const code = Number(data?.code)
  const refuse = async (text: string): Promise<'told'> => {
    await modal.showAlert(tip('sumitOrderFalir'), text)
    return 'told'
  }
  if (code === budgetStatus.broken) return refuse(tip('budgetError'))
  if (!(code >= budgetStatus.usedUp)) return undefined
  // Without a department it is no verdict on a budget: the question itself was refused.
  if (!data?.data?.length) return refuse((isBusy(data) && data?.message) || tip('budgetError'))
  const names = `“${data.data.map(({ name }) => name).join('、')}”`
  if (looseEqual(code, budgetStatus.usedUp) || ifExceeded === 'stop')
    return refuse(names + tip('budgetNoMore'))
  const text = names + tip('budgetNoMoreConfirm')
  // By the word that the text names.
  const words = { confirmText: getLan('common.confirm') }
  if (ifExceeded === 'ask')
    return (await modal.showConfirm(getLan('tips'), text, words)).confirm ? undefined : 'told'
  return (await modal.showAlert(getLan('tips'), text, words)).isDismissed ? 'told' : undefined
}
