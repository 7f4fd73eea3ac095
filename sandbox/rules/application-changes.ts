import { applicationsOf, applicationState, type Application } from '../state/applications.ts'
import { memory, type Platform } from '../state/platform.ts'

/** While a change is judged, the application as it was stays here. */
const inForceOf = memory(() => new WeakMap<Application, Application>())

function replace(platform: Platform, old: Application, fresh: Application): void {
  const all = applicationsOf(platform)
  all[all.indexOf(old)] = fresh
}

/** Without anybody to judge it, a change takes effect at once. */
export function change(platform: Platform, old: Application, changes: object, isJudged: boolean): void {
  const fresh: Application = { ...old, ...changes, state: applicationState.inReview }
  if (isJudged) inForceOf(platform).set(fresh, old)
  else Object.assign(fresh, { state: applicationState.inEffect, changeReason: '' })
  replace(platform, old, fresh)
}

/** False when no change waits to be judged. */
export function dropChange(platform: Platform, changed: Application): boolean {
  const old = changed.state === applicationState.inReview && inForceOf(platform).get(changed)
  if (old) replace(platform, changed, old)
  return !!old
}
