import httpService from '@/api'
import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import { refusal } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { dialogState } from '@/platform/dialogs'
import { topPage } from '@/platform/navigation'
import { currentPage } from '@/platform/page-at-work'
import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { modal, withLoading } from '@/utils/ModalsManager'
import { applyState } from '@/utils/common'
import { isOn } from '@/utils/commonUtil'
import { tellFailure } from '@/utils/tell-failure'

/** The platform's own picture of an application, which the accounts want to see. */

const AFTER_APPROVAL = 2

/** Whoever made an application looks after its picture, where the company wants one. */
export const hasSnapshotOf = (application: TravelApply, snapshotPoint: number): boolean =>
  snapshotPoint === AFTER_APPROVAL &&
  !codeIs(application.isCanceledTrip, 1) &&
  codeIs(application.state, applyState.inEffect, applyState.closed) &&
  String(application.userId) === String(loginContext().userId)

/** Takes the place of an earlier one, if the person agrees to that. */
export async function takeSnapshot(application: TravelApply, isThere: boolean): Promise<void> {
  if (isThere) {
    const question = '是否生成申请单截图，覆盖原截图附件？'
    if (!(await modal.showConfirm(getLan('tips'), question)).confirm) return
  }
  try {
    const isTaken = await withLoading(renew(application), '截图中...')
    if (!isTaken) return modal.showToast('申请单截图生成失败，请稍后重试！')
    modal.showToast(isThere ? '已生成申请单截图并覆盖原附件' : '已生成申请单截图并添加至附件')
  } catch (failure) {
    tellFailure(failure)
  }
}

const ASKED = 'askedForSnapshotOf'
const MOST = 50

/** Where it is missing, its maker is asked for it, and only once: whoever says no has come for something else. */
export async function isMissingOneWanted({ id }: TravelApply): Promise<boolean> {
  const stored = readStorage<string[]>(ASKED)
  const asked = Array.isArray(stored) ? stored : []
  if (asked.includes(String(id)) || isOn(await read.applyFileIsExist({ id }))) return false
  // Somebody who has gone on, or is being asked something already, is left alone.
  if (currentPage() !== topPage() || dialogState.modals.length) return false
  writeStorage(ASKED, [...asked, String(id)].slice(-MOST))
  const answers = { confirmText: getLan('yes'), cancelText: getLan('no') }
  const question = getLan('apply_order_details.pictakeSnapshotText')
  return (await modal.showConfirm(getLan('tips'), question, answers)).confirm
}

async function renew({ id, travelApplyNum: applyNum }: TravelApply): Promise<boolean> {
  const { userId, loginOrgId: cid } = loginContext()
  const removal = await httpService.deleteSnashotByApplyId({ id })
  const answer = await httpService.takeSnapshot({ id, applyNum, cid, snapshot: null, userId, authWay: 'app' })
  if (codeIs(answer.data, 200)) return true
  // Over a connection that breaks, a browser sends twice, and the copy is refused: then there is a picture, and a new one.
  const isOldGone = refusal('deleteSnashotByApplyId', removal) === undefined
  return isOldGone && isOn(await read.applyFileIsExist({ id }))
}
