/*
 * Sends the costs of one traveller for confirmation and tells whether they went out. The record is
 * built from the form first; a callback then reads the costs again, compares the sums and has
 * approvers chosen where that is needed. It hands back the write together with a way to recognise
 * its arrival among the confirmed trips, or nothing when the choice was given up. `form` is shared
 * with the caller: a changed sum is put into it before the refusal is thrown.
 */
import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import { Refused } from '@/api/refusal'
import { withApprovers } from '@/components/booking/charge/approval'
import { loginContext } from '@/session'
import { emit } from '@/platform/events'
import { billTypeTravel } from '@/utils/common/codes'
import { looseEqual } from '@/utils/commonUtil'
import { chooseApprovers } from '@/utils/flow/choose-approvers'
import type { BillRecord } from '@/utils/flow/records'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { withLoading } from '@/utils/ModalsManager'
import { changed, formSender } from '@/utils/sending-once'
import { approversAreChosen } from '@/utils/company-settings/approval'
import { readSettings } from '@/utils/settings'
import { wholeList } from '@/utils/whole-list'
import { bearerOf, type Attribution } from './attribution'
import { readCosts, readTrips } from './costs'

/** Asks who approves the costs, and sends them once. False when the person went back without a choice. */
export function useSendingCosts() {
  // Made once for each `useSendingCosts()` and shared by all calls of the `send` it returns.
  const sendForm = formSender<object, unknown>({ name: '费用确认', busy: '' })

  return async function send(form: Attribution, userId: Id): Promise<boolean> {
    const { costs, costCenterId, costCenterName, costCenterCode, wbs, wbsName } = form
    const { applyId, applyUserList = [], travelType = '', travelTypeId = '' } = costs
    // `makerId` is whoever is logged in, `userId` the person whose costs these are; for a
    // colleague's costs the two differ.
    const { loginOrgId: cid, compId, userId: makerId } = loginContext()
    const [traveller] = applyUserList
    // One cost centre bears the whole sum. The traveller is missing when `applyUserList` is empty,
    // and then the name and id stay undefined.
    const costCenter = [
      {
        cid,
        costCenterId,
        costCenterName,
        percent: 100,
        userCnName: traveller?.userCnName,
        userId: traveller?.userId,
      },
    ]
    // Always two decimals: 853.4 goes out as '853.40'. The check below compares numbers instead,
    // so '753.40' and 753.4 count as the same sum.
    const totalAmount = Number(costs.totalAmount).toFixed(2)
    const record = {
      cid,
      applyId,
      userId,
      totalAmount,
      costCenterId,
      costCenterName,
      costCenterCode,
      travelType,
      travelTypeId,
      wbs,
      wbsName,
      bankAccount: form.bankAccount,
      bankName: form.bankName,
      remark: form.remark,
      costCenter,
      applyUserList,
    }
    const sent = await sendForm(record, async () => {
      const [now, { isJudged }] = await withLoading(
        Promise.all([readCosts({ applyId, userId }), readSettings({ isJudged: approversAreChosen })]),
      )
      // A ticket was given back meanwhile, or a colleague has entered another cost: nobody confirms what he or she hasn't seen.
      if (Number(now.totalAmount) !== Number(costs.totalAmount)) {
        // Without this the next attempt would compare the old sum again and be refused for as long
        // as the new one stands.
        form.costs = now
        throw new Refused('费用金额已变更，请核对后重新提交')
      }
      // Whoever confirms a colleague's costs doesn't approve them, either.
      const bill = { ...record, userId: makerId, billCostCenters: costCenter } as BillRecord
      // The engine finds the approvers by the numbered cost centres.
      const model = {
        billTypeId: billTypeTravel.account,
        totalAmount,
        orgId0: compId,
        orgId1: costCenterId,
        userOrgId1: costCenterId,
        userId1: userId,
        isCostShare: 0,
        travelTypeName: travelType,
      }
      const isAsked = isJudged || startsInEngine()
      // `bill` carries the maker, while `userId1` in the model stays the person whose costs they
      // are.
      const approvers = isAsked ? await chooseApprovers(bill, billTypeTravel.account, model) : undefined
      if (isAsked && !approvers) return undefined
      // The approvers are joined to `record`, not to `bill`, so that the submitted `userId`
      // remains the traveller's.
      const sent = approvers ? withApprovers(record, approvers) : record
      return {
        work: () => write.submitCostConfirm(sent),
        arrival: changed({
          async now() {
            const trips = await wholeList((part) => readTrips(part, 1))
            // A trip can have several travellers, so the application alone doesn't identify the
            // confirmation: the person has to match as well.
            const bill = trips.find(
              (trip) =>
                looseEqual(trip.applyId, applyId) &&
                trip.applyUserList?.some((one) => looseEqual(one.userId, userId)),
            )
            if (!bill) return undefined
            const details = await read.getCostConfirmDetails({ expenseConfirmId: bill.expenseConfirmId! })
            // Fields from `bearerOf` win over those of the same name in the details.
            return details && { ...details, ...bearerOf(details, userId) }
          },
          facts: {
            costCenterId,
            costCenterCode,
            wbs,
            remark: form.remark,
            applyUserList: [{ bankAccount: form.bankAccount, bankName: form.bankName }],
          },
          result: () => true,
        }),
      }
    })
    // The callback's undefined, for a choice that was given up, ends here: no event is sent out.
    if (!sent) return false
    emit('refreshHomeTravelApprovalCount')
    return true
  }
}
