import { shallowRef, type ShallowRef } from 'vue'
import { onLoad } from '@/platform/navigation'
import { getLoginContextSync } from '@/session'
import { readSettings } from '@/utils/settings'
import { approvalParameters, type ApprovalSettings } from './card'

/**
 * What a list of bills wants to know of the company, from the page's opening on. It can do without: a lost answer leaves
 * the usual titles and pages.
 */
export function useApprovalSettings(): ShallowRef<ApprovalSettings> {
  const settings = shallowRef<ApprovalSettings>({})
  onLoad(() => {
    const cid = getLoginContextSync()?.LoginContext.loginOrgId
    if (!cid) return
    readSettings(approvalParameters, { cid }).then(
      (found) => (settings.value = found),
      () => {},
    )
  })
  return settings
}
