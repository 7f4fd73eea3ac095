import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { read } from '@/api/read'
import type { SessionContext } from '@/api/records/login'
import type { Rank, User } from '@/api/records/people'
import { unlessBusy } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { globalData } from '@/global-data'
import {
  getLoginContextSync,
  loginContext,
  ownerOfSession,
  storeLoginContext,
  type LoginContext,
  type StoredLogin,
} from '@/session'
import { retryOnce } from '@/utils/retry-once'
import { centreToken } from './centre-token'

/** The logged-in user as the platform describes it. */
type UserVO = Record<string, unknown> & { userId?: string | number }

const text = (value: unknown): string | undefined =>
  value === undefined || value === null || value === '' ? undefined : String(value)

/** Turns the platform's login context, or a record that holds only its `userVO`, into the stored session. */
export function loginContextAdpate({ userVO }: { userVO: UserVO }): StoredLogin {
  const orgId = text(userVO.loginOrgId) ?? text(userVO.cid) ?? ''
  const orgName = text(userVO.loginOrgName) ?? text(userVO.company)
  const context: LoginContext = {
    userId: text(userVO.userId) ?? '',
    loginOrgId: orgId,
    loginOrgName: orgName,
    userName: text(userVO.userName),
    userCode: text(userVO.userCode),
    userCnName: text(userVO.userCnName),
    userDisplayName: text(userVO.userDisplayName) ?? text(userVO.userCnName),
    mobilePhone: text(userVO.mobilePhone),
    rankId: text(userVO.rankId),
    customer: text(userVO.customer) ?? sysConfigTravel.customer,
    compId: text(userVO.compId) ?? orgId,
    compName: text(userVO.compName) ?? orgName,
    companyId: text(userVO.companyId) ?? orgId,
    costCenterId: text(userVO.costCenterId),
    loginKey: text(userVO.loginKey),
    retTokenId: text(userVO.retTokenId),
    rtqUserId: text(userVO.rtqUserId),
    rtqLoginOrgId: text(userVO.rtqLoginOrgId),
    flightSrc: text(userVO.flightSrc),
    hotelSrc: text(userVO.hotelSrc),
    internationalHotelSrc: text(userVO.internationalHotelSrc),
    trainSrc: text(userVO.trainSrc),
  }
  return { LoginContext: context }
}

/**
 * The session of the person whom the platform names now. What only a login tells stays as it was; where accounts live in
 * the user centre, the workflow engine goes by the centre's unit, and the centre is asked for it.
 */
export async function sessionOf(userVO: UserVO): Promise<StoredLogin> {
  const { LoginContext } = loginContextAdpate({ userVO })
  const before = getLoginContextSync()
  const isSamePerson = before?.LoginContext.userId === LoginContext.userId
  const isSameUnit = isSamePerson && before?.LoginContext.loginOrgId === LoginContext.loginOrgId
  if (isSamePerson) LoginContext.loginKey = before?.LoginContext.loginKey
  if (isSameUnit)
    for (const name of ['rankId', 'rtqUserId', 'rtqLoginOrgId', 'retTokenId'] as const)
      LoginContext[name] ??= before?.LoginContext[name]
  if (!globalData.rtqMicroName) return { LoginContext }

  const token = centreToken()
  LoginContext.rtqUserId ??= LoginContext.userId
  LoginContext.rtqLoginOrgId ??= await findCentreUnit(token).catch(() => undefined)
  return { LoginContext, ...(isSamePerson && before?.newToken && { newToken: token || before.newToken }) }
}

/**
 * A session outlives promotions and telephone numbers: by the rank people book, and by the number their orders are found.
 * Whatever tells of them as they are now, `owner`'s, corrects it.
 */
export function keepUpToDate(
  now: Partial<Pick<User, 'rankId' | 'mobilePhone'>> | null | undefined,
  owner: string,
): void {
  const stored = getLoginContextSync()
  if (!stored || ownerOfSession() !== owner) return
  const { rankId, mobilePhone } = stored.LoginContext
  const known = {
    rankId: text(now?.rankId) ?? rankId,
    mobilePhone: text(now?.mobilePhone) ?? mobilePhone,
  }
  if (known.rankId === rankId && known.mobilePhone === mobilePhone) return
  storeLoginContext({ ...stored, LoginContext: { ...stored.LoginContext, ...known } })
}

/** The record of whoever is logged in. */
export async function readOwnRecord(): Promise<User | null> {
  const owner = ownerOfSession()
  const user = await read.getUserByIdUser({ userId: loginContext().userId })
  keepUpToDate(user, owner)
  return user ?? null
}

/**
 * The rank of whoever is logged in; undefined for people who have none. Many platforms tell it in the person's record alone,
 * and that only to somebody who is in: so the session is stored by then. It may still lack the rank where that answer was
 * lost, or where an older version of the app has stored it. Without one every cabin is above the standard, and people are
 * free to book: whoever goes by it asks here.
 */
export async function findRank(): Promise<string | undefined> {
  const { userId, rankId } = loginContext()
  if (!userId || rankId) return rankId
  return text((await retryOnce(readOwnRecord))?.rankId)
}

/** What that rank says of bookings. People without one, for whom it is null, are free to book. */
export async function readOwnRank(): Promise<Rank | null> {
  const id = await findRank()
  return (id && (await read.getRankById({ id, cid: loginContext().loginOrgId }))) || null
}

/** The same for whoever reads the person's `record` meanwhile: it may tell that the rank is another one since the login. */
export async function readRankOfToday(record: Promise<unknown>): Promise<Rank | null> {
  const { rankId } = loginContext()
  const [known] = await Promise.all([readOwnRank(), record.catch(() => {})])
  return loginContext().rankId === rankId ? known : readOwnRank()
}

async function findCentreUnit(token: string): Promise<string | undefined> {
  if (!token) return undefined
  const answer = await retryOnce(() => httpService.getContextRtq(token))
  return codeIs(answer, 0) ? text(answer.data?.loginOrgId) : undefined
}

/**
 * The session that the user centre renewed for the chosen unit. The centre may name no more than the person and the
 * company: rank, department and all else are the platform's to tell. Nothing where that knows nobody.
 */
export async function builderRTQLoginContext(
  renewed: LoginContext,
  { newToken }: { newToken?: string },
  unit: string,
): Promise<StoredLogin | undefined> {
  const known = await retryOnce(askWhoIsIn)
  if (!known) return undefined
  const ofCentre = { rtqUserId: renewed.userId, rtqLoginOrgId: unit }
  const userVO = { ...ofCentre, ...known, ...renewed }
  return { ...loginContextAdpate({ userVO }), newToken }
}

/** Who is logged in, if anybody. Rejects where the platform is busy: that ends no session. */
export async function askWhoIsIn(): Promise<SessionContext['userVO']> {
  return unlessBusy(await httpService.getLoginContext())?.userVO
}
