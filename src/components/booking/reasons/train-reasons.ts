import httpService from '@/api'
import { loginContext } from '@/session'

/** Why trains are changed or given back, as the company wants to know it. */
export const trainReasons =
  (paramName: 'TRAIN_REFUND_REASON' | 'TRAIN_CHANGE_REASON') => async (): Promise<{ name: string }[]> => {
    const answer = await httpService.getTrainReasonList({ cid: loginContext().loginOrgId, paramName })
    if (!Array.isArray(answer.data)) throw answer
    return answer.data.map((reason) => ({ ...reason, name: reason.paramValue }))
  }
