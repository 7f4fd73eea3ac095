import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { Rank, User } from '@/api/records/people'
import { existing } from '@/api/refusal'
import { readCityLimit, type Route } from '@/components/booking/city-limit'
import { costsOf, type CostShare } from '@/components/cost-center-switch/cost-shares'
import { loginContext } from '@/session'
import { ask } from '@/utils/asked'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { findRank, readOwnRecord } from '@/utils/login/login-context'
import { withLoading } from '@/utils/ModalsManager'
import { askAbout } from '@/utils/person-record'
import { retryOnce } from '@/utils/retry-once'
import { initSensitiveWord } from '@/utils/sensitivewordfilter'
import { hasOwnData, isEmergency, type ChargedForm } from './charged-form'

interface Trip<Form> extends Route {
  /** Not for the person who books, or not only. */
  isBookOther: boolean
  /** A ticket is changed: its application may give way to the new day. */
  isChange?: boolean
  settings(): Promise<Form extends ChargedForm ? Form['settings'] : never>
}

/**
 * Everything that shapes the form; only what depends on another answer waits for it. `others`: what only its kind asks. For the
 * company's word on cities and on texts 提交订单 waits, and nobody else.
 */
export async function loadCharge<Form extends ChargedForm>(
  form: Form,
  trip: Trip<Form>,
  others: (() => unknown)[] = [],
): Promise<void> {
  const { kind, from, to, isBookOther, isChange } = trip
  form.route = { kind, from, to }
  initSensitiveWord()
  form.cityRule = ask(() => retryOnce(() => readLimit(form, form.application)))
  // Whoever books for an application needs no rank.
  const rank = !form.application?.id || isChange ? ask(() => readRank(form, isBookOther)) : undefined
  const questions: (() => unknown)[] = [
    async () => (form.settings = await trip.settings()),
    async () => (form.userInfo = (await readOwnRecord()) ?? undefined),
    async () => form.application?.id && chargeTo(form, await findApplication(form.application.id)),
    ...others,
  ]
  // They are many: on a bad line one of them gets lost nearly each time.
  await Promise.all(questions.map((question) => retryOnce(async () => question())))
  // Nor does anybody in an emergency.
  if (rank && (isChange || !isEmergency(form))) form.rank = (await rank.known()) ?? undefined
  if (!hasOwnData(form)) return
  form.isShareCost = form.settings.isShareCost
  await readOwnCosts(form)
}

/** For others, the last traveller's counts. People without a rank are free to book. */
async function readRank(form: ChargedForm, isBookOther: boolean): Promise<Rank | null> {
  const { loginOrgId: cid } = loginContext()
  const id = isBookOther ? form.travelApplyUsers.at(-1)?.rankId : await findRank()
  return isNullOrUndefined(id) ? { id: '', isApplyRelation: 0 } : read.getRankById({ cid, id })
}

/** In an emergency nobody is held to the cities of an application, and its order may belong to one by now. */
export const readLimit = async (form: ChargedForm, application: TravelApply | undefined): Promise<number> =>
  isEmergency(form) || !form.route ? 0 : readCityLimit(application, form.route)

/** Asked when the form opens; whoever sends the order waits for it. */
export async function knownCityLimit(form: ChargedForm): Promise<number> {
  const { cityRule } = form
  if (cityRule) Object.assign(form, { cityLimit: await withLoading(cityRule.known()), cityRule: undefined })
  return form.cityLimit
}

/** Lists have rows of it; costs, and the papers of those who travel, stand in the whole record. */
export const findApplication = async (id: Id): Promise<TravelApply> =>
  existing(await read.getTravelApply({ id }))

/** Who pays for a traveller is the application's word, whatever stood there before. */
export function chargeTo(form: ChargedForm, application: TravelApply): void {
  form.application = application
  form.travelApplyUsers = form.travelApplyUsers.map((chosen) => {
    const known = application.travelApplyUsers?.find(({ userId }) => looseEqual(userId, chosen.userId))
    return { ...known, ...chosen, ...costOf(known) }
  })
  form.isShareCost = isOn(application.isCostShare)
  form.costShareList = sharesOf(application, form.travelApplyUsers)
}

/**
 * Another application comes with its costs and its word on cities, or not at all: the order would go out under the new one,
 * and be charged to the department of the old one. `more`: what else depends on it.
 */
export async function changeApplication(
  form: ChargedForm,
  { id }: TravelApply,
  more?: (application: TravelApply) => Promise<unknown>,
): Promise<void> {
  const application = await retryOnce(() => findApplication(id!))
  const [cityLimit] = await Promise.all([
    retryOnce(() => readLimit(form, application)),
    more && retryOnce(() => more(application)),
  ])
  chargeTo(form, application)
  Object.assign(form, { cityLimit, cityRule: undefined })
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

/** Each traveller's cost centre stands in his or her own record; of whoever has none, the list of people tells it. */
async function readOwnCosts(form: ChargedForm): Promise<void> {
  const users = await Promise.all(
    form.travelApplyUsers.map((one) => askAbout(one, () => read.getUser(one.userId))),
  )
  form.travelApplyUsers = users.map((user, at): Traveller => ({
    ...form.travelApplyUsers[at]!,
    ...costOf(user),
  }))
  form.costShareList = costsOf(form.travelApplyUsers, form.isShareCost)
}

const costOf = (user?: Pick<User, 'costCenterId' | 'costCenterName'> | null) =>
  user?.costCenterId ? { costCenterId: user.costCenterId, costCenterName: user.costCenterName } : undefined
