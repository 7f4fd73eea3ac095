import httpService from '@/api'
import type { CompanyChoice } from '@/api/records/login'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import type { HandOver } from '../hand-over'
import type { HostLogin } from '../host-login/use-host-login'
import { land } from '../landing'
import { refuse } from '../refuse'
import { openHostCode } from './host-code'

/** The client's enterprise app sends a temporary code, for which the platform names the person's company. */
export async function initData(host: HostLogin, handOver: HandOver): Promise<void> {
  if (!handOver.token) return refuse(getLan('home.tavRinReceivedTokenEmpty'))
  const answer = await httpService.getCompanyListByToken({ authToken: openHostCode(handOver.token) })
  const companies = ((codeIs(answer, 200) && answer.data) || []) as CompanyChoice[]
  if (!companies.length) return refuse(answer.message || getLan('home.userStopOrNoExistUser'))
  if (companies.length > 1) return refuse('该用户存在多单位，无法登录')
  await host.offer(companies, {
    prove: ({ accessToken = '', linkPhone = '' }) => ({
      token: accessToken,
      loginKey: linkPhone,
      authWay: 'LOCAL',
    }),
    goOn: () => land(handOver),
  })
}
