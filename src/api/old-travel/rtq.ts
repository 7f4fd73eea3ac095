import { request } from '@/platform/request'
import { getTravelServiceUrl } from '@/request'
import { copied, memberOf, parsed } from '../answers'
import { body, calls, envelope, queryString, resultOf } from '../calls'
import { paths } from '@/request/paths'
import { codeIs } from '../result'
import type { Id } from '../records/common'
import type { MenuGroup } from '../records/home'
import type { Unit, UnitSession } from '../records/login'

interface UnitChoice {
  compId: string
  compName: string
  orgType: string
}

interface PasswordChange {
  ip: string
  userName: string
  oldPwd: string
  newPwd: string
  tenantId: string
  tokenId: string
  locale: string
}

/** Login through the user centre, which several platforms share. */
export const rtqService = {
  ...calls('/member/nkvx/mapp/rtq/', {
    getContextRtq: resultOf<string, { loginOrgId?: Id }>(envelopeWithEitherText, {
      path: paths.userCentreContext,
      asks: (tokenId: string) => queryString({ tokenId }),
    }),
    getUnitTree: envelope<unknown, Unit[]>(paths.userCentreUnits),
    getMultiTrans: resultOf<{ compid: (Id | undefined)[] }, Record<string, unknown>>(
      envelopeWithEitherText,
      paths.userCentreUnitNames,
    ),
    validSession: resultOf<string, Record<string, unknown>>(envelopeWithEitherText, {
      path: paths.userCentreSession,
      asks: (tokenid: string) => queryString({ tokenid }),
    }),
    logoutRTQ: resultOf((answer) => ({ code: 0, data: null, message: answer as string | null }), {
      path: paths.userCentreLogout,
      sends: () => '',
    }),
    reloginSessionForNew: resultOf<UnitChoice, UnitSession>(envelopeWithEitherText, {
      path: 'nkvx/login/reloginSessionForNew',
      asks: ({ compId, compName, orgType }: UnitChoice) =>
        queryString({ loginUnitCode: compId, loginUnitName: compName, orgType }),
    }),
    modifypswforsecurityByLocale: resultOf(envelopeWithEitherText, {
      path: 'portalmdm/modifypswforsecurityByLocaleNew',
      asks: ({ ip, userName, oldPwd, newPwd, tenantId, tokenId, locale }: PasswordChange) =>
        queryString({ ip, newUsername: userName, oldPsw: oldPwd, newPsw: newPwd, tenantId, tokenId, locale }),
    }),
    getRoleMenuList: body<void, MenuGroup[]>(
      {},
      { path: '/nkvx/mapp/4a/portalmdm/getmenutree?moduleCode=SLAPP', method: 'GET', nothing: [] },
    ),
    iamSendSMCheckCode: resultOf(smsVerdict, '/travel/iam/sendSMSCode?kvx.mapp=true'),
    getPhoneValidateCode: envelope('api/user/v1/getPhoneValidateCode'),
    updatePwdByPhoneValidateCode: envelope('api/user/v1/updatePwdByPhoneValidateCode'),
  }),

  sendLoginSmsVerifiCode: (movetel: string, locale: string, tenantId: string) =>
    codes.send({ movetel, locale, tenantId }),

  /** Hands over a picture with the code that belongs to this number. Without an answer, nothing happens. */
  getGraphicValidteCode(randomCode: string, length: number, show?: (source: string) => void): void {
    const url = getTravelServiceUrl() + paths.userCentrePicture + queryString({ randomCode, length })
    request({ url, responseType: 'bytes' }).then(
      ({ data }) => {
        const bytes = Array.from(data, (byte) => String.fromCharCode(byte)).join('')
        show?.(`data:image/png;base64,${btoa(bytes)}`)
      },
      () => {},
    )
  },
}

const codes = calls('', {
  send: envelope<Record<string, string>>({ path: paths.userCentreSms, asks: queryString }),
})

/** The user centre puts its text into `message` or `msg`. */
function envelopeWithEitherText(answer: unknown) {
  const given = parsed(answer, {})
  return copied(given, 'data', memberOf(given, 'message') ? 'message' : 'msg')
}

/** The identity service means success by 0, where the user centre's callers expect 200. */
function smsVerdict(answer: unknown) {
  const { code, message } = copied(parsed(answer, {}))
  return { code: codeIs(code, 0) ? 200 : code, data: null, message }
}
