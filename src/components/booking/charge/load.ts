import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { User } from '@/api/records/people'
import { existing } from '@/api/refusal'
import { readCityLimit, type Route } from '@/components/booking/city-limit'
import { costsOf, type CostShare } from '@/components/cost-center-switch/cost-shares'
import { loginContext } from '@/session'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { findRank } from '@/utils/login/login-context'
import { retryOnce } from '@/utils/retry-once'
import { initSensitiveWord } from '@/utils/sensitivewordfilter'
import { hasOwnData, type ChargedForm } from './charged-form'

interface Trip<Form> extends Route {
  /** Not for the person who books, or not only. */
  isBookOther: boolean
  settings(): Promise<Form extends ChargedForm ? Form['settings'] : never>
}

/** Everything that the form needs; only what depends on another answer waits for it. `others`: what only its kind asks. */
export async function loadCharge<Form extends ChargedForm>(
  form: Form,
  trip: Trip<Form>,
  others: (() => unknown)[] = [],
): Promise<void> {
  const { userId } = loginContext()
  const questions: (() => unknown)[] = [
    async () => (form.settings = await trip.settings()),
    async () => (form.userInfo = (await read.getUserByIdUser({ userId })) ?? undefined),
    () => readRank(form, trip.isBookOther),
    async () => (form.cityLimit = await readCityLimit(form.application, trip)),
    () => form.application?.id && readApplication(form),
    initSensitiveWord,
    ...others,
  ]
  // They are many: on a bad line one of them gets lost nearly each time.
  await Promise.all(questions.map((ask) => retryOnce(async () => ask())))
  if (!hasOwnData(form)) return
  form.isShareCost = form.settings.isShareCost
  await readOwnCosts(form)
}

/** For others, the last traveller's counts. People without a rank are free to book. */
async function readRank(form: ChargedForm, isBookOther: boolean): Promise<void> {
  const { loginOrgId: cid } = loginContext()
  const id = isBookOther ? form.travelApplyUsers.at(-1)?.rankId : await findRank()
  form.rank = isNullOrUndefined(id)
    ? { id: '', isApplyRelation: 0 }
    : ((await read.getRankById({ cid, id })) ?? undefined)
}

/** The form has rows of lists; costs, and the papers of those who travel, stand in the whole record. */
export async function readApplication(form: ChargedForm): Promise<void> {
  const data = existing(await read.getTravelApply({ id: form.application!.id! }))
  form.application = data
  form.travelApplyUsers = form.travelApplyUsers.map((chosen) => ({
    ...data.travelApplyUsers?.find(({ userId }) => looseEqual(userId, chosen.userId)),
    ...chosen,
  }))
  form.isShareCost = isOn(data.isCostShare)
  form.costShareList = sharesOf(data, form.travelApplyUsers)
}

function sharesOf(
  { travelApplyDetail, isCostShare }: TravelApply,
  travellers: readonly Traveller[],
): CostShare[] {
  const isShared = isOn(isCostShare)
  const ids = travellers.map(({ userId }) => String(userId))
  return (travelApplyDetail ?? [])
    .map(({ costCenterId, costCenterName, percent, userId = '' }) => ({
      costCenterId,
      costCenterName,
      percentage: isShared ? Number(percent) || 0 : 100,
      userId: String(userId ?? ''),
    }))
    .filter(({ userId }) => isShared || userId.split(',').some((id) => ids.includes(id)))
}

/** Each traveller's cost centre stands in his or her own record. */
async function readOwnCosts(form: ChargedForm): Promise<void> {
  const users = await Promise.all(form.travelApplyUsers.map(({ userId }) => read.getUser(userId)))
  form.travelApplyUsers = users.map((user, at): Traveller => ({
    ...form.travelApplyUsers[at]!,
    ...costOf(user),
  }))
  form.costShareList = costsOf(form.travelApplyUsers, form.isShareCost)
}

const costOf = (user: User | null) =>
  user && { costCenterId: user.costCenterId, costCenterName: user.costCenterName }
