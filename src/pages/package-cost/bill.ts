import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import { existing } from '@/api/refusal'
import { getLan, textsOf } from '@/locales'
import { saveFile } from '@/platform/files'
import { emit } from '@/platform/events'
import { billTypeTravel, flowSource } from '@/utils/common/codes'
import { flowHelper } from '@/utils/flow/flowHelper'
import { looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { reached, sendOnce } from '@/utils/sending-once'
import { wholeList } from '@/utils/whole-list'
import { readOwnRecord } from '@/utils/login/login-context'
import { readTrips } from './costs'

const WITHDRAWN = 2

/** Takes back a confirmation that nobody has agreed to yet; true when it is done. */
export async function withdrawCosts(billId: Id): Promise<boolean> {
  const text = textsOf('cost_comfirm')
  const answers = { confirmText: getLan('yes'), cancelText: getLan('no') }
  const { confirm } = await modal.showConfirm(getLan('tips'), text('withdrawConfirm'), answers)
  if (!confirm) return false
  const isGone = async () => {
    const confirmed = await wholeList((part) => readTrips(part, 1))
    return !confirmed.some(({ expenseConfirmId }) => looseEqual(expenseConfirmId, billId))
  }
  const work = async () => {
    const [flow, user] = await Promise.all([flowHelper.getQArnInfo(billId), readOwnRecord().then(existing)])
    const { costCenterId, cid, userId: aprvUser, userCnName: aprvUserName } = user
    const request = {
      costCenterId,
      billTypeID: billTypeTravel.account,
      billId,
      state: WITHDRAWN,
      cid,
      zcid: cid,
      aprvUser,
      aprvUserName,
    }
    if (flow.flowSource === flowSource.qarn) await write.qarnRevokeCostConfirm(request as never)
    else await write.withdrawCostConfirmOrder(request)
  }
  // What can't be taken back any more was mostly decided meanwhile: lists have to say so.
  await withLoading(sendOnce(work, reached(isGone))).finally(() => emit('refreshCostConfirmList'))
  modal.showToast(text('withdrawSuccess'), 'success')
  return true
}

/** The voucher for the reimbursement, to be kept: what a browser opens in a tab of its own has no name. */
export async function savePdf(id: Id): Promise<void> {
  const content = existing(await withLoading(read.downloadPdfFile({ id })))
  const url = content.startsWith('data:') ? content : `data:application/pdf;base64,${content}`
  saveFile(url, `${getLan('cost_comfirm.navBarTitle')}.pdf`)
}
