import httpService from '@/api'
import type { TravelApply } from '@/api/records/application'
import type { BillCostCenter } from '@/api/records/flight-booking'
import type { DepositQuery } from '@/api/records/budget'
import { codeIs } from '@/api/result'
import type { Step } from '@/components/form/checks'
import { getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'
import { isEmpty, looseEqual } from '@/utils/commonUtil'
import { admitDates, applyStronlyRelateJudge } from '@/utils/gates/booking-dates'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { asText, isTrue, readSettings, type Setting } from '@/utils/settings'

/** What every order must pass, whatever is booked. Each says why it stops; amounts and cost centres are arguments. */
type Verdict = Awaited<ReturnType<Step<never>>>

/** An order passes many of them: a single lost answer must not send the person back to the first. */
const ask = <T>(question: () => Promise<T>): Promise<T> => withLoading(retryOnce(question), getLan('loading'))
const tip = textsOf('flight_order.tipsMessage')

/** The kind's own parameters: how strictly, and how many days before and after the application's. */
export type DateParameters = Record<'relation' | 'before' | 'after', string>

export async function staysWithinDates(
  { startDate, endDate }: Pick<TravelApply, 'startDate' | 'endDate'>,
  dates: string[],
  names: DateParameters,
): Promise<Verdict> {
  if (isEmpty(startDate)) return undefined
  const text = (name: string): Setting<string> => [name, asText]
  const { isBound, relation, before, after } = await ask(() =>
    readSettings({
      isBound: ['APPLY_STRONGLY_RELATE', isTrue],
      relation: text(names.relation),
      before: text(names.before),
      after: text(names.after),
    }),
  )
  if (!isBound) return undefined
  const verdict = applyStronlyRelateJudge(relation, true, before, after, startDate!, endDate!, dates)
  return (await admitDates(verdict, true)) || 'told'
}

/** Whether what the company has paid in advance is enough. */
export async function isCoveredByDeposit(query: Omit<DepositQuery, 'cid'>): Promise<Verdict> {
  const { loginOrgId: cid } = loginContext()
  const { data } = await ask(() => httpService.getBalanceForPay({ cid, ...query }))
  if (isEmpty(data?.code) || codeIs(data, 200)) return undefined
  return { text: (codeIs(data, 100) && data?.message) || getLan('insufficientDepositAmount') }
}

const budgetStatus = { broken: -1, usedUp: 1 }

export async function isCoveredByBudget(
  price: number,
  billCostCenterList: Omit<BillCostCenter, 'userId'>[],
): Promise<Verdict> {
  const { loginOrgId: cid, loginOrgName: cname } = loginContext()
  const query = { cid, cname, billCostCenterList, price }
  const { data } = await ask(() => httpService.getOverBudgetStatusByCostCenterIds(query))
  const code = Number(data?.code)
  const refuse = async (text: string): Promise<'told'> => {
    await modal.showAlert(tip('sumitOrderFalir'), text)
    return 'told'
  }
  if (code === budgetStatus.broken) return refuse(tip('budgetError'))
  if (!(code >= budgetStatus.usedUp)) return undefined
  // Without a department it is no verdict on a budget: the question itself was refused.
  if (!data?.data?.length) return refuse(tip('budgetError'))
  const names = `“${data.data.map(({ name }) => name).join('、')}”`
  if (looseEqual(code, budgetStatus.usedUp)) return refuse(names + tip('budgetNoMore'))
  const { isDismissed } = await modal.showAlert(getLan('tips'), names + tip('budgetNoMoreConfirm'))
  return isDismissed ? 'told' : undefined
}
