/*
 * Fills the form of a travel application, new or stored, by handing partial answers to fill as
 * they become known. A new form takes them in whatever order they arrive. A stored one waits for
 * the record, the user and the settings, then looks up the travel type that the record names.
 */
import httpService from '@/api'
import type { Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { User } from '@/api/records/people'
import { codeIs } from '@/api/result'
import type { ApplyForm } from '@/components/application/apply-form'
import { findTravelTypes, travelTypeChosen } from '@/components/application/choices'
import { sharesOf } from '@/components/application/cost-shares'
import type { ApplyKind } from '@/components/application/kinds'
import { toForm } from '@/components/application/record'
import { readApplySettings } from '@/components/application/settings'
import { loginContext } from '@/session'
import { initSensitiveWord } from '@/utils/sensitivewordfilter'

type Fill = (answer: Partial<ApplyForm>) => void

/** Everything that a new form can be filled from is asked for at once; the person types meanwhile. */
export async function prepareNew(form: ApplyForm, kind: ApplyKind, fill: Fill): Promise<void> {
  const cid = loginContext().loginOrgId
  // One failure rejects the whole, but the other requests go on and may still call fill
  // afterwards.
  await Promise.all([
    getLoginUser().then((userInfo) => {
      const travelApplyUsers = [travellerOf(userInfo)]
      fill({ userInfo, travelApplyUsers, costShareList: sharesOf(travelApplyUsers) })
    }),
    initSettings(cid, fill),
    // With one kind of trip there is nothing to choose.
    findTravelTypes(cid, kind.applyType).then(([type, ...others]) => {
      // Two or more types, or none, leave the choice open.
      if (type && !others.length) fill(travelTypeChosen(form, type))
    }),
    initSensitiveWord(),
  ])
}

export async function openStored(id: Id, kind: ApplyKind, fill: Fill): Promise<void> {
  const [{ data: stored }, userInfo] = await Promise.all([
    httpService.getTravelApply({ id }),
    getLoginUser(),
    initSettings(loginContext().loginOrgId, fill),
    initSensitiveWord(),
  ])
  if (!stored?.id) throw stored
  // The settings were filled in before this point, so where both carry a field, the record's value
  // comes later.
  fill({ userInfo, ...toForm(stored) })
  // The types are those of the record's own company, not of the login. Ids are compared as text,
  // so 7 matches '7'; without a match tripSelectItem isn't filled here.
  const type = (await findTravelTypes(stored.cid!, kind.applyType)).find(
    ({ id: typeId }) => String(typeId) === String(stored.travelTypeId),
  )
  if (type) fill({ tripSelectItem: type })
}

async function initSettings(cid: Id, fill: Fill): Promise<void> {
  const settings = await readApplySettings(cid)
  fill({ settings, isShareCost: settings.isShareCost })
}

/** Nobody else's record may stand in for the applicant's. */
async function getLoginUser(): Promise<User> {
  const { userId } = loginContext()
  const answer = await httpService.getUserByIdUser<User>({ userId })
  if (!codeIs(answer, 0) || !answer.data?.userId) throw answer
  return answer.data
}

/**
 * A copy, so that setting a field on the traveller leaves userInfo alone.
 */
const travellerOf = (user: User): Traveller => ({ ...user })
