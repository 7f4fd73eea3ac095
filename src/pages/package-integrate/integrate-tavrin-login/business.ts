import httpService from '@/api'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { retryOnce } from '@/utils/retry-once'
import type { HandOver } from '../hand-over'
import type { Arrival } from '../host-login/use-host-login'
import { openHostCode } from './host-code'

/** The client's enterprise app sends a temporary code, for which the platform names the person's company. */
export async function initData({ token }: HandOver): Promise<Arrival | string> {
  if (!token) return getLan('home.tavRinReceivedTokenEmpty')
  const authToken = openHostCode(token)
  const answer = await retryOnce(() => httpService.getCompanyListByToken({ authToken }))
  const companies = (codeIs(answer, 200) && answer.data) || []
  if (!companies.length) return answer.message || getLan('home.userStopOrNoExistUser')
  return {
    companies,
    refusal: companies.length > 1 ? '该用户存在多单位，无法登录' : undefined,
    prove: ({ accessToken = '', linkPhone = '' }) => ({
      token: accessToken,
      loginKey: linkPhone,
      authWay: 'LOCAL',
    }),
  }
}
