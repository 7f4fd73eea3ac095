/*
 * Leads a visitor without an account from a picture code to an SMS and on to a registration that
 * an administrator decides. What the browser has proved is kept in its proofs, and each step reads
 * what an earlier one left there. The picture allows one SMS, and the right SMS code fixes the
 * phone and the companies it may register for. Submitting relies on both and leaves an entry with
 * state 0, which updateRegisterReview then settles through judge.
 */
import { asks, checkShape, resultEnvelope, type Area, type Member, type Visit } from '../area.ts'
import { openCredential, openTypedCode } from '../protocol/credentials.ts'
import { isPaperNumber } from '../rules/personal-numbers.ts'
import { judge } from '../rules/registrations.ts'
import * as shapes from '../shapes/people.ts'
import { stamp } from '../state/clock.ts'
import { companiesOf } from '../state/companies.ts'
import { findAccount } from '../state/people.ts'
import { readsPicture } from '../state/pictures.ts'
import { newId } from '../state/platform.ts'
import { proofsOf } from '../state/proofs.ts'
import { newcomersOf, registrationsOf, type Registration } from '../state/registrations.ts'
import { checkSms, sendSms, useUpSms } from '../state/sms.ts'

/**
 * The text goes out twice, as msg and as message.
 */
const refuse = (msg: string) => ({ ...resultEnvelope(null, 500, msg), message: msg })

/**
 * The staff records know a company under this id: cid '1003' becomes 'HR1003'.
 */
const ownSystemId = (cid: string): string => `HR${cid}`

/** People who ask for an account of their own. An administrator has the last word. */
export const registration: Area = {
  visitors: {
    '/travel/user/verifCode': asks(['verifCode'], ({ verifCode }, { platform, browser }: Visit) => {
      const passes = readsPicture(platform, browser, openTypedCode(verifCode))
      // A wrong answer is stored as well, so it takes away an earlier pass that was not used yet.
      proofsOf(platform, browser).hasPassedPicture = passes
      return passes ? { code: 200, message: '' } : { code: 500, message: '图形验证码错误' }
    }),
    /** One SMS for each picture that was read. */
    '/travel/login/getRegisterSms': asks(
      ['email', 'mobilePhone'],
      (request, { platform, browser }: Visit) => {
        const proofs = proofsOf(platform, browser)
        if (!proofs.hasPassedPicture) return refuse('请输入图形验证码')
        // Used up before the checks that follow, so a refusal below also costs the visitor a new
        // picture.
        proofs.hasPassedPicture = false
        const mobilePhone = openCredential(request.mobilePhone)
        if (findAccount(platform, mobilePhone)) return refuse('该手机号已注册')
        const isEmployee = newcomersOf(platform).some(
          (person) => person.mobilePhone === mobilePhone && person.account === request.email,
        )
        if (!isEmployee) return refuse('4A账号与手机号码不匹配')
        return sendSms(platform, mobilePhone) ? resultEnvelope(null) : refuse('发送过于频繁，请稍后再试')
      },
    ),
    /** The staff records of whoever holds the phone: one list for each system that knows the person. */
    '/travel/user/getContentFromCache': asks(
      ['mobilePhone', 'verifCode', 'email'],
      (request, { platform, browser }: Visit) => {
        const mobilePhone = openCredential(request.mobilePhone)
        // The code is checked but not used up, which happens only when the registration is
        // submitted.
        if (checkSms(platform, mobilePhone, openCredential(request.verifCode)) !== 'right')
          return refuse('验证码有误，请重新输入！')
        const account = openCredential(request.email)
        const records = newcomersOf(platform).find(
          (person) => person.mobilePhone === mobilePhone && person.account === account,
        )?.records
        if (!records) return refuse('4A账号与手机号码不匹配')
        const cids = companiesOf(platform).map(({ cid }) => cid)
        // A person may have records at several companies; those whose own id occurs as a compid
        // are kept.
        const employeeOf = cids.filter((cid) => records.some(({ compid }) => compid === ownSystemId(cid)))
        // From here on the browser stands for this phone, and a later success with another phone
        // replaces both values.
        Object.assign(proofsOf(platform, browser), { mobilePhone, employeeOf })
        // One list for each staff system; the other one has nobody by this number.
        return resultEnvelope([records, null])
      },
    ),
    '/travel/user/getCompanyByThirdCompId': (ids: string[], { platform, browser }) => {
      const { employeeOf } = proofsOf(platform, browser)
      const rows = companiesOf(platform)
        .filter(({ cid }) => employeeOf.includes(cid) && ids.includes(ownSystemId(cid)))
        .map(({ cid, cname }) => ({ cid, cname, thirdCompId: ownSystemId(cid) }))
      return resultEnvelope(rows)
    },
    /** Employees name a company of ours; others, who registered by phone, write theirs as a text. */
    '/travel/user/submitRegisterReview': asks(
      ['userName', 'mobile', 'email'],
      (request, { platform, browser }: Visit) => {
        const proofs = proofsOf(platform, browser)
        const mobile = openCredential(request.mobile)
        const cid = String(request.cid ?? '')
        const cname = String(request.cname)
        // The phone has to be the one whose code was checked in this browser, so the staff records
        // must have been fetched before.
        if (proofs.mobilePhone !== mobile) return refuse('验证码有误，请重新输入！')
        if (findAccount(platform, mobile)) return refuse('该手机号已注册')
        // Only an undecided entry blocks the phone, so somebody who was rejected can apply again.
        if (registrationsOf(platform).some((entry) => entry.mobile === mobile && entry.state === 0)) {
          return refuse('您的注册信息正在审核中')
        }
        // With a cid the full employee shape is required, without one just the name of the
        // company.
        checkShape(request, cid ? shapes.employee : { cname: 'value' })
        if (cid && !proofs.employeeOf.includes(cid)) return refuse('您不是该单位的员工')
        const idNumber = cid && openCredential(String(request.idNumber))
        if (idNumber && !isPaperNumber(idNumber)) return refuse('身份证号码有误')
        // The request is spread first so that the fields below replace what was sent under the
        // same names; a visitor cannot choose the id or state.
        const entry: Registration = {
          ...(request as object),
          id: newId(platform),
          state: 0,
          date: stamp(),
          cid,
          cname,
          userName: request.userName,
          mobile,
          email: openCredential(request.email),
          ...(idNumber && { idNumber }),
        }
        registrationsOf(platform).push(entry)
        // Comes last, so a refusal further up leaves the code usable for another try.
        useUpSms(platform, mobile)
        return resultEnvelope({ id: entry.id })
      },
    ),
  },
  members: {
    /** 1 accepts, 2 rejects. */
    '/travel/user/updateRegisterReview': asks(['id', 'state'], (request, member: Member) => {
      const { id, state, userCode, reason } = request
      // A rejection has to give a reason, an acceptance need not.
      if (!['1', '2'].includes(state) || (state === '2' && !reason)) return refuse('审批结果有误')
      return judge(member, id, state === '1', userCode) ? resultEnvelope(null) : refuse('该注册申请已处理')
    }),
  },
}
