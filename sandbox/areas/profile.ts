/*
 * Keeps what people maintain about themselves: personal data, department, cost centre, agents and
 * identity papers. Simple fields go through change, which proves that the request is the person's
 * own before a rule for the field runs; changeOnce adds format and uniqueness for fields that
 * identify somebody. Agents and papers are kept per platform under the user's id, and each update
 * replaces the former list as a whole.
 */
import {
  asks,
  asksAs,
  checkShape,
  envelope,
  needs,
  page,
  refused,
  resultEnvelope,
  type Area,
  type Member,
} from '../area.ts'
import { isIdentityNumber, isMobileNumber, isPaperNumber } from '../rules/personal-numbers.ts'
import * as shapes from '../shapes/people.ts'
import { agentsOf, type AgentType } from '../state/agents.ts'
import { certificateTypes, papersOf, type Certificate, type Papers } from '../state/certificates.ts'
import { countries } from '../state/countries.ts'
import { invoiceTitles } from '../state/invoice-titles.ts'
import { findPerson, peopleOf, postIn, type Person } from '../state/people.ts'

/** People change their own profile only, and show the token of their session with it. Silence means success. */
const change = <Name extends string>(
  field: Name,
  apply: (value: string, member: Member) => string | undefined,
) =>
  asks(['cid', 'userId', 'tokenId', field], (request, member: Member) => {
    // Both the user id and the token of the session have to match. Otherwise apply isn't called,
    // so nothing is written.
    const isOwn = request.userId === member.user.userId && request.tokenId === member.session.accessToken
    const refusal = isOwn ? apply(request[field], member) : '只能修改本人信息'
    return refusal ? { message: refusal } : undefined
  })

/**
 * The comparison is between objects, so somebody who sends their own present value again isn't
 * told that it is taken.
 */
const isTaken = (
  { platform, user }: Member,
  field: 'mobilePhone' | 'email' | 'idNumber',
  value: string,
): boolean => peopleOf(platform).some((person) => person !== user && person[field] === value)

/**
 * Builds the handler for a field no two people may share. Format comes first, then uniqueness, and
 * the value is written only after both.
 */
const changeOnce = (
  field: 'mobilePhone' | 'email' | 'idNumber',
  isGood: (value: string) => boolean,
  name: string,
) =>
  change(field, (value, member) => {
    if (!isGood(value)) return `${name}格式错误`
    if (isTaken(member, field, value)) return `${name}已被使用`
    member.user[field] = value
    return undefined
  })

const isEmail = (text: string): boolean => /^[^\s@<>]+@[^\s@<>]+\.[^\s@<>]+$/.test(text)

/**
 * Stores the lists as soon as they are first asked for. Without that, an update written into a
 * newly made object would be lost.
 */
const ownAgents = ({ platform, user }: Member) => {
  const agents = agentsOf(platform).get(user.userId) ?? { 0: [], 1: [] }
  agentsOf(platform).set(user.userId, agents)
  return agents
}

/**
 * A function, so that each caller gets an object and an array of its own.
 */
const noPapers = (): Papers => ({ nationalityName: '', birthday: '', cardEnglishName: '', certificates: [] })

/** Where a document names its person too, as the identity card does. */
type SentCertificate = Certificate & Partial<Omit<Papers, 'certificates'>> & { userId: string }

/**
 * The type may be sent as a number or as text, hence the conversion before comparing.
 */
const isIdentityCard = ({ idType }: Certificate): boolean => String(idType) === '1'

/** What people keep about themselves. */
export const profile: Area = {
  members: {
    '/travel/base/modifyUserGender': change('sex', (sex, { user }) => {
      // Checked as text before it becomes a number, because Number would also turn an empty text
      // into 0.
      if (sex !== '0' && sex !== '1') return '性别有误'
      user.sex = Number(sex) as Person['sex']
      return undefined
    }),
    '/travel/base/modifyUserEmail': changeOnce('email', isEmail, '邮箱'),
    '/travel/base/modifyUserPhone': changeOnce('mobilePhone', isMobileNumber, '手机号码'),
    '/travel/base/modifyUserIdNumber': changeOnce('idNumber', isPaperNumber, '身份证号码'),
    '/travel/base/modifyUserCostCenter': needs(
      { costCenterName: 'value' },
      change('costCenterId', (id, { user, company }) => {
        const center = company.costCenters.find((entry) => entry.id === id)
        // A stopped cost centre is still in the company's list, so finding it isn't enough.
        if (!center || center.isStopped) return '该费用归属部门不可用'
        postIn(user, company.cid)!.costCenterId = id
        return undefined
      }),
    ),
    '/travel/base/updateUserDepart': asks(
      ['cid', 'userId', 'compId', 'compName'],
      ({ userId, compId }, { user, company }) => {
        // This path doesn't go through change, so it compares the user id itself; no token is
        // asked for.
        if (userId !== user.userId) return refused('只能修改本人信息')
        if (!company.departments.some((department) => department.compId === compId))
          return refused('部门不存在')
        postIn(user, company.cid)!.compId = compId
        return envelope(null)
      },
    ),

    '/travel/base/getUserAgentList': asksAs('userId', ['cid', 'agentType'], ({ agentType }, member) => ({
      ...resultEnvelope(ownAgents(member)[agentType as AgentType] ?? []),
      message: '',
    })),
    '/travel/base/updateUserAgentByUserId': needs(
      { agentUserIdList: 'list', agentUserNameList: 'list' },
      asksAs('userId', ['cid', 'agentType'], (request, member) => {
        const { platform, company } = member
        const chosen = (request.agentUserIdList as (string | number)[]).map((id) =>
          findPerson(platform, String(id)),
        )
        // One person from outside the company rejects the whole list, and nothing is changed. An
        // empty list passes and so clears the agents of that type.
        if (!chosen.every((person) => person && postIn(person, company.cid)))
          return refused('报账员不在本单位')
        // Names come from the people's own records, not from the names sent along.
        ownAgents(member)[request.agentType as AgentType] = chosen.map((person) => ({
          userAgentID: person!.userId,
          userAgenName: person!.userCnName,
        }))
        return envelope(null)
      }),
    ),

    '/travel/home/getIdentificationByUserId': asks(['cid', 'userId'], ({ userId }, { platform, company }) => {
      const person = findPerson(platform, userId)
      if (!person || !postIn(person, company.cid)) return refused('用户不存在')
      // Somebody without stored papers gets empty fields. The rest may hold a userCnName too; as
      // it is spread last below, the name on the papers then wins over the one in the profile.
      const { certificates, ...paper } = papersOf(platform).get(userId) ?? noPapers()
      const { userCnName, sex } = person
      return envelope({
        userInfo: { userId, userCnName, sex, ...paper },
        identificationInfo: certificates.map((certificate) => ({
          ...certificate,
          userId,
          cid: company.cid,
        })),
      })
    }),
    '/travel/home/getIdentificationEnum': asks(['enumlxid'], ({ enumlxid }) =>
      envelope(enumlxid === 'identification' ? certificateTypes : []),
    ),
    '/travel/home/addUserIdentification'(sent: SentCertificate[], { platform, user }) {
      const card = sent.find(isIdentityCard)
      if (card) checkShape(card, shapes.ofIdentityCard)
      // Whoever has another paper may have no identity card: then an empty one tells who the person is.
      const isOnlyName = sent.length > 1 && !card?.idNumber && !card?.expirationDate
      // Leaves an empty identity card out of the checks if other papers came with it. With an
      // empty card and a passport only the passport is checked; an empty card alone is checked and
      // fails on its number.
      const papers = sent.filter((one) => one !== card || !isOnlyName)
      for (const one of papers) checkShape(one, shapes.certificate)
      // White space is wrong in the number of any paper, and an identity card's number must also
      // pass isIdentityNumber.
      const wrong = papers.find(
        (one) => /\s/.test(one.idNumber) || (isIdentityCard(one) && !isIdentityNumber(one.idNumber)),
      )
      if (wrong) return refused(`${wrong.idTypeName}号码有误`)
      // A card entry is required even when it is empty, since name, nationality and birthday are
      // read from it. Each entry has to name the signed-in user.
      if (!card || sent.some(({ userId }) => userId !== user.userId)) return refused('证件信息不完整')
      const { userCnName = '', nationalityName = '', birthday = '', cardEnglishName = '' } = card
      // Made from all that was sent, not from the checked papers, so an empty card is stored too.
      // The type is kept as text.
      const certificates = sent.map(({ idType, idTypeName, idNumber, expirationDate }) => ({
        idType: String(idType),
        idTypeName,
        idNumber,
        expirationDate,
      }))
      // Replaces the papers stored before. The name is kept only when it is filled, because an
      // empty one would hide the profile's name when the papers are read.
      papersOf(platform).set(user.userId, {
        ...(userCnName && { userCnName }),
        nationalityName,
        birthday,
        cardEnglishName,
        certificates,
      })
      return envelope(null)
    },
    '/travel/home/getCountryList': () => envelope(countries),
    '/travel/home/getInvoiceList': asks(['cid'], (_, { company }) => page(invoiceTitles[company.cid] ?? [])),
  },
}
