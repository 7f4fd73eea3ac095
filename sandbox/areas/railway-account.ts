/*
 * Logs members in to a simulated railway account and checks passengers' identities before a
 * booking. The login stores the account as unverified, then asks for a code by SMS, for a face or
 * for nothing, as proofFor decides. A code comes back through a second login, a face through
 * faceCheck, and either one sets the stored account to verified. The passenger check stands apart
 * and does not look at these accounts.
 */
import { asks, asksAs, envelope, needs, refused, type Area, type Member } from '../area.ts'
import { isColleague } from '../rules/applications.ts'
import { isIdentityNumber } from '../rules/personal-numbers.ts'
import * as shapes from '../shapes/trains.ts'
import { settings } from '../settings.ts'
import { findPerson } from '../state/people.ts'
import { proofFor, railwayAccountsOf } from '../state/railway-accounts.ts'
import { checkSms, sendSms, useUpSms } from '../state/sms.ts'

/** The field is spelled so. 0: logged in, -1: a code is wanted, -2: a face; anything else is a refusal. */
const outcome = (stauts: '0' | '-1' | '-2', mobileNo?: string) =>
  envelope(JSON.stringify({ stauts, mobileNo }), '200')
const refuse = (message: string) => envelope(JSON.stringify({ stauts: '1' }), '500', message)

function logIn(
  sent: Record<'account' | 'pwd' | 'idCard', string> & { verificationCode?: unknown },
  member: Member,
) {
  const { platform, user } = member
  const { account, pwd, idCard, verificationCode } = sent
  if (pwd !== settings.railwayPassword) return refuse('12306用户名或密码错误')
  // Upper case lets a typed x match the X that may end an identity number.
  if (idCard.toUpperCase() !== user.idNumber.slice(-4)) return refuse('证件号后4位与12306账号不一致')
  const proof = proofFor(platform, user.userId)
  const keep = (isVerified: boolean) =>
    void railwayAccountsOf(platform).set(user.userId, { account, isVerified })
  // Stored before the proof is given, because faceCheck needs an account to complete. A repeated
  // login therefore also sets a verified account back until it is proved again.
  keep(false)
  if (proof === 'face') return outcome('-2')
  if (proof === 'code') {
    // The first call sends the code and ends here; the client then repeats the whole login with
    // verificationCode filled in.
    if (!verificationCode) {
      sendSms(platform, user.mobilePhone)
      return outcome('-1', user.mobilePhone)
    }
    if (checkSms(platform, user.mobilePhone, String(verificationCode)) !== 'right')
      return refuse('手机验证码错误或已失效')
    useUpSms(platform, user.mobilePhone)
  }
  keep(true)
  return outcome('0')
}

interface Passengers {
  passengerList?: { userId?: unknown; idNumber?: unknown; idType?: unknown }[]
}

/** Tickets are sold to people whom the railway knows, under their own names. */
function findUnknown({ passengerList = [] }: Passengers, { platform, company }: Member): string {
  // The first passenger with a problem decides the answer, and an empty text means that nobody has
  // one.
  for (const { userId, idNumber, idType } of passengerList) {
    const person = isColleague(platform, company.cid, userId) && findPerson(platform, String(userId))
    if (!person) return '乘车人不存在'
    // Type '1' has to go with an identity number and any other type with another paper; a mismatch
    // either way is refused.
    const isTypeRight = isIdentityNumber(person.idNumber) === (String(idType) === '1')
    if (!person.idNumber || person.idNumber !== String(idNumber) || !isTypeRight)
      return `${person.userCnName}的身份信息未通过12306核验`
  }
  return passengerList.length ? '' : '请选择乘车人'
}

/** Smaller than any photo. */
const LEAST_PHOTO = 100

/** Who books is known to the railway by an account of his or her own. */
export const railwayAccount: Area = {
  members: {
    '/travel/train/getTrainUserByUserId': asksAs('userId', [], (_, { platform, user }) => {
      const known = railwayAccountsOf(platform).get(user.userId)
      return known && { account: known.account }
    }),
    '/travel/train/saveTrainAccount': asksAs(
      'userId',
      ['account', 'pwd', 'idCard', 'verificationCode'],
      logIn,
    ),
    '/travel/train/faceCheck': asks(
      ['userName', 'password', 'cid', 'faceImg'],
      (sent, { platform, user }: Member) => {
        // The face belongs to an earlier login: the same account name must be stored, and the
        // password is checked once more.
        const known = railwayAccountsOf(platform).get(user.userId)
        if (!known || known.account !== sent.userName || sent.password !== settings.railwayPassword)
          return refused('请先登录12306账号', '500')
        if (sent.faceImg.length < LEAST_PHOTO) return refused('人脸识别未通过，请重新拍照', '500')
        known.isVerified = true
        return envelope(null, '200')
      },
    ),
    '/travel/train/idVerification': needs(shapes.order, (sent: Passengers, member: Member) => {
      const complaint = findUnknown(sent, member)
      return complaint ? refused(complaint) : envelope(null)
    }),
  },
}
