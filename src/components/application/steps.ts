import httpService from '@/api'
import { read } from '@/api/read'
import { refusal, Refused } from '@/api/refusal'
import type { TravelApply } from '@/api/records/application'
import { codeIs } from '@/api/result'
import { withoutUnreadable } from '@/components/attachment/stored-files'
import { objectionToFiles, withDefaults } from '@/components/attachment/upload-rules'
import { isClosed, type CostShare } from '@/components/cost-center-switch/cost-shares'
import { firstObjection, mayOverwrite, type Refusal, type Step, type Verdict } from '@/components/form/checks'
import { findMissing } from '@/components/form/rows'
import { format, getLan, textsOf } from '@/locales'
import { currentPage } from '@/platform/page-at-work'
import { loginContext } from '@/session'
import { applyState, checkInputIllegal } from '@/utils/common'
import { accAdd, accSub, isEmpty, isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { handleContactService } from '@/utils/contact-service'
import { refuse } from '@/utils/gates/gate'
import { findUnfinishedBusiness, objectionToSuspended } from '@/utils/gates/unfinished-business'
import { isTripCancelled } from '@/utils/listed-applications'
import { modal, withLoading } from '@/utils/ModalsManager'
import { isMobile } from '@/utils/phone-numbers'
import { retryOnce } from '@/utils/retry-once'
import { filterSensitiveWord } from '@/utils/sensitivewordfilter'
import { findClosedAccount, isAsApproved } from './accounts'
import { readApplication } from './actions'
import { isChange, sentAs, needsFiles, textOf, typedTexts, uploadsOf, type ApplyForm } from './apply-form'
import {
  budgetEstimateShow,
  budgetShow,
  findBalance,
  findLapsedLine,
  isBudgetDetailed,
  isPeriodOver,
} from './budget'
import type { Submission } from './apply-kind'
import { objectionToDates } from './dates'
import { checkPersonTypeAndTravelType } from './person-type'
import { readOwnAttachments, sizesOf } from './prepare'
import { askForCostCenter, leaversAmong, objectionToLeavers, objectionToNumber } from './travellers'

/** What is true of a form before anybody sends it. */
type OnForm = Pick<Submission, 'form' | 'kind'>

const tip = textsOf('travel_apply.tipsMessage')
export const processing = <T>(work: Promise<T>): Promise<T> =>
  withLoading(work, getLan('common_button.processing'))
/** A form passes many checks before it is sent: nobody starts again for a single lost answer. */
export const asking = <T>(ask: () => Promise<T>): Promise<T> => processing(retryOnce(ask))

export const lacksFields: Step<Submission> = ({ form, kind: { rows } }) => findMissing(rows.flat(), form)

/** Some kinds have found theirs among the types of another kind. */
export const lacksTravelTypes: Step<Submission> = ({ form: { isShowTravelType, tripSelectItem } }) =>
  !isShowTravelType && !tripSelectItem && { text: getLan('travel_apply.noSettingTravelType') }

/** A draft can lie for long; what is in effect keeps its type. */
const isTypeStopped: Step<Submission> = ({ form: { tripSelectItem: type } }) =>
  isOn(type?.isStop) && {
    text: `出差类别“${type!.paramValue}”已停用，请重新选择`,
    field: 'tripSelectItem',
  }

/**
 * What the calendar accepted on another day, or before anybody knew how long a trip may be, isn't good for ever. The last
 * question, and the choice of approvers, may stand open over night: then it is asked again.
 */
export const areDaysOver: Step<OnForm> = ({ form }) => {
  const { startDate: start, endDate: end } = form
  const text = start && !areDaysInEffect(form) && objectionToDates(form, { start, end })
  return text ? { text, field: 'dates' } : undefined
}

/** A change may leave them as they were approved, however long ago. */
const areDaysInEffect = (form: ApplyForm): boolean =>
  isChange(form) &&
  (['startDate', 'endDate'] as const).every(
    (name) => form.stored?.[name]?.slice(0, 10) === form[name].slice(0, 10),
  )

/** Whoever goes on without them sees in the form what is left. */
export const losesFiles: Step<{ form: Pick<ApplyForm, 'attachmentData'> }> = async ({ form }) => {
  const left = await withoutUnreadable(form.attachmentData)
  if (!left) return 'told'
  form.attachmentData = left
  return undefined
}

/** A draft may still wait for them. */
const lacksAttachments: Step<Submission> = ({ form, as }) =>
  as !== sentAs.draft &&
  needsFiles(form) &&
  !form.attachmentData.length && { text: tip('attachmentDataTips'), field: 'attachmentData' }

/** Files, too, may have been added before anybody knew which kinds the company takes. */
const hasOtherFiles: Step<Submission> = ({ form }) => {
  if (form.stored) return undefined
  const text = objectionToFiles(form.attachmentData, [], withDefaults(uploadsOf(form)))
  return text ? { text, field: 'attachmentData' } : undefined
}

/** `text` is followed by the signs that are meant. */
export function objectionToSigns(typed: string, { text, field }: Refusal): Verdict {
  const signs = checkInputIllegal(typed)
  return !!signs && { text: `${text}：${signs}`, field }
}

export const isIllegible: Step<Submission> = ({ form: { changeReason = '', reason, stored } }) =>
  objectionToSigns(changeReason, {
    text: getLan('travel_apply_change.changeReasonIllegalTips'),
    field: 'changeReason',
  }) ||
  // What stands already was good enough.
  (reason !== stored?.reason &&
    objectionToSigns(reason, { text: tip('reasonIncorrectTips'), field: 'reason' }))

/** A word may have been banned since the trip was approved. */
const isUntouched = (form: ApplyForm, field: (typeof typedTexts)[number]): boolean => {
  const { reason, remark, costItemName: expenseSelectItem } = form.stored ?? {}
  const before = { reason, remark, expenseSelectItem, changeReason: undefined }[field]
  return isChange(form) && before === textOf(form, field)
}

export const hasBannedWords: Step<Submission> = async ({ form }) => {
  const isBanned = async (field: (typeof typedTexts)[number]) =>
    !isUntouched(form, field) && (await asking(() => filterSensitiveWord(textOf(form, field)))).flag
  for (const field of typedTexts) if (await isBanned(field)) return { text: tip('incorrectTips'), field }
  return undefined
}

export const lacksTravellers: Step<Submission> = ({ form }) =>
  !form.travelApplyUsers.length && { text: tip('travelApplyUsersTips'), field: 'travelApplyUsers' }

/** Costs that aren't shared follow the travellers, unless a company lets their cost centres be changed. */
const fieldOf = ({ costCenterId }: Partial<CostShare> = {}): string =>
  `share-${costCenterId} costShareList travelApplyUsers`

/** Why the shares can't stand, and whose field is to be mended. */
export function objectionToShares(shares: readonly CostShare[]): Refusal | undefined {
  let sum = 0
  const refuse = (text: string, share: CostShare) => ({ text, field: fieldOf(share) })
  for (const share of shares) {
    const { costCenterName = '', percentage } = share
    if (!(percentage > 0 && percentage <= 100))
      return refuse(format(tip('costSharePercentageErrorTips'), [costCenterName]), share)
    sum = accAdd(sum, percentage)
    if (sum > 100) return refuse(tip('costSharePercentageOverTips'), share)
  }
  return sum < 100 ? refuse(tip('costSharePercentageLessTips'), shares.at(-1)!) : undefined
}

export const lacksCostCenters: Step<Submission> = ({ form: { costShareList, isShareCost } }) => {
  if (!costShareList.length) return { text: tip('costShareListTips'), field: fieldOf() }
  return isShareCost ? objectionToShares(costShareList) : undefined
}

/** Nobody travels at nobody's cost. */
export const isSomebodyUnpaid = ({
  form: { travelApplyUsers, costShareList, isShareCost },
}: {
  form: Pick<ApplyForm, 'travelApplyUsers' | 'costShareList' | 'isShareCost'>
}): Refusal | undefined => {
  if (isShareCost || costShareList.length >= travelApplyUsers.length) return undefined
  const unpaid = travelApplyUsers.find(
    (one) => !costShareList.some(({ userId }) => looseEqual(userId, one.userId)),
  )
  return { text: askForCostCenter(unpaid?.userCnName, 'change'), field: fieldOf() }
}

const countPayers = (shares: readonly { costCenterId?: unknown }[] = []): number =>
  new Set(shares.map(({ costCenterId }) => String(costCenterId))).size

/** A budget belongs to one cost centre, whatever was chosen first. A trip that was approved with more keeps them. */
const haveSeveralPayers: Step<OnForm> = ({ form }) => {
  const approved = isChange(form) ? countPayers(form.stored?.travelApplyDetail) : 0
  return (
    budgetShow(form) &&
    countPayers(form.costShareList) > Math.max(1, approved) && {
      text: getLan('budget_control.onlyOneCostCenter'),
      field: fieldOf(form.costShareList.at(-1)),
    }
  )
}

/** Somebody sends the form while its budget lines are on their way, or after their answer was lost. */
const lacksBudgetLine: Step<Submission> = async ({ form }) => {
  const lapsed = await processing(findLapsedLine(form))
  return lapsed
    ? { text: `${getLan('budget_control.budgetCaption')}“${lapsed}”已不可选，请重新选择`, field: 'flgid' }
    : undefined
}

/** The last one stands first. */
export const haveClosedCostCenters = async ({
  form,
}: {
  form: Pick<ApplyForm, 'costShareList' | 'isShareCost'>
}): Promise<Refusal | undefined> => {
  const answers = await processing(
    Promise.all(form.costShareList.map((share) => retryOnce(() => isClosed(share)))),
  )
  const stopped = form.costShareList.filter((_, at) => answers[at])
  if (!stopped.length) return undefined
  const names = stopped.map(({ costCenterName }) => `${costCenterName},`).reverse()
  const { confirm } = await modal.showConfirm(getLan('tips'), names.join('') + tip('costCenterIsStopTips'), {
    cancelText: getLan('iKnow'),
    confirmText: getLan('contactService'),
  })
  if (confirm) handleContactService()
  return { text: '', field: fieldOf(stopped[0]) }
}

/** Nobody gets a ticket without papers and a telephone. */
export const lackPapers = ({
  form: { travelApplyUsers },
}: {
  form: Pick<ApplyForm, 'travelApplyUsers'>
}): Refusal | undefined => {
  for (const { userCnName = '', idNumber, mobilePhone } of travelApplyUsers) {
    const hasId = !isNullOrUndefined(idNumber)
    const hasPhone = isMobile(mobilePhone)
    if (hasId && hasPhone) continue
    const text = hasId
      ? 'userMobilePhoneNoAll'
      : hasPhone
        ? 'userIdNumberNoAll'
        : 'userIdNumberOrMobilePhoneNoAll'
    return { text: userCnName + tip(text), field: 'travelApplyUsers' }
  }
  return undefined
}

export const isDuplicate: Step<Submission> = async ({ buildRecord }) => {
  const data = await asking(() => read.judgeEvectionApply(buildRecord()))
  return isEmpty(data?.message) ? undefined : { text: data!.message!, field: 'dates' }
}

/** Staff on loan and staff of the house travel home under types of their own. */
const isTypeOfOthers: Step<Submission> = ({ form }) => {
  if (!form.settings.isOpenUnsensibleReimbursement) return undefined
  const text = checkPersonTypeAndTravelType(form.travelApplyUsers, form.tripSelectItem?.paramValue)
  return text ? { text, field: 'tripSelectItem' } : undefined
}

/** The platform knows how much of a budget one trip may take without a question: the person decides, whatever its code says. */
const strainsBudget: Step<Submission> = async ({ form, buildRecord }) => {
  if (!isBudgetDetailed(form)) return undefined
  const answer = await asking(() => httpService.checkBudgetOverThirtyPercent(buildRecord()))
  if (!isEmpty(answer.message))
    return (await modal.showConfirm(getLan('tips'), answer.message!)).confirm ? undefined : 'told'
  const reason = refusal('checkBudgetOverThirtyPercent', answer)
  if (reason !== undefined) throw new Refused(reason)
  return undefined
}

/** Some companies let nobody exceed an estimate, others ask. */
export const exceedsEstimate: Step<Submission> = async ({ form }) => {
  if (!budgetEstimateShow(form)) return undefined
  const { estimateAmount } = form.budgetEstimateForm
  const field = 'estimateAmount'
  if (!(Number(estimateAmount) > 0)) return { text: getLan('travel_apply.EAIsPositive'), field }
  const balance = await asking(() => findBalance(form))
  if (isEmpty(balance)) return { text: getLan('travel_apply.pleaseSelectBE'), field: 'budgetEstimateId' }
  if (!(Number(estimateAmount) > Number(balance))) return undefined
  const values = [estimateAmount, String(balance), String(accSub(estimateAmount, balance))]
  if (!isOn(form.tripSelectItem?.isEstimateControl))
    return { text: format(getLan('travel_apply.budgetEstimateOverTip0'), values), field }
  const question = format(getLan('travel_apply.budgetEstimateOverTip1'), values)
  return (await modal.showConfirm(getLan('tips'), question)).confirm ? undefined : 'told'
}

/** Kinds with a limit of their own, as work at a site, take several everywhere. */
const areTooMany: Step<OnForm> = ({ form: { travelApplyUsers }, kind }) => {
  const text = !kind.travellers?.page?.canSelectMaxCount && objectionToNumber(travelApplyUsers.length)
  return text ? { text, field: 'travelApplyUsers' } : undefined
}

const haveLeft: Step<OnForm> = async ({ form: { travelApplyUsers } }) => {
  const text = await objectionToLeavers(travelApplyUsers)
  return text ? { text, field: 'travelApplyUsers' } : undefined
}

const areSuspended: Step<OnForm> = async ({ form: { travelApplyUsers, settings } }) => {
  const text = settings.isUserForbidden && (await objectionToSuspended(travelApplyUsers))
  return text ? { text, field: 'travelApplyUsers' } : undefined
}

/** Whoever still has trips to confirm settles that first. Who has left the form meanwhile needn't hear of it. */
const haveUnsettledTrips: Step<OnForm> = async ({ form: { travelApplyUsers }, kind }) => {
  const { loginOrgId: cid, userId } = loginContext()
  const objection = await findUnfinishedBusiness(travelApplyUsers, cid, userId, !kind.forgivesConsumption)
  if (objection && !currentPage()?.isClosed) refuse(objection)
  return objection && 'told'
}

/** A change has to wait for them, too; the new days of a trip abroad don't. */
const isHeldUpByTrips: Step<Submission> = (submission) =>
  !submission.kind.isChangedAtOnce && asking(async () => haveUnsettledTrips(submission))

/** Some platforms take a change with colleagues who have left, and whoever has booked has to stay: others don't say who it is. */
const isUnchangeable: Step<Submission> = async ({ form: { travelApplyUsers }, buildRecord }) => {
  const data = await asking(() => read.judgeEditApply(buildRecord()))
  if (isEmpty(data?.message)) return undefined
  const left = await processing(leaversAmong(travelApplyUsers)).catch(() => '')
  return { text: data!.message! + (left && `（${left}）`) }
}

/** What only its kind asks for. */
const breaksOwnRules: Step<Submission> = (submission) =>
  firstObjection(submission, submission.kind.checks ?? [])

const isBudgetOver: Step<OnForm> = ({ form }) =>
  isPeriodOver(form) && {
    text: `${getLan('budget_control.budgetPeriod')}已过，请重新选择`,
    field: 'budgetPeriod',
  }

const isAccountClosed: Step<OnForm> = ({ form, kind }) =>
  findClosedAccount(form, kind.rows.flat(), isAsApproved(form))

const hasLapsedByKind: Step<OnForm> = ({ form, kind }) => firstObjection({ form }, kind.lapses ?? [])

/**
 * What the pages on which something is chosen refuse, too. That isn't enough: copies, drafts and the app itself fill in what
 * nobody has chosen, other fields change afterwards, and days go by. So a form hears of it when it opens, and it counts when
 * the form is sent.
 */
export const lapsingSteps: readonly Step<OnForm>[] = [
  hasLapsedByKind,
  areDaysOver,
  haveLeft,
  isSomebodyUnpaid,
  haveSeveralPayers,
  isBudgetOver,
  isAccountClosed,
  areTooMany,
  areSuspended,
  haveUnsettledTrips,
]

/** A draft may still be changed. */
const hasLapsed: Step<Submission> = (submission) =>
  submission.as !== sentAs.draft && asking(() => firstObjection(submission, lapsingSteps))

const basicSteps = [lacksFields, isIllegible, hasBannedWords, lacksTravellers]

export const tripSteps: readonly Step<Submission>[] = [
  lacksTravelTypes,
  isTypeStopped,
  ...basicSteps,
  hasOtherFiles,
  losesFiles,
  lacksAttachments,
  lacksCostCenters,
  lacksBudgetLine,
  breaksOwnRules,
  haveClosedCostCenters,
  lackPapers,
  hasLapsed,
  isTypeOfOthers,
  isDuplicate,
  strainsBudget,
  exceedsEstimate,
]

/** For the change of an application in effect, up to what its orders say. */
export const changeSteps: readonly Step<Submission>[] = [
  ...basicSteps,
  lacksCostCenters,
  lacksBudgetLine,
  haveSeveralPayers,
  areDaysOver,
  breaksOwnRules,
  isTypeOfOthers,
  isHeldUpByTrips,
  (submission) => asking(async () => isAccountClosed(submission)),
  haveClosedCostCenters,
  isUnchangeable,
]

/** On another phone, or in a host app: this change would undo the other. While that one waits, the platform takes none. */
export const wasChangedMeanwhile: Step<{ form: Pick<ApplyForm, 'stored'> }> = async ({
  form: { stored },
}) => {
  const now = await asking(() => readApplication(stored!.id!))
  if (codeIs(now.state, applyState.cancelled) || (await asking(() => isTripCancelled(now))))
    return { text: '该申请单在此期间已取消，无法变更' }
  const isOther =
    !codeIs(now.state, applyState.inReview) && !looseEqual(now.changeReason, stored!.changeReason)
  return (
    isOther && {
      text: '该申请单在此期间已有其他变更，请重新打开后再修改',
    }
  )
}

// ---- a draft on two phones ----

/** What people write and choose: lists come in any order, and of travellers some platforms tell what changes by itself. */
function contentsOf({ state: _state, billType: _billType, ...record }: TravelApply): string {
  const { travelApplyUsers = [], travelApplyDetail = [], travelApplyRouteCities = [], ...plain } = record
  const values = Object.entries(plain).filter(([, value]) => !isEmpty(value) && typeof value !== 'object')
  return [
    ...values.map(([name, value]) => `${name} ${value}`),
    ...travelApplyUsers.map(({ userId }) => `traveller ${userId}`),
    ...travelApplyDetail.map(({ costCenterId, percent }) => `share ${costCenterId} ${percent}`),
    ...travelApplyRouteCities.map(({ name }) => `city ${name}`),
  ]
    .sort()
    .join('\n')
}

export const wasRewritten: Step<{ form: Pick<ApplyForm, 'stored' | 'storedFiles'> }> = async ({ form }) => {
  const { stored, storedFiles = [] } = form
  if (!stored?.id) return undefined
  const id = stored.id
  const [now, files] = await asking(() => Promise.all([readApplication(id), readOwnAttachments(id)]))
  const filesNow = sizesOf(files)
  const isUnderWay = ({ state }: TravelApply) => codeIs(state, applyState.inReview, applyState.inEffect)
  if (isUnderWay(now) && !isUnderWay(stored)) return { text: '该申请单在此期间已提交，请返回列表查看' }
  if (contentsOf(now) === contentsOf(stored) && looseEqual(filesNow, storedFiles)) return undefined
  if (!(await mayOverwrite('该申请单'))) return 'told'
  Object.assign(form, { stored: now, storedFiles: filesNow })
  return undefined
}
