import httpService from '@/api'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import type { HandOver } from '../hand-over'
import { getCompanyList, type HostLogin } from '../host-login/use-host-login'
import { land } from '../landing'
import { refuse } from '../refuse'

/** The employee portal sends an encrypted phone number, which only the platform can read. */
export async function initData(host: HostLogin, handOver: HandOver): Promise<void> {
  const { tel = '', encrptCode = tel } = handOver
  const { code, data, message } = await httpService.loginByOssaryToken({ code: encrptCode })
  const loginKey = codeIs(code, 200) ? String(data ?? '') : ''
  if (!loginKey) return refuse(message || format(getLan('home.TamselRecivedMobilePhoneEmpty'), [encrptCode]))
  const companies = await getCompanyList(loginKey)
  if (!companies.length) return refuse(getLan('home.userStopOrNoExistUser'))
  await host.offer(companies, {
    prove: ({ cid }) => ({ token: `${cid}#${loginKey}`, loginKey, authWay: 'jc' }),
    goOn: () => land(handOver),
  })
}
