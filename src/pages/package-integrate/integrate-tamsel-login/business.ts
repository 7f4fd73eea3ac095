import httpService from '@/api'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { retryOnce } from '@/utils/retry-once'
import type { HandOver } from '../hand-over'
import { getCompanyList, type Arrival } from '../host-login/use-host-login'

/** The employee portal sends an encrypted phone number, which only the platform can read. */
export async function initData({ tel = '', encrptCode = tel }: HandOver): Promise<Arrival | string> {
  const { code, data, message } = await retryOnce(() => httpService.loginByOssaryToken({ code: encrptCode }))
  const loginKey = codeIs(code, 200) ? String(data ?? '') : ''
  // The code itself opens sessions, so the text goes without it.
  if (!loginKey) return message || format(getLan('home.TamselRecivedMobilePhoneEmpty'), [])
  return {
    companies: await getCompanyList(loginKey),
    prove: ({ cid }) => ({ token: `${cid}#${loginKey}`, loginKey, authWay: 'jc' }),
  }
}
