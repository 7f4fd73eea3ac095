import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { PushApplication, PushChoice, PushOrderRequest } from '@/api/records/push'
import type { User } from '@/api/records/people'
import { Refused } from '@/api/refusal'
import type { ReceiverOfBill } from '@/components/reimbursement/push/receiver-choice.vue'
import { ordersOf, verifyPush } from '@/components/reimbursement/push/verify-push'
import { textsOf } from '@/locales'
import { emit } from '@/platform/events'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { reached, formSender } from '@/utils/sending-once'
import { wholeList } from '@/utils/whole-list'
import { readOwnRecord } from '@/utils/login/login-context'
import { isUnderWay } from './choice'
import { costsOf, type PushKind } from './kinds'
import { readPushed } from './pushed'
import { readCosts, totalOfTrips } from './costs'
import { useWizard } from './wizard'

/** What asks the person on the way. */
interface Questions {
  confirm(applications: readonly PushApplication[], mayGo: () => Promise<boolean>): Promise<boolean>
  chooseReceiver(application: PushApplication): Promise<ReceiverOfBill | undefined>
}

/**
 * Hands the chosen trips over: shows what goes, has it verified, asks who receives it, and sends exactly that. What was lost
 * on the way is looked for, so that nothing goes twice.
 */
export function usePush(questions: () => Questions | null) {
  const wizard = useWizard()
  const text = textsOf('pushOrder')
  const send = formSender<object, unknown>({ name: '推单', busy: '', mayFollow: () => true })

  /** `shown`: the trips as the person sees them, with their amounts. */
  async function push(choice: PushChoice[], shown: readonly PushApplication[], estimatedReasons = '') {
    const amounts = shown.map(({ applyId, totalAmount }) => [applyId, totalAmount])
    let isAllSent = false
    const sent = await send({ choice, amounts, estimatedReasons }, async (earlier) => {
      const { confirm, chooseReceiver } = questions()!
      const { kind } = wizard
      const applications = await withLoading(() => readCosts(choice, costsOf(kind), kind.applyType))
      isAllSent = !!earlier && !applications.length
      if (isAllSent) return undefined
      if (!applications.length) throw new Refused(text('notCostTips'))
      const mayGo = async () => {
        if (applications.some((one) => !ordersOf(one).length)) throw new Refused(text('notCostTips'))
        return verifyPush(applications)
      }
      if (!(await confirm(applications, mayGo))) return undefined
      const receiver = await chooseReceiver(applications[0]!)
      if (!receiver) return undefined
      const request = {
        ...(await withLoading(requestOf(applications))),
        ...receiver,
        ...(estimatedReasons && { estimatedReasons }),
      }
      return {
        work: () => write.callPushOrder(request),
        arrival: reached(() => isSent(kind, choice, applications)),
      }
    })
    if (sent || isAllSent) await showResult()
  }

  function showResult(): Promise<void> {
    // That an answer was lost no longer matters.
    modal.hideToast()
    emit('refreshPushOrderPage')
    const operateResInfo = {
      module: 'pushOrder',
      resTitle: text('pushing'),
      resDesc: text('pushResDesc'),
      resViewList: text('pushResViewList'),
      resBackHome: text('pushResBackHome'),
    }
    return pageNav.redirectTo({
      url: '/src/pages/package-common/operate-result/operate-result',
      params: { operateResInfo },
    })
  }
  return { push }
}

/** All of it is on its way, or there already: one trip alone, or one traveller of it, may be a colleague's doing. */
async function isSent(
  { applyType }: PushKind,
  choice: PushChoice[],
  applications: readonly PushApplication[],
): Promise<boolean> {
  // A trip may be 推单中 by what a colleague has sent: its travellers know better, where the platform tells.
  const isGoing = (application: PushApplication) => {
    const ids = choice.find(({ applyId }) => looseEqual(applyId, application.applyId))?.userIdList ?? []
    const sent = (application.applyUserList ?? []).filter(({ userId }) =>
      ids.some((id) => looseEqual(id, userId)),
    )
    return (sent.length ? sent : [application]).every(({ pushStatus = application.pushStatus }) =>
      isUnderWay({ pushStatus }),
    )
  }
  const stored = await readCosts(choice, [], applyType)
  const onTheWay = stored.filter(isGoing).map(({ applyId }) => String(applyId))
  // What was under way before says nothing of costs that have come since.
  const others = applications.filter((one) => isGoing(one) || !onTheWay.includes(String(one.applyId)))
  if (!others.length) return true
  const gone = new Set((await wholeList(readPushed)).flatMap(ordersOf).map(({ id }) => String(id)))
  return others.flatMap(ordersOf).every(({ id }) => gone.has(String(id)))
}

/** Who hands over is read anew; without an answer the login says enough. */
async function requestOf(applications: readonly PushApplication[]): Promise<PushOrderRequest> {
  const login = loginContext()
  const user: Partial<User> = (await readOwnRecord().catch(() => undefined)) ?? {}
  return {
    thirdOrgId: login.compId,
    thirdOrgName: login.compName,
    userDisplayName: user.userCnName ?? login.userCnName ?? '',
    thirdUserId: login.userId,
    thirdUserName: login.userName,
    cid: user.cid ?? login.loginOrgId,
    userId: user.userId ?? login.userId,
    applyId: applications.map(({ applyId }): Id => applyId).join(','),
    customer: login.customer,
    subTable: '',
    rankId: user.rankId ?? login.rankId ?? '',
    travelReason: '',
    expenseAccountDVDetail: applications.flatMap(ordersOf),
    thirdCompanyId: login.companyId ?? '',
    thirdUserCode: login.userCode ?? '',
    dxid: user.dxid ?? '',
    model: '5',
    pushAmount: totalOfTrips(applications).toFixed(2),
    hostType: 'APP',
    typeId: applications[0]!.typeId,
  }
}
