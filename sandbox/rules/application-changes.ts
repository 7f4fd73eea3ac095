/*
 * Puts a changed application in the place of the old one in the list and, while the change is
 * judged, remembers the old one so that it can come back. The two are tied by a weak map keyed by
 * the new object, and that entry counts only while the new object is in review. Dropping a change
 * puts the old object and its attachments back and closes the log entry; agreement needs nothing
 * undone.
 */
import type { Member } from '../area.ts'
import { applicationsOf, applicationState, newApplication, type Application } from '../state/applications.ts'
import { attachmentsOf, replaceAttachments, setAttachments, type Attachment } from '../state/attachments.ts'
import { changeStatus, closeChange, logChange } from '../state/change-log.ts'
import { stamp } from '../state/clock.ts'
import { logEnd, verdict } from '../state/flows.ts'
import { memory, type Platform } from '../state/platform.ts'
import { findOwnApplication, type Sent } from './applications.ts'
import { hasSubsidy } from './clock-ins.ts'

interface InForce {
  application: Application
  attachments: Attachment[]
}

/** While a change is judged, the application as it was stays here. */
const inForceOf = memory(() => new WeakMap<Application, InForce>())

/**
 * Matches by identity, so `old` must be the very object in the list, not a copy: for a copy
 * `indexOf` gives -1 and the list stays as it was.
 */
function replace(platform: Platform, old: Application, fresh: Application): void {
  const all = applicationsOf(platform)
  all[all.indexOf(old)] = fresh
}

/** Without anybody to judge it, a change takes effect at once. */
export function change(platform: Platform, old: Application, sent: Sent, isJudged: boolean): void {
  // What is reimbursed the platform knows itself; clients mean something else by this field.
  const { pictureData, isChangeAccountFile, orderReimburseStatus: _, ...changes } = sent
  const { id, travelApplyNum, cid, userId, user, createDate } = old
  const state = isJudged ? applicationState.inReview : applicationState.inEffect
  const own = { id, travelApplyNum, cid, userId, user, createDate, state, submitDate: stamp() }
  const fresh = newApplication(old, changes, own)
  // Read before the files are replaced below, since these are what `dropChange` gives back.
  const attachments = attachmentsOf(platform, id)
  if (isJudged) inForceOf(platform).set(fresh, { application: old, attachments })
  if (isChangeAccountFile) replaceAttachments(platform, id, pictureData ?? [])
  replace(platform, old, fresh)
  logChange(platform, id, old, fresh)
  if (!isJudged) closeChange(platform, id, changeStatus.inEffect)
}

/**
 * An application in review for the first time has no entry, so it gives undefined just like one
 * that isn't in review. An entry left over after agreement is ignored because the state has moved
 * on.
 */
const inForce = (platform: Platform, application: Application): InForce | undefined =>
  application.state === applicationState.inReview ? inForceOf(platform).get(application) : undefined

export const hasPendingChange = (platform: Platform, application: Application): boolean =>
  !!inForce(platform, application)

/** False when no change waits to be judged. */
export function dropChange(
  platform: Platform,
  changed: Application,
  as: typeof changeStatus.rejected | typeof changeStatus.withdrawn,
): boolean {
  const old = inForce(platform, changed)
  if (!old) return false
  replace(platform, changed, old.application)
  setAttachments(platform, changed.id, old.attachments)
  closeChange(platform, changed.id, as)
  return true
}

export function withdrawChange(member: Member, id: string): boolean {
  const { platform } = member
  const application = findOwnApplication(member, id)
  // False for a first application still in review, which lets `cancelChanged` go on to `cancel`.
  if (!application || !dropChange(platform, application, changeStatus.withdrawn)) return false
  logEnd(platform, application, verdict.withdrawn)
  return true
}

const { inEffect, inReview, rejected, cancelled } = applicationState
/**
 * A cancelled application isn't among these, so a second cancel returns false and logs nothing.
 */
const cancellable: number[] = [inEffect, inReview, rejected]

export function cancel(member: Member, id: string): boolean {
  const application = findOwnApplication(member, id)
  if (!application || !cancellable.includes(application.state) || hasSubsidy(member.platform, id))
    return false
  application.state = cancelled
  logEnd(member.platform, application, verdict.cancelled)
  return true
}

/** Of an application that was changed, a change that still waits goes first. */
export const cancelChanged = (member: Member, id: string): boolean =>
  withdrawChange(member, id) || cancel(member, id)
