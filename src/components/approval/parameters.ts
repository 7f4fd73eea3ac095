import { shallowRef, type ShallowRef } from 'vue'
import { onLoad } from '@/platform/navigation'
import { getLoginContextSync } from '@/session'
import { asText, readSettings } from '@/utils/settings'
import { approvalParameters, type ApprovalParameters } from './card'

/**
 * What a list of bills wants to know of the company, from the page's opening on. It can do without: a lost answer leaves
 * the usual titles and pages.
 */
export function useApprovalParameters(): ShallowRef<ApprovalParameters> {
  const parameters = shallowRef<ApprovalParameters>({})
  onLoad(() => {
    const cid = getLoginContextSync()?.LoginContext.loginOrgId
    if (cid) void read(cid).then((found) => (parameters.value = found))
  })
  return parameters
}

async function read(cid: string): Promise<ApprovalParameters> {
  const table = Object.fromEntries(approvalParameters.map((name) => [name, [name, asText] as const]))
  return readSettings(table, { cid }).catch(() => ({}))
}
