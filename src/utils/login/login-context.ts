import type { LoginContext, StoredLogin } from '@/session'

/** The logged-in user as the platform describes it. */
export type UserVO = Record<string, unknown> & { userId?: string | number }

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
    customer: text(userVO.customer),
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

/** The same for a session that the user centre renewed for the chosen unit. */
export async function builderRTQLoginContext(
  renewed: LoginContext,
  data: { newToken?: string },
): Promise<StoredLogin> {
  const { LoginContext } = loginContextAdpate({ userVO: { ...renewed } })
  return { LoginContext, newToken: data.newToken }
}
