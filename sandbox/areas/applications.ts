import { asks, envelope, page, type Area, type Member } from '../area.ts'
import { approversFor, findClash, findMistake, type Sent } from '../rules/applications.ts'
import {
  applicationsOf,
  applicationState,
  findApplication,
  newApplicationNumber,
  stamp,
  type Application,
} from '../state/applications.ts'
import { newId } from '../state/platform.ts'
import { travelTypes } from '../state/travel-types.ts'

/** An applicant who needs no approval, and one who only keeps a draft, say so by these. */
const billType = { withoutApproval: 2, draft: 5 }

/** A draft may lack anything. */
const empty = {
  reason: '',
  startDate: '',
  endDate: '',
  startCity: '',
  endCity: '',
  travelApplyUsers: [],
  travelApplyDetail: [],
  auditUserList: [],
}

const isOpen = ({ state }: Application): boolean =>
  state === applicationState.draft || state === applicationState.rejected

function submit(sent: Sent & Record<string, unknown>, { platform, company, user }: Member) {
  const { cid } = company
  const isDraft = Number(sent.billType) === billType.draft
  const mistake = isDraft ? '' : findMistake(platform, cid, sent)
  if (mistake) return { message: mistake }
  const earlier = sent.id ? findApplication(platform, cid, String(sent.id)) : undefined
  if (sent.id && !(earlier && isOpen(earlier) && earlier.userId === user.userId))
    return { message: '该申请单不可修改' }

  const application = {
    ...empty,
    ...earlier,
    ...sent,
    id: earlier?.id ?? newId(platform),
    travelApplyNum: String(sent.travelApplyNum || earlier?.travelApplyNum || newApplicationNumber(platform)),
    cid,
    userId: user.userId,
    user: { userId: user.userId, userCnName: user.userCnName },
    applyType: Number(sent.applyType),
    createDate: earlier?.createDate ?? stamp(),
  } as Application
  const isApproved =
    Number(sent.billType) === billType.withoutApproval || !approversFor(platform, application).length
  application.state = isDraft
    ? applicationState.draft
    : isApproved
      ? applicationState.inEffect
      : applicationState.inReview

  const all = applicationsOf(platform)
  if (earlier) all.splice(all.indexOf(earlier), 1)
  all.unshift(application)
  return { id: application.id, travelApplyNum: application.travelApplyNum }
}

const travels = ({ travelApplyUsers }: Application, userId: string): boolean =>
  travelApplyUsers.some((traveller) => String(traveller.userId) === userId)

/** People see what they made and where they travel along; drafts are nobody else's business. */
const ownApplications = ({ platform, company, user }: Member): Application[] =>
  applicationsOf(platform).filter(
    (application) =>
      application.cid === company.cid &&
      (application.userId === user.userId ||
        (travels(application, user.userId) && application.state !== applicationState.draft)),
  )

const listed = asks(['cid', 'userId', 'pageNum', 'pageSize'], (query, member: Member) => {
  const wanted = (name: string): string => String(query[name] ?? '')
  const types = wanted('applyType') ? [query.applyType] : ((query.applyTypeIn as unknown[]) ?? [])
  const rows = ownApplications(member).filter(
    (application) =>
      (!types.length || types.map(Number).includes(application.applyType)) &&
      ['', String(application.state)].includes(wanted('state')) &&
      (['reason', 'startCity', 'endCity'] as const).every((name) =>
        application[name].includes(wanted(name)),
      ) &&
      (!wanted('travelName') ||
        application.travelApplyUsers.some(({ userCnName }) => userCnName.includes(wanted('travelName')))) &&
      application.startDate.slice(0, 10) >= wanted('earlyStartDate') &&
      application.startDate.slice(0, 10) <= (wanted('lateStartDate') || '9999'),
  )
  return page(rows, { offset: Number(query.pageNum), size: Number(query.pageSize) })
})

/** Whoever made it, travels along or approves may look at it. */
const one = asks(['id'], ({ id }, { platform, company, user }: Member) => {
  const application = findApplication(platform, company.cid, id)
  const isTheirs =
    application &&
    (application.userId === user.userId ||
      travels(application, user.userId) ||
      approversFor(platform, application).includes(user.userId))
  return isTheirs ? application : {}
})

/** Travel applications: what they are made of, and their way from a draft into a list. Others approve them. */
export const applications: Area = {
  members: {
    '/travel/parameter/getTravelTypeByApply': asks(['pageNum', 'pageSize'], (query) => {
      const rows = travelTypes.filter(
        ({ id, applyTypes }) =>
          (query.id ? id === String(query.id) : true) && applyTypes.includes(Number(query.applyTypes ?? 0)),
      )
      return envelope(page(rows, { offset: Number(query.pageNum), size: Number(query.pageSize) }))
    }),
    '/travel/parameter/getCostCenterPage': asks(['cid', 'pageNum', 'pageSize'], (query, { company }) => {
      const rows = company.costCenters
        .filter(({ name, isStopped }) => !isStopped && name.includes(String(query.name ?? '')))
        .map(({ id, name }) => ({ id, name, cid: company.cid, pid: company.cid, pname: company.cname }))
      return page(rows, { offset: Number(query.pageNum), size: Number(query.pageSize) })
    }),

    '/travel/travelApply/judgeEvectionApply': (sent: Sent, { platform, company }) => ({
      message: findClash(platform, company.cid, sent),
    }),
    '/travel/travelApply/submitTravelBill': submit,
    '/travel/travelApply/deleteTravelApplyById': asks(['id'], ({ id }, { platform, user, company }) => {
      const application = findApplication(platform, company.cid, id)
      if (!application || !isOpen(application) || application.userId !== user.userId)
        return { message: '该申请单不可删除' }
      const all = applicationsOf(platform)
      all.splice(all.indexOf(application), 1)
      return {}
    }),

    '/travel/travelApply/getTravelApply': one,
    '/travel/travelApply/getTravelApplyById': one,
    '/travel/travelApply/getTravelApplyListWithParam': listed,
    '/travel/travelApply/getTravelApplyListByRelation': listed,
    /** For the home page all that still matters; for a booking, only what it can be booked against. */
    '/travel/travelApply/getTravelApplyListForHomePage': asks(['cid', 'userId'], (query, member) => {
      const states: number[] =
        query.model === 'selected'
          ? [applicationState.inEffect]
          : [applicationState.inEffect, applicationState.inReview, applicationState.rejected]
      const types = (query.applyTypeList as unknown[] | undefined)?.map(Number) ?? [0]
      const traveller = String(query.travelerId ?? member.user.userId)
      return ownApplications(member).filter(
        (application) =>
          states.includes(application.state) &&
          types.includes(application.applyType) &&
          (query.model !== 'selected' || travels(application, traveller)),
      )
    }),
  },
}
