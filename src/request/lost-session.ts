import { paths } from './paths'
import { withoutQuery } from './texts'

/** Calls that need no session, or that end or begin one. Some say by "not logged in" no more than that nobody is. */
const WITHOUT_SESSION = [
  paths.userCentreLogout,
  paths.userCentreContext,
  paths.userCentreUnits,
  paths.userCentreUnitNames,
  paths.userCentreSms,
  paths.userCentreSession,
  paths.userCentrePicture,
  paths.login,
  paths.loginContext,
  paths.logout,
  paths.serviceConfig,
  paths.security,
  paths.flowConfig,
  // Older platforms answer these.
  '/travel/user/login',
  '/travel/travelmanagement/isNationalSecretOpen',
  '/weather/weatherInfo',
]

/** Routing changes what stands in front of a path. */
export function needsSession(url: string): boolean {
  const path = withoutQuery(url).replace('/travel/grey/', '/travel/')
  return !WITHOUT_SESSION.some((one) => path.endsWith(one))
}

/** How the user centre refuses whoever has no session any more, whatever was asked: without a status, a code or words. */
export const saysLoggedOut = (answer: unknown): boolean =>
  Number((answer as { notLogin?: number | string } | null | undefined)?.notLogin) === 1
