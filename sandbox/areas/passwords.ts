/*
 * Lets people who aren't signed in set a new password. One way replaces an initial password: it
 * looks up the login details, then needs the old password and a code together. The other is for a
 * forgotten password: a code is sent to the phone and has to come back with the new password. Both
 * end in changePassword, and both unwrap the sent credentials with openCredential first.
 */
import { asks, envelope, refused, type Area } from '../area.ts'
import { openCredential } from '../protocol/credentials.ts'
import { judgeBothFactors, judgeEntry, judgeSms, welcome } from '../rules/login.ts'
import { CHANGED, changePassword } from '../rules/new-password.ts'
import { sendCodeTo } from '../rules/sms-code.ts'
import { findCompany } from '../state/companies.ts'
import { findAccount } from '../state/people.ts'
import { proofsOf } from '../state/proofs.ts'

/** New passwords: in place of an initial one, and after a forgotten one. */
export const passwords: Area = {
  visitors: {
    /** Only for whoever has just typed the right, initial password: the answer holds a mobile number. */
    '/travel/login/getUserLoginKeyAndCid': asks(
      ['userName', 'cid'],
      ({ userName, cid }, { platform, browser }) => {
        // An unknown account and a missing proof give the same null. The proof belongs to this
        // browser and must name the very person asked for.
        const person = findAccount(platform, userName)
        if (!person || proofsOf(platform, browser).initialPasswordOf !== person.userId) return null
        const { mobilePhone } = person
        return { cid, userAuthWay: findCompany(platform, cid)?.userAuthWay, mobilePhone, loginKey: userName }
      },
    ),
    '/travel/login/modifyUserPassword': asks(
      ['cid', 'userAuthWay', 'verifCode', 'mobilePhone', 'oldPssd', 'loginPssd'],
      (request, visit) => {
        const account = openCredential(request.mobilePhone)
        // The code goes on as it was sent here, while the way for forgotten passwords opens it
        // like the other credentials.
        const outcome = judgeBothFactors(visit, {
          account,
          password: openCredential(request.oldPssd),
          code: request.verifCode,
        })
        const person = findAccount(visit.platform, account)
        // Outcomes are compared with the welcome object itself; any other one carries the message
        // to show.
        if (outcome !== welcome || !person) return { result: outcome.message }
        return { result: changePassword(visit.platform, person, openCredential(request.loginPssd)) }
      },
    ),

    '/member/nkvx/mapp/rtq/api/user/v1/getPhoneValidateCode': asks(
      ['mobilePhone'],
      (request, { platform }) => {
        // Only code 1 means that the message was sent; otherwise the text becomes a refusal.
        const { code, message } = sendCodeTo(platform, openCredential(request.mobilePhone))
        return code === 1 ? envelope(null, 200, message) : refused(message)
      },
    ),
    '/member/nkvx/mapp/rtq/api/user/v1/updatePwdByPhoneValidateCode': asks(
      ['mobilePhone', 'verifCode', 'loginPssd'],
      (request, { platform }) => {
        const mobilePhone = openCredential(request.mobilePhone)
        // The code is judged before the account is looked up, so whether a number has an account
        // is told only after a right code.
        const sms = judgeSms(platform, mobilePhone, openCredential(request.verifCode))
        if (sms !== welcome) return refused(sms.message)
        const person = findAccount(platform, mobilePhone)
        if (!person) return refused('该手机号没有账号')
        // A company is optional: without cid there is no entry to judge, and welcome lets the
        // request pass.
        const entry = request.cid
          ? judgeEntry(platform, person, openCredential(String(request.cid)))
          : welcome
        if (entry !== welcome) return refused(entry.message)
        // The answer is a text either way, so success is recognised by comparing it with CHANGED.
        const message = changePassword(platform, person, openCredential(request.loginPssd))
        return message === CHANGED ? envelope(null, 200, message) : refused(message)
      },
    ),
  },
}
