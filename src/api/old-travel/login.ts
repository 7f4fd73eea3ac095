import { doPost, getTravelServiceUrl } from '@/request'
import { parsed } from '../answers'
import { answer, body, calls, envelope, plainBody, queryString, readOrTell, unencoded } from '../calls'
import { paths } from '@/request/paths'
import type { Refusal } from '../records/common'
import type { CompanyChoice, LoginAnswer, PasswordLogin, SessionContext } from '../records/login'

/** Login with a password or a code, the choice of a company, and the doors from host apps. */
export const loginService = {
  ...calls('/travel/login/', {
    loginPassWord: answer<PasswordLogin, LoginAnswer | null>(null, paths.login),
    isCanChangeCompany: answer<PasswordLogin, LoginAnswer | null>(null),
    loginPassWordRtq: envelope(),
    loginVerification: answer<unknown, LoginAnswer | null>(null),
    loginByDoubleFactor: answer<PasswordLogin, LoginAnswer | null>(null),
    loginByOssaryToken: envelope(),
    moraHubSingLogin: answer(null),
    getUserLoginKeyAndCid: answer(null),
    getCompanyList: answer<{ userName: string }, CompanyChoice[] | Refusal>([]),
    getCompanyListByToken: envelope(),
    getUserNameByInegrateInfo: plainBody(),
    wirteCookies: envelope(),
    bindUser: envelope(),
    checkIsBindSingleUser: envelope(),
    getMoraHubOauthorAddress: plainBody(),
    getOnlineOauthorAddress: plainBody(),
    getCostCenter: answer({}),
    getServiceConfig: body({}, { path: paths.serviceConfig, method: 'GET' }),
    saveMobilePhone: body({}),

    checkVerIfCode: body({}),
    sendValidateCode: answer({}),
    getVerificationCode: envelope({ sends: unencoded }),
    getRegisterSms: answer({}),
    modifyUserPassword: body({}),

    downloadMoraHubFile: body({}),
    getSignature: body({}, { sends: unencoded }),
  }),

  /** The session is known by its cookie, or by a token that another app handed over. */
  async getLoginContext(tokenHeader?: Record<string, string>): Promise<SessionContext | null> {
    const context = await doPost(paths.loginContext, '', tokenHeader)
    return readOrTell(paths.loginContext, () => parsed(context, null) as SessionContext | null)
  },

  /** Hands over the address of a picture with the code that belongs to this number. */
  builderverifcode(randomCode: string, show: (source: string) => void): void {
    show(`${getTravelServiceUrl()}/login/builderverifcode${queryString({ randomCode })}`)
  },
}
