import httpService from '@/api'
import type { TravelApply } from '@/api/records/application'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { modal, withLoading } from '@/utils/ModalsManager'
import { applyState } from '@/utils/common'
import { tellFailure } from '@/utils/tell-failure'

/** The platform's own picture of an application, which the accounts want to see. */

const AFTER_APPROVAL = 2

/** Whoever made an application looks after its picture, where the company wants one. */
export const hasSnapshotOf = (application: TravelApply, snapshotPoint: number): boolean =>
  snapshotPoint === AFTER_APPROVAL &&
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

async function renew({ id, travelApplyNum: applyNum }: TravelApply): Promise<boolean> {
  const { userId, loginOrgId: cid } = loginContext()
  await httpService.deleteSnashotByApplyId({ id })
  const answer = await httpService.takeSnapshot({ id, applyNum, cid, snapshot: null, userId, authWay: 'app' })
  return codeIs(answer.data, 200)
}
