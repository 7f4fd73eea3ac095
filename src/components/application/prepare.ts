import { sysConfigTravel } from '@env/index'
import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { TravelType } from '@/api/records/parameters'
import type { User } from '@/api/records/people'
import { existing, Missing } from '@/api/refusal'
import { isReadable, readAllAttachments, type Attachment } from '@/components/attachment/attachment'
import type { StoredFiles } from '@/components/attachment/stored-files'
import { costsOf, isClosed } from '@/components/cost-center-switch/cost-shares'
import type { Draft as FormDraft } from '@/components/form/draft'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { askTwice } from '@/utils/ask-twice'
import { ask } from '@/utils/asked'
import { looseEqual } from '@/utils/commonUtil'
import { readOwnRecord } from '@/utils/login/login-context'
import { retryOnce } from '@/utils/retry-once'
import { initSensitiveWord } from '@/utils/sensitivewordfilter'
import { readApplication, tellChanged } from './actions'
import { hasTimes, isChange, newFormOf, noBudget, type ApplyForm } from './apply-form'
import type { ApplyKind } from './apply-kind'
import { budgetShow, fetchBudgetLines } from './budget'
import { toForm } from './record'
import { readApplySettings } from './settings'
import type { CurrFormData } from './travel-items'
import { travellersToday } from './travellers'
import {
  datesUnder,
  fetchDefaults,
  findNamelessExpense,
  findTravelType,
  findTravelTypes,
  payerOf,
  presetTravelType,
  renewCostBelong,
} from './travel-type'

type Draft = FormDraft<ApplyForm>

/** Everything that a new form can be filled from is asked for at once; the person types meanwhile. */
export async function prepareNew(draft: Draft, kind: ApplyKind): Promise<void> {
  const { form, fill, derive } = draft
  await Promise.all([
    prepareAny(draft).then((userInfo) => fill(travellingAlone(userInfo, form))),
    // Without it, people choose the type themselves, from a list of its own.
    retryOnce(() => offerTravelTypes(draft, kind)).catch(() => {}),
  ])
  fill(await completed(form, kind))
  void fetchDefaults(form, derive)
}

/** Whoever writes it travels, unless others are chosen. */
function travellingAlone(user: User, { isShareCost }: Pick<ApplyForm, 'isShareCost'>) {
  const travelApplyUsers: Traveller[] = [{ ...user }]
  return { travelApplyUsers, costShareList: costsOf(travelApplyUsers, isShareCost) }
}

/** What every form needs, new or not. */
async function prepareAny({ fill }: Draft): Promise<User> {
  initSensitiveWord()
  const [userInfo] = await Promise.all([
    getLoginUser(),
    readApplySettings(loginContext().loginOrgId).then((settings) =>
      fill({ settings, isShareCost: settings.isShareCost }),
    ),
  ])
  fill({ userInfo })
  return userInfo
}

/** Nobody else's record may stand in for the applicant's. */
const getLoginUser = async (): Promise<User> => existing(await readOwnRecord())

/** With one kind of trip there is nothing to choose; one client's people mostly take the first. */
async function offerTravelTypes(draft: Draft, kind: ApplyKind): Promise<void> {
  const { fill } = draft
  const takesFirst = sysConfigTravel.takesFirstTripType
  const types = await findTravelTypes(loginContext().loginOrgId, kind.applyType, takesFirst ? 1 : undefined)
  fill({ isShowTravelType: types.length > 0 })
  const usual = kind.usualType && (await findUsualType(kind.usualType))
  const type = usual || (types.length === 1 && types[0])
  if (type) presetTravelType(draft, type)
}

/** It may be listed under another kind of application. */
const findUsualType = async (name: string): Promise<TravelType | undefined> =>
  (await findTravelTypes(loginContext().loginOrgId)).findLast(({ paramValue }) => paramValue === name)
const findUsualTypeOf = async (
  { travelType }: TravelApply,
  { usualType }: ApplyKind,
): Promise<TravelType | undefined> =>
  usualType && travelType === usualType ? findUsualType(usualType) : undefined

/** Of a stored application, wherever its type is listed. */
export const findTypeOf = async (stored: TravelApply, kind: ApplyKind): Promise<TravelType | undefined> =>
  (await findTravelType(stored)) ?? (await findUsualTypeOf(stored, kind))

/** Answers with its files, which may be late. */
export async function openStored(id: Id, draft: Draft, kind: ApplyKind): Promise<StoredFiles> {
  const { form, fill } = draft
  const files = askForFiles(id, draft)
  const [stored] = await Promise.all([
    (pageNav.takeAnswer<TravelApply>() ?? readApplication(id)).catch(tellIfGone),
    prepareAny(draft),
    findTravelTypes(loginContext().loginOrgId, kind.applyType, 1).then((types) =>
      fill({ isShowTravelType: types.length > 0 }),
    ),
  ])
  fill(toForm(stored, kind))
  await Promise.all([
    completeStored(draft, kind),
    ask(() => completed(form, kind).then(fill)).soon(),
    // What is in effect was approved as it stands.
    !isChange(form) && travellersToday(form, true).then(fill),
  ])
  if (!isChange(form)) await chargeAsNew(draft, kind, stored)
  return files
}

export const askForFiles = (
  id: Id,
  { fill }: { fill(files: { attachmentData: Attachment[]; storedFiles: number[] }): void },
): StoredFiles =>
  askTwice(async () => {
    const attachmentData = await readOwnAttachments(id)
    fill({ attachmentData, storedFiles: sizesOf(attachmentData) })
    return attachmentData
  })

export const sizesOf = (files: readonly Attachment[]): number[] =>
  files
    .filter(isReadable)
    .map(({ base64Content }) => base64Content.length)
    .sort()

/** What the form no longer asks for gives way to what a new one would have in its place. */
async function chargeAsNew(draft: Draft, kind: ApplyKind, { travelApplyDetail }: TravelApply): Promise<void> {
  const { form, fill, derive } = draft
  fill(blankUnseen(form, kind))
  // Once somebody has moved, the accounts and the budget of the former department don't go on paying.
  const before = payerOf({ costShareList: travelApplyDetail ?? [] })
  const hasMoved = !!before && !looseEqual(payerOf(form), before)
  if (budgetShow(form) && (hasMoved || !form.budgetForm.flgid)) fetchBudgetLines(draft).catch(() => {})
  if (hasMoved) await renewCostBelong(draft)
  void fetchDefaults(form, derive)
}

/** The list that has led there still shows it. */
function tellIfGone(failure: unknown): never {
  if (failure instanceof Missing) tellChanged({})
  throw failure
}

/** Without an answer, people fill it in themselves. */
export const completed = async (form: ApplyForm, { complete }: ApplyKind): Promise<Partial<ApplyForm>> =>
  (await complete?.(form).catch(() => undefined)) ?? {}

/** The platform's picture of the application is none of them. */
export const readOwnAttachments = async (id: Id): Promise<Attachment[]> =>
  (await readAllAttachments(id)).filter(({ orderType }) => !orderType)

/** The record names its travel type and expense item; what they ask for has to be fetched. */
async function completeStored({ form, fill }: Draft, kind: ApplyKind): Promise<void> {
  const { stored, currFormData } = form
  const type = await findTypeOf(stored!, kind)
  // Without it nobody knows what it asks for: another one is chosen.
  if (!type) return isChange(form) ? undefined : fill({ tripSelectItem: undefined, currFormData: {} })
  // A company may have begun to ask for times since then.
  fill({ tripSelectItem: { ...type, name: type.paramValue }, ...datesUnder(form, type) })
  const item = await findNamelessExpense(stored!, type)
  if (item) fill({ currFormData: { ...currFormData, expenseSelectItem: item } })
}

/**
 * What was typed into an earlier application, for new days. What has been stopped since then stays out. `isUnfinished`: it is
 * still the same one, so that whoever was to pay for it does.
 */
export async function openCopy(
  copy: TravelApply,
  kind: ApplyKind,
  draft: Draft,
  isUnfinished = false,
): Promise<void> {
  const { stored: _stored, budgetForm, ...typed } = toForm(copy, kind)
  const [types, usualType, travellers, userInfo] = await Promise.all([
    findTravelTypes(loginContext().loginOrgId, kind.applyType),
    findUsualTypeOf(copy, kind),
    travellersToday(typed, isUnfinished).then(withoutClosed),
    prepareAny(draft),
  ])
  // It may have been closed before its writer's own record was there.
  const { travelApplyUsers, costShareList } = typed.travelApplyUsers.length
    ? travellers
    : travellingAlone(userInfo, typed)
  const { startDate, endDate } = newFormOf(kind)
  const type = types.find(({ id }) => looseEqual(id, copy.travelTypeId)) ?? usualType
  const items = type && { ...typed.currFormData, ...(await namedExpense(copy, type)) }
  const { fill, form } = draft
  // Where nobody can change it, costs are shared or not as the company has it by now.
  const { isShareCost, isShowShareSwitch: mayChange = !kind.sharesIfAllowed } = form.settings
  const shares =
    mayChange || isShareCost === typed.isShareCost
      ? { costShareList }
      : await withoutClosed({ isShareCost, costShareList: costsOf(travelApplyUsers, isShareCost) })
  fill({
    ...typed,
    tripSelectItem: type && { ...type, name: type.paramValue },
    currFormData: items ?? {},
    isShowTravelType: types.length > 0,
    budgetForm: isUnfinished ? budgetForm : { ...budgetForm, ...noLine() },
    travelApplyUsers,
    ...shares,
    // Which hours the new trip takes, nobody knows yet.
    ...(hasTimes({ tripSelectItem: type }) ? { startDate: '', endDate: '' } : { startDate, endDate }),
  })
  await chargeAsNew(draft, kind, copy)
}

const noLine = () => {
  const { flgid, caption, faname, failId, budgetPeriod } = noBudget()
  return { flgid, caption, faname, failId, budgetPeriod }
}

/** Nobody sees an expense item without a name: it is found, or stays out. */
const namedExpense = async (copy: TravelApply, type: TravelType): Promise<CurrFormData> =>
  copy.costItemName ? {} : { expenseSelectItem: await findNamelessExpense(copy, type) }

/** What somebody was writing when the phone closed the app, for the days that stood there. */
export async function openUnfinished(kept: TravelApply, kind: ApplyKind, draft: Draft): Promise<void> {
  await openCopy(kept, kind, draft, true)
  const { startDate, endDate } = toForm(kept, kind)
  const { fill } = draft
  fill({ startDate, endDate })
}

/** Held also where there is no row to see: a type is found by its name, a range follows from the cities, and only changes show tools. */
const heldUnseen: readonly string[] = ['tripSelectItem', 'selectedRange', 'selectedTraTools']

/**
 * What the company no longer asks for would go along unseen: a car, more cities, leave for others to book, or an account. What
 * a kind has no rows for, nobody asks about: it stays.
 */
function blankUnseen(form: ApplyForm, kind: ApplyKind): Partial<ApplyForm> {
  const isUnseen = ([field]: [string, unknown]): boolean => {
    if (heldUnseen.includes(field)) return false
    const rows = kind.rows.flat().filter(({ name }) => name === field)
    return rows.length > 0 && rows.every(({ isShown }) => isShown?.(form) === false)
  }
  const items = Object.entries(form.currFormData).filter((item) => !isUnseen(item))
  return {
    ...Object.fromEntries(Object.entries(newFormOf(kind)).filter(isUnseen)),
    currFormData: Object.fromEntries(items),
  }
}

/** What is told later takes no share away from people who work on them by then: whoever sends the form asks again. */
async function withoutClosed<Form extends Pick<ApplyForm, 'costShareList'>>(form: Form): Promise<Form> {
  const areClosed = await Promise.all(form.costShareList.map((share) => ask(() => isClosed(share)).inTime()))
  return { ...form, costShareList: form.costShareList.filter((_, at) => !areClosed[at]) }
}
