/*
 * Runs team-building activities from draft to end, together with the sign-ups for them. The
 * organiser saves and submits an application, a sandbox call confirms or refuses what was
 * submitted, and the organiser then closes, ends or cancels it. While an activity is open
 * colleagues sign up, and the organiser decides on those who wait. Applications and sign-ups are
 * shared per platform and changed in place, so each handler finishes its checks before it writes.
 */
import {
  asks,
  asksAs,
  checkShape,
  envelope,
  File,
  needs,
  numberedPage,
  page,
  refused,
  resultEnvelope,
  type Area,
  type Member,
} from '../area.ts'
import * as shapes from '../shapes/team-building.ts'
import { attachmentsOf, replaceAttachments } from '../state/attachments.ts'
import { send } from '../state/messages.ts'
import { newId } from '../state/platform.ts'
import {
  addTeamBuilding,
  isOpen,
  note,
  signUp,
  signUpState,
  teamBuildingOf,
  teamState,
  type TeamBuilding,
} from '../state/team-building.ts'

/**
 * All fields are optional because a draft may be saved half filled; the pictures travel along but
 * are stored apart from the record.
 */
type Sent = Partial<TeamBuilding> & { pictureDatas?: string[] }

/**
 * The company is part of the search, so an id from another company is treated as not found.
 */
const find = ({ platform, company }: Member, id: unknown): TeamBuilding | undefined =>
  teamBuildingOf(platform).applications.find((one) => one.id === String(id) && one.cid === company.cid)
/**
 * Not found and not the organiser both give undefined, so callers answer the two cases alike.
 */
const findOwn = (member: Member, id: unknown): TeamBuilding | undefined => {
  const found = find(member, id)
  return found?.userId === member.user.userId ? found : undefined
}

/**
 * Saving over and removing an application are possible only in these states. The wide number type
 * lets includes take any state.
 */
const EDITABLE: number[] = [teamState.draft, teamState.refused, teamState.cancelled]
/** What its steps are called in the history. */
const steps = { submitted: 1, agreed: 2, refused: 3, closed: 4, over: 5, cancelled: 6 }
/** From which states the organiser may go where. */
const moves: Record<number, { from: number[]; step: number }> = {
  [teamState.isFull]: { from: [teamState.confirmed], step: steps.closed },
  [teamState.over]: { from: [teamState.isFull], step: steps.over },
  [teamState.cancelled]: { from: [teamState.submitted, teamState.confirmed], step: steps.cancelled },
}

/**
 * What participants see of an application; its state and organiser are left out.
 */
const activityOf = (application: TeamBuilding) => ({
  activityTitle: application.reason,
  remark: application.remark,
  imgUrl: '/travel/team/activity.svg',
  detailUrl: application.detailUrl ?? '',
})

const signUpsAt = ({ platform }: Member, activityId: string) =>
  teamBuildingOf(platform).signUps.filter((one) => one.activityId === activityId)
/**
 * A sign-up that was refused or cancelled is not live, so it neither blocks a new one nor brings a
 * message.
 */
const isLive = ({ state }: { state: number }) => state === signUpState.waiting || state === signUpState.taken

/** Whoever has signed up would come for nothing. */
function tellOff(member: Member, { id, cid, reason, startDate }: TeamBuilding): void {
  for (const { userId } of signUpsAt(member, id).filter(isLive))
    send(member.platform, {
      cid,
      userId,
      triggerEvent: '团建活动取消',
      newsContent: `${startDate.slice(0, 10)} ${reason}`,
    })
}

export const teamBuilding: Area = {
  members: {
    '/travel/teamBuilding/save': needs(shapes.application, (entry: Sent, member: Member) => {
      const { platform, user, company } = member
      // The approvals are taken out so that the assignment below cannot overwrite the record's
      // own. Missing pictures count as an empty list.
      const { pictureDatas = [], approvals: _, ...content } = entry
      const state = Number(content.state)
      // With an id the member's own application is changed; without one a new record is made. An
      // id that leads to nothing is refused instead of creating a record.
      const stored = content.id ? findOwn(member, content.id) : undefined
      if (content.id && (!stored || !EDITABLE.includes(stored.state))) return refused('申请已提交，不能修改')
      const record = stored ?? addTeamBuilding(platform, { id: newId(platform), cid: company.cid })
      // The fixed fields come last so that they win over what was sent: neither the id nor the
      // company or organiser can be set by the client.
      Object.assign(record, content, { id: record.id, cid: company.cid, userId: user.userId, state })
      // This needs the record's final id, which a new application has only from here on. The
      // pictures sent stand for the full set, not for an addition.
      replaceAttachments(platform, record.id, pictureDatas)
      // Only submitting leaves a step in the history; saving a draft does not.
      if (state === teamState.submitted) note(platform, record, steps.submitted, user.userCnName)
      return envelope(null, 200)
    }),
    '/travel/teamBuilding/detail': asks(['id'], ({ id }, member: Member) =>
      resultEnvelope(findOwn(member, id) ?? null),
    ),
    '/travel/teamBuilding/remove': asks(['id'], ({ id }, member: Member) => {
      const own = findOwn(member, id)
      if (!own || !EDITABLE.includes(own.state)) return resultEnvelope(null, 500, '该申请不能删除')
      // The container is held, not its list, because the filtered list has to be put back into the
      // shared state.
      const kept = teamBuildingOf(member.platform)
      kept.applications = kept.applications.filter((one) => one !== own)
      return resultEnvelope(null)
    }),
    '/travel/teamBuilding/getFileInfo': asks(['id'], ({ id }, member: Member) =>
      resultEnvelope(
        findOwn(member, id)
          ? attachmentsOf(member.platform, id).map((file) => ({
              url: file.orginalFilePath,
              fileEncode: file.url,
            }))
          : [],
      ),
    ),
    '/travel/teamBuilding/myPage': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize'],
      ({ cid, userId, ...part }, { platform }) =>
        page(
          teamBuildingOf(platform).applications.filter((one) => one.cid === cid && one.userId === userId),
          part,
        ),
    ),
    '/travel/teamBuilding/changeState': asks(['id', 'state'], ({ id, state }, member: Member) => {
      // The wanted state picks the rule, and the rule names the states it may start from. A
      // confirmed activity cannot go straight to over: it must become full first. A state without
      // a rule gives undefined and is refused in the same way.
      const [own, move] = [findOwn(member, id), moves[Number(state)]]
      if (!own || !move?.from.includes(own.state)) return refused('申请状态已变化，请刷新')
      own.state = Number(state)
      note(member.platform, own, move.step, member.user.userCnName)
      // Those with a live sign-up are told only when the activity is cancelled, not when it is
      // closed or over.
      if (own.state === teamState.cancelled) tellOff(member, own)
      return envelope(null, 200)
    }),

    '/travel/teamBuildingActivity/getBuildingActivityList': asks(
      ['cid', 'pageNum', 'pageSize'],
      ({ cid, ...part }, { platform }: Member) =>
        numberedPage(
          teamBuildingOf(platform)
            .applications.filter(
              (one) => one.cid === cid && [teamState.confirmed, teamState.isFull].includes(one.state as 2),
            )
            .map((one) => ({ id: one.id, ...activityOf(one), isFinish: isOpen(one) ? 0 : 1 })),
          part,
        ),
    ),
    '/travel/teamBuildingActivity/getSignUpActivitys': asksAs('userId', [], (query, { platform }) =>
      envelope(
        teamBuildingOf(platform)
          .signUps.filter(
            (one) =>
              one.userId === query.userId &&
              (query.activityIds as unknown[]).map(String).includes(one.activityId),
          )
          .map(({ activityId, state }) => ({ activityId, state })),
      ),
    ),
    '/travel/teamBuildingActivity/getSignUpActivityPageForApp': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize'],
      ({ userId, ...part }, member) =>
        numberedPage(
          teamBuildingOf(member.platform).signUps.flatMap((one) => {
            // False for other people's sign-ups and undefined when the activity is not in this
            // company; both are left out of the page.
            const activity = one.userId === userId && find(member, one.activityId)
            // The id is that of the sign-up, not of the activity; cancelSignUp needs both.
            const { id, activityId, state } = one
            return activity ? { ...activityOf(activity), id, activityId, state } : []
          }),
          part,
        ),
    ),
    '/travel/teamBuildingActivity/signUpActivity': asksAs('userId', ['activityId'], (entry, member) => {
      checkShape(entry, shapes.signUp)
      const { activityId, userId } = entry
      const activity = find(member, activityId)
      if (!activity || !isOpen(activity)) return refused('报名已截止')
      // Only a live sign-up counts as a duplicate, so somebody who cancelled or was refused may
      // sign up again while the activity is open.
      if (signUpsAt(member, activityId).some((one) => one.userId === userId && isLive(one)))
        return refused('您已报名')
      signUp(member.platform, activity, userId)
      return envelope(null, 200)
    }),
    '/travel/teamBuildingActivity/cancelSignUp': asksAs('userId', ['activityId', 'id'], (query, member) => {
      // The sign-up must belong to both the activity and the user and must still wait. One that
      // was not found fails the same comparison, so no separate check is needed.
      const own = signUpsAt(member, query.activityId).find(({ id }) => id === query.id)
      if (own?.userId !== query.userId || own.state !== signUpState.waiting)
        return refused('报名已审核，不能取消')
      own.state = signUpState.cancelled
      return envelope(null, 200)
    }),
    /** Names those who still wait for the organiser. */
    '/travel/teamBuildingActivity/getNotApprovalActivity': asks(['id'], ({ id }, member: Member) =>
      envelope(
        findOwn(member, id)
          ? signUpsAt(member, id)
              .filter(({ state }) => state === signUpState.waiting)
              .map(({ userName }) => userName)
              .join('、')
          : '',
      ),
    ),
    '/travel/teamBuildingActivity/getSignUpUsers': asks(
      ['activityId', 'state', 'keyWord'],
      ({ activityId, state, keyWord }, member: Member) =>
        envelope(
          findOwn(member, activityId)
            ? signUpsAt(member, activityId).filter(
                (one) =>
                  one.state === Number(state) &&
                  (one.userName.includes(keyWord) || one.deptName.includes(keyWord)),
              )
            : [],
        ),
    ),
    '/travel/teamBuildingActivity/sureApproval': asks(['activityId', 'state'], (query, member: Member) => {
      const userIds = (query.userIds as unknown[]).map(String)
      // Anyone who is no longer waiting is left out here, which the count in the next check turns
      // into a refusal.
      const chosen = signUpsAt(member, query.activityId).filter(
        (one) => userIds.includes(one.userId) && one.state === signUpState.waiting,
      )
      // It is all or nothing: with three users named and two still waiting, 2 is less than 3 and
      // nobody's state changes. An empty choice is refused as well.
      if (!findOwn(member, query.activityId) || !userIds.length || chosen.length < userIds.length)
        return refused('报名信息已变化，请刷新')
      for (const one of chosen) one.state = Number(query.state)
      return envelope(null, 200)
    }),
    /** Those that were booked under this number. */
    '/travel/teamBuildingActivity/getBuildingOrderPageForApp': asks(
      ['cid', 'bookedPhone', 'pageNum', 'pageSize'],
      ({ cid, bookedPhone, model, ...part }, { platform, user }: Member) =>
        envelope(
          numberedPage(
            teamBuildingOf(platform).orders.filter(
              (one) =>
                one.cid === cid &&
                one.bookedPhone === bookedPhone &&
                bookedPhone === user.mobilePhone &&
                one.isOld === (model === 'his'),
            ),
            part,
          ),
        ),
    ),
  },
  everyone: {
    'GET /travel/team/activity.svg': () =>
      new File(
        'image/svg+xml',
        '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 200"><rect width="320" height="200" fill="#dcebff"/><circle cx="250" cy="52" r="22" fill="#ffd27a"/><path d="M0 200 92 84l54 62 44-44 130 98z" fill="#5b9bea"/></svg>',
      ),
    /** Who runs the activities decides about all that were submitted: `{"isRefused":true,"remark":"…"}`, or an empty body. */
    '/sandbox/team-building'(text: string, { platform }) {
      // An empty body is read as an empty object, which leaves isRefused false and so confirms
      // everything that waits.
      const { isRefused = false, remark = '' } = JSON.parse(text || '{}') as {
        isRefused?: boolean
        remark?: string
      }
      // The list is fixed before any state changes, so it still holds the decided applications
      // when their ids are returned at the end.
      const waiting = teamBuildingOf(platform).applications.filter(
        ({ state }) => state === teamState.submitted,
      )
      for (const one of waiting) {
        one.state = isRefused ? teamState.refused : teamState.confirmed
        // The remark is passed on for agreement as well as refusal, and is empty when none was
        // sent.
        note(platform, one, isRefused ? steps.refused : steps.agreed, '活动运营', remark)
      }
      return new File('application/json', JSON.stringify(waiting.map(({ id }) => id)))
    },
  },
}
