import {
  applicationsOf,
  applicationState,
  newApplication,
  stamp,
  type Application,
} from '../state/applications.ts'
import { memory, type Platform } from '../state/platform.ts'

/** While a change is judged, the application as it was stays here. */
const inForceOf = memory(() => new WeakMap<Application, Application>())

function replace(platform: Platform, old: Application, fresh: Application): void {
  const all = applicationsOf(platform)
  all[all.indexOf(old)] = fresh
}

/** Without anybody to judge it, a change takes effect at once. */
export function change(platform: Platform, old: Application, changes: object, isJudged: boolean): void {
  const { id, travelApplyNum, cid, userId, user, createDate } = old
  const state = isJudged ? applicationState.inReview : applicationState.inEffect
  const own = { id, travelApplyNum, cid, userId, user, createDate, state, submitDate: stamp() }
  const fresh = newApplication(old, changes, own)
  if (isJudged) inForceOf(platform).set(fresh, old)
  replace(platform, old, fresh)
}

const inForce = (platform: Platform, application: Application): Application | undefined =>
  application.state === applicationState.inReview ? inForceOf(platform).get(application) : undefined

export const hasPendingChange = (platform: Platform, application: Application): boolean =>
  !!inForce(platform, application)

/** False when no change waits to be judged. */
export function dropChange(platform: Platform, changed: Application): boolean {
  const old = inForce(platform, changed)
  if (old) replace(platform, changed, old)
  return !!old
}
