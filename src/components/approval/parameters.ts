import httpService from '@/api'
import { loginContext } from '@/session'
import { approvalParameters, type ApprovalParameters } from './card'

/** What the lists of bills can do without: a lost answer leaves them with their usual titles and pages. */
export async function readApprovalParameters(): Promise<ApprovalParameters> {
  const question = { cid: loginContext().loginOrgId, paramNameList: approvalParameters }
  const answer = await httpService.getSystemParameters(question).catch(() => undefined)
  return Object.fromEntries(
    (answer?.data ?? []).map(({ paramName, paramValue }) => [paramName, paramValue ?? '']),
  )
}
