import httpService from '@/api'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { openThreeApply } from '@/utils/common'
import { modal, withLoading } from '@/utils/ModalsManager'

/** Leads into the reimbursement system, where the person is known already. */
export async function openReimbursement(): Promise<void> {
  // That system knows people by their account.
  const { loginOrgId: cid, userName: userId = '' } = loginContext()
  const { code, data, message } = await withLoading(httpService.getReimburseUrl({ cid, userId }))
  if (codeIs({ code }, 200) && /^https?:\/\//.test(data ?? '')) return openThreeApply(data!, '')
  await modal.showAlert(getLan('tips'), message || getLan('home.getError'))
  return undefined
}
