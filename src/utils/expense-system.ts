import { expenseSystem } from '@env/expense-system'
import { getLan } from '@/locales'
import { parseAddress } from '@/platform/device'
import { openThreeApply } from './common'
import { modal } from './ModalsManager'

/** Leads into the firm's expense system: to its first page, or to what `wanted` tells it. */
export async function openExpenseSystem(wanted: Record<string, string> = {}): Promise<void> {
  const address = parseAddress(expenseSystem.page)
  if (!address) {
    await modal.showAlert(getLan('tips'), '贵公司尚未接入报销系统，请联系管理员')
    return
  }
  for (const [name, value] of Object.entries(wanted)) address.searchParams.set(name, value)
  await openThreeApply(address.href, getLan('reimburseTitle'))
}
