/*
 * Sends SMS codes and checks them before login. The two sending paths differ in how the phone
 * number is unpacked, then both end in sendCodeTo.
 */
import { asks, type Area } from '../area.ts'
import { fromBase64 } from '../protocol/ciphers.ts'
import { openCredential } from '../protocol/credentials.ts'
import { sendCodeTo } from '../rules/sms-code.ts'
import { proofsOf } from '../state/proofs.ts'
import { checkSms } from '../state/sms.ts'

/** SMS codes for whoever is not logged in yet. */
export const codes: Area = {
  visitors: {
    '/travel/login/sendValidateCode': asks(['mobilePhone'], ({ mobilePhone }, { platform }) =>
      sendCodeTo(platform, openCredential(mobilePhone)),
    ),
    '/travel/login/getVerificationCode': (mobilePhone: string, { platform }) =>
      sendCodeTo(platform, fromBase64(mobilePhone)),
    /** 1: right, 5: the number is locked. */
    '/travel/login/checkVerIfCode': asks(
      ['mobilePhone', 'verifCode', 'cid'],
      (request, { platform, browser }) => {
        const mobilePhone = openCredential(request.mobilePhone)
        const outcome = checkSms(platform, mobilePhone, openCredential(request.verifCode))
        // The proof is stored for this browser, and only after a right code; any other outcome
        // leaves an earlier proof as it was.
        if (outcome === 'right') proofsOf(platform, browser).mobilePhone = mobilePhone
        // A late code is reported as '0', just like a wrong one.
        return { right: '1', wrong: '0', late: '0', locked: '5' }[outcome]
      },
    ),
  },
}
