import httpService from '@/api'
import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { User } from '@/api/records/people'
import { codeIs } from '@/api/result'
import { costsOf, type CostShare } from '@/components/cost-center-switch/cost-shares'
import { loginContext } from '@/session'
import { orderTypeId } from '@/utils/common'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { retryOnce } from '@/utils/retry-once'
import { initSensitiveWord } from '@/utils/sensitivewordfilter'
import { readSettings } from '@/utils/settings'
import { hasOwnData, isAsked, parameters, type FlightOrderForm, type ReasonField } from './order-form'

/** Everything that the form needs; only what depends on another answer waits for it. */
export async function loadOrder(form: FlightOrderForm): Promise<void> {
  const { loginOrgId: cid, userId } = loginContext()
  const questions: (() => unknown)[] = [
    async () => {
      form.settings = await readSettings(parameters)
      if (form.settings.isInsured) form.insurance = (await read.getInsureInfoList({ cid }))?.[0]
    },
    async () => (form.userInfo = (await read.getUserByIdUser({ userId })) ?? undefined),
    () => readRank(form),
    () => readCityLimit(form),
    () => readReasons(form),
    () => form.application?.id && readApplication(form),
    () => form.isInter && readPassports(form),
    initSensitiveWord,
  ]
  // They are many: on a bad line one of them gets lost nearly each time.
  await Promise.all(questions.map((ask) => retryOnce(async () => ask())))
  if (!hasOwnData(form)) return
  form.isShareCost = form.settings.isShareCost
  await readOwnCosts(form)
}

/** For others, the last traveller's counts. People without a rank are free to book. */
async function readRank(form: FlightOrderForm): Promise<void> {
  const { loginOrgId: cid, rankId } = loginContext()
  const { isBookOther, passengers } = form.search
  const id = isBookOther ? passengers.at(-1)?.rankId : rankId
  form.rank = isNullOrUndefined(id)
    ? { id: '', isApplyRelation: 0 }
    : ((await read.getRankById({ cid, id })) ?? undefined)
}

async function readCityLimit(form: FlightOrderForm): Promise<void> {
  const { application, search } = form
  if (!application?.id || !looseEqual(application.billType, 1)) return
  const { from, to } = search
  const answer = await httpService.isLimitCityForSubmitOrder({
    cid: loginContext().loginOrgId,
    applyId: application.id,
    dCityName: from.cityName || from.city,
    dCityId: from.code || from.cityCode,
    aCityName: to.cityName || to.city,
    aCityId: to.code || to.cityCode,
    typeId: orderTypeId.flight,
  })
  form.cityLimit = codeIs(answer, 0) ? Number(answer.data) || 0 : 0
}

const lists: Record<ReasonField | 'special', string> = {
  tiqian: 'NO_DUE_REASON',
  zuidi: 'NO_LOWEST_REASON',
  chaobiao: 'FLIGHT_STANDARD_REASON',
  special: 'FLIGHT_SPEN_STANDARD_REASON',
  emergencyResaon: 'FLIGHT_EMERGENCY_REASON',
}
/** Abroad, these have lists of their own. */
const hasTwin = ['tiqian', 'zuidi', 'chaobiao']

async function readReasons(form: FlightOrderForm): Promise<void> {
  const cid = loginContext().loginOrgId
  const asked = Object.entries(lists).filter(([name]) =>
    isAsked[name === 'special' ? 'chaobiao' : (name as ReasonField)](form),
  )
  await Promise.all(
    asked.map(async ([name, list]) => {
      const paramName = form.isInter && hasTwin.includes(name) ? `INTER_${list}` : list
      const data = await read.getReasonList({ cid, paramName })
      form.reasonLists[name as ReasonField] = data ?? []
    }),
  )
}

/** The record in the search is a row of a list; costs stand in the whole one. */
export async function readApplication(form: FlightOrderForm): Promise<void> {
  const data = await read.getTravelApply({ id: form.application!.id! })
  if (!data?.id) throw data
  form.application = data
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
async function readOwnCosts(form: FlightOrderForm): Promise<void> {
  const users = await Promise.all(form.travelApplyUsers.map(({ userId }) => read.getUser(userId)))
  form.travelApplyUsers = users.map((user, at): Traveller => ({
    ...form.travelApplyUsers[at]!,
    ...costOf(user),
  }))
  form.costShareList = costsOf(form.travelApplyUsers, form.isShareCost)
}

const costOf = (user: User | null) =>
  user && { costCenterId: user.costCenterId, costCenterName: user.costCenterName }

const PASSPORT = 3

/** Who flies abroad does so by passport, under the name that stands there. */
async function readPassports(form: FlightOrderForm): Promise<void> {
  const cid = loginContext().loginOrgId
  form.travelApplyUsers = await Promise.all(
    form.travelApplyUsers.map(async (traveller) => {
      const data = await read.getIdentificationByUserId({ userId: traveller.userId, cid })
      const passport = data?.identificationInfo?.find(({ idType }) => looseEqual(idType, PASSPORT))
      return { ...traveller, ...data?.userInfo, ...passport, userId: traveller.userId }
    }),
  )
}
