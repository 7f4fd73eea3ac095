import { isReadable, readAllAttachments } from '@/components/attachment/attachment'
import { computed, reactive, shallowRef } from 'vue'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { TravelType } from '@/api/records/parameters'
import { Missing } from '@/api/refusal'
import { useBillPage } from '@/components/approval/use-bill-page'
import type { Action } from '@/components/form/action'
import { getLan } from '@/locales'
import { on } from '@/platform/events'
import { nextPicture } from '@/platform/idle'
import { onLoad, onShow, pageNav } from '@/platform/navigation'
import { currentPage } from '@/platform/page-at-work'
import { loginContext } from '@/session'
import { findApplicationKind } from '@/utils/application-kinds'
import { ask, type Asked } from '@/utils/asked'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { keptElsewhere } from '@/utils/company-settings/applications'
import { compare } from '@/utils/compare-stored'
import type { ApprovalLink, BillRecord } from '@/utils/flow/records'
import { retryOnce } from '@/utils/retry-once'
import { readSettings } from '@/utils/settings'
import { filterSnapshotStatus } from '@/utils/status-badges'
import {
  actionsOf,
  hasPendingChange,
  isToBeCancelled,
  readApplication,
  tellChanged,
  type Viewer,
} from '../actions'
import { newFormOf, type ApplyForm } from '../apply-form'
import { readOrders } from '../booked-orders'
import { isTripCancelled } from '@/utils/listed-applications'
import { budgetShow } from '../budget'
import { flowTypeOf, type ApplyKind } from '../apply-kind'
import { completed, findTypeOf, readOwnAttachments, sizesOf } from '../prepare'
import { toForm } from '../record'
import { defaultSettings, readApplySettings, type ApplySettings } from '../settings'
import { findNamelessExpense, findTravelType } from '../travel-type'
import { readChanges } from './changes'
import { isLeft } from './related-orders'

type Application = TravelApply & BillRecord

/** How the page was opened, besides the bill that its address names. */
interface Opening {
  isSearching: boolean
  /** Without anything to do: for whoever only looks something up. */
  isReadOnly: boolean
  /** Trips of past years lie in archives. */
  archiveYear?: string
  /** As the list has it from which it was opened. */
  known?: TravelApply
}

/** What ids stand for, as far as the record doesn't say it: it comes later. */
interface Names {
  ofKind: Partial<ApplyForm>
  expense?: string
}

/** Everything that the page of an application shows, for whoever made it and for whoever approves it. */
export function useApplicationDetails(kind: ApplyKind) {
  let opening: Opening = { isSearching: false, isReadOnly: false }
  onLoad((query) => {
    const given = { ...query, ...pageNav.getParams() }
    opening = {
      isSearching: String(given.isSearchPage) === 'true',
      isReadOnly: String(given.onlyReadMode) === 'true',
      archiveYear: given.archiveYear,
      known: given.application,
    }
  })

  /** Without them the page shows what every company's does. */
  const settings = shallowRef<Asked<ApplySettings>>()
  const formOf = (record: TravelApply, given: Partial<ApplyForm>): ApplyForm => ({
    ...newFormOf(kind),
    ...toForm(record, kind),
    // What a change asks for differs: a trip that was approved without a budget has none to check.
    changeReason: record.changeReason ?? undefined,
    settings: settings.value?.data ?? defaultSettings(),
    // The company may have put its type under a budget since it was filed: there is none to read, and none to check.
    ...(isNullOrUndefined(record.flgid) && { isUnbudgeted: true }),
    ...given,
  })
  /** By what a type of trip, too, decides which rows there are. */
  const basis = shallowRef<Partial<ApplyForm>>()
  /** What the record has by its id alone. */
  const names = shallowRef<Asked<Names>>()
  /** Whether the trip was given up. */
  const end = shallowRef<Asked<boolean>>()
  /** The same table of rows tells what a form asks and what there is to read. */
  const form = computed(() => {
    if (!page.record || !basis.value) return undefined
    const { data } = names.value ?? {}
    // Until its name comes, an expense item's row holds its place.
    const costItemName = page.record.costItemName || (data ? undefined : '…')
    return formOf({ ...page.record, costItemName }, { ...basis.value, ...data?.ofKind })
  })

  let latest: Promise<TravelApply> | undefined

  /** Then its page shows the rest, and offers nothing that depends on it. */
  const isTypeUnknown = shallowRef(false)

  async function read(id: Id, { cid }: ApprovalLink): Promise<Application> {
    const reading = pageNav.takeAnswer<TravelApply>() ?? readApplication(id, opening.archiveYear)
    latest = reading
    reading.catch((failure: unknown) => failure instanceof Missing && tellIfOutdated())
    settings.value ??= ask(() => readApplySettings(cid ?? loginContext().loginOrgId))
    if (end.value) void end.value.again()
    end.value ??= ask(async () => readEnd(await latest!))
    const [record, type] = await Promise.all([
      reading.then(giveWay),
      readType(reading),
      settings.value.known().catch(() => {}),
      readBeside(id),
    ])
    tellIfOutdated(record)
    const given: Partial<ApplyForm> = type ? { tripSelectItem: { ...type, name: type.paramValue } } : {}
    const naming = ask(() => readNames(record, given))
    // Rows that come later than this fill in. No picture is taken before, and what shows already stays until all is there.
    const isLate = !page.isSnapshot && !page.load.data
    await Promise.all([end.value.soon(), isLate ? naming.soon() : naming.known()])
    // What an earlier reading brings stays out, as its record does.
    if (reading !== latest) return record
    basis.value = given
    isTypeUnknown.value = type === null
    names.value = naming
    return record
  }

  async function readNames(record: TravelApply, given: Partial<ApplyForm>): Promise<Names> {
    const { tripSelectItem: type } = given
    const [ofKind, expense] = await Promise.all([
      completed(formOf(record, given), kind),
      type && findNamelessExpense(record, type).catch(() => undefined),
    ])
    return { ofKind, expense: expense?.costItemName }
  }

  const more = (record: Application): Partial<Application> => ({
    ...(names.value?.data?.expense && { costItemName: names.value.data.expense }),
    ...(end.value?.data && { isCanceledTrip: 1 }),
    budgetShow: budgetShow(formOf(record, basis.value!)),
    budgetShowType: basis.value!.tripSelectItem?.budget,
  })

  /** Orders, messages and hosts know an application by its id only: a page of another kind makes way for its own. */
  async function giveWay(record: TravelApply): Promise<TravelApply> {
    const own = findApplicationKind(record.applyType)
    if (!own || own.applyType === kind.applyType) return record
    const [, query = ''] = currentPage()!.address.split('?')
    const { details } = own.pages
    await pageNav.redirectTo({
      url: `${details}?${query}`,
      params: pageNav.getParams(),
      ask: async () => record,
    })
    return new Promise(() => {})
  }

  /** What the page itself tells is no news to it: it would read everything a second time. */
  let isTelling = false
  const readAnew = () => void (isTelling || page.load.refresh())

  /** Somebody has decided about it since the list was read to which the person goes back, or it is gone. */
  function tellIfOutdated(record?: TravelApply): void {
    const { known } = opening
    if (!known || (record && looseEqual(known.state, record.state))) return
    opening.known = record
    isTelling = true
    tellChanged(viewer.value)
    isTelling = false
  }

  /** Only those who travel, and whoever made it, have it in their list. At first that says what it said a moment ago. */
  async function readEnd(record: TravelApply): Promise<boolean> {
    if (isOfOthers()) return false
    const row = page.load.data ? undefined : opening.known
    return isTripCancelled({ isCanceledTrip: row?.isCanceledTrip, ...record }, opening.archiveYear)
  }

  /**
   * A list has told already which type it is: then it is asked for together with the record, not after it. Null where it can't be
   * had; nobody takes a picture of half an application, though.
   */
  async function readType(reading: Promise<TravelApply>): Promise<TravelType | null | undefined> {
    const { known } = opening
    const guess = known && findTravelType(known).catch(() => undefined)
    const record = await reading
    const isSame = looseEqual(known?.travelTypeId, record.travelTypeId)
    try {
      return (isSame && (await guess)) || (await retryOnce(() => findTypeOf(record, kind)))
    } catch (failure) {
      if (page.isSnapshot) throw failure
      return null
    }
  }

  const page = useBillPage({
    type: flowTypeOf(kind),
    read,
    more,
    // Travellers come in any order.
    async findObjection(record, verdict) {
      const { id } = record
      const complaint =
        verdict === 'agree' && ((await findUnreadRows(record)) || (await findUnreadFiles(id!)))
      if (complaint) return { complaint }
      const [now, areFilesSame] = await Promise.all([
        readApplication(id!, opening.archiveYear),
        // A rejection doesn't wait for them.
        verdict === 'agree' ? areFilesAsShown(id!) : areFilesAsShown(id!).catch(() => true),
      ])
      // Whoever has read one trip agrees to no other that stands in its place by now.
      if (areFilesSame && compare(contentsOf(now), contentsOf(page.load.data!.record)) === 'same')
        return undefined
      return { complaint: '单据内容已变更，请核对后重新审批' }
    },
  })

  /** The type tells whether there is a budget to check; all that comes late is read before anybody agrees to it. */
  async function findUnreadRows(record: TravelApply): Promise<string | undefined> {
    if (isTypeUnknown.value) {
      await page.load.refresh()
      return isTypeUnknown.value
        ? '出差类别加载失败，请重新加载后再审批'
        : '出差类别刚刚加载完成，请查看后再审批'
    }
    const isChangeUnread = hasPendingChange(record) && changes.data.value === undefined
    if (names.value?.data && !isChangeUnread) return undefined
    await Promise.all([names.value?.known(), isChangeUnread && changes.readAnew(record.id!)])
    return '单据内容刚刚加载完成，请查看后再审批'
  }

  const ownFiles = () => files.data.value?.filter(({ orderType }) => !orderType)

  /**
   * They are part of what is agreed to: whoever is faster than they are waits for them, and reads them first if there are any.
   * Where they can't be had, nobody agrees.
   */
  async function findUnreadFiles(id: Id): Promise<string | undefined> {
    if (ownFiles()) return undefined
    try {
      await files.readAnew(id)
    } catch {
      return '附件加载失败，请重新加载后再审批'
    }
    return ownFiles()!.length ? '附件刚刚加载完成，请查看后再审批' : undefined
  }

  async function areFilesAsShown(id: Id): Promise<boolean> {
    const shown = ownFiles()
    return !shown || looseEqual(sizesOf(await retryOnce(() => readOwnAttachments(id))), sizesOf(shown))
  }

  /** All that its maker has filled in, and where it stands. */
  const contentsOf = (record: TravelApply) => {
    const { stored: _, ...contents } = toForm(record, kind)
    return { ...contents, state: record.state, changeReason: record.changeReason }
  }

  // ---- what stands below, and comes when it comes ----

  const booked = below(readBooked)
  /** Only whoever may give the trip up has to know. */
  const drawnOn = below(async (id) => !isForeign() && !!(await kind.isDrawnOn?.(id)))
  const changes = below((id) => readChanges(ofApplication(id)))
  /** People learn of files that have lost their content; of the platform's own pictures, such a one counts as missing. */
  const files = below(async (id) =>
    (await readAllAttachments(id)).filter((file) => isReadable(file) || !file.orderType),
  )

  function ofApplication(applyId: Id) {
    return { cid: loginContext().loginOrgId, applyId, archiveYear: opening.archiveYear }
  }
  async function readBooked(id: Id) {
    const { cid, applyId, archiveYear } = ofApplication(id)
    const ofKind = async () => (archiveYear ? [] : ((await kind.readOrders?.(await latest!)) ?? []))
    const [ofItsKind, others] = await Promise.all([ofKind(), readOrders(cid, applyId, archiveYear)])
    return filterSnapshotStatus([...ofItsKind, ...others], page.isSnapshot)
  }
  /** Each question costs the phone some milliseconds: those for which nobody waits don't hold up the page's outline. */
  async function readBeside(id: Id): Promise<void> {
    await nextPicture()
    for (const { refresh } of [booked, drawnOn, changes, files]) void refresh(id)
  }

  const readOrdersAnew = () => {
    for (const { refresh } of [booked, drawnOn]) if (page.record?.id) void refresh(page.record.id)
  }
  onLoad(() => {
    on('refreshApplySubsidy', readOrdersAnew)
    on('refreshApplyOrderList', readAnew)
    // Its form lies above, and leads back to whatever was below this page.
    on('applicationDeleted', (id) => looseEqual(id, page.record?.id) && pageNav.navigateBack())
    // What the person does here is told to the list of results alone.
    if (opening.isSearching) on('refreshSearchApplyOrderList', readAnew)
  })
  // An order may have been given back on its own page.
  onShow(readOrdersAnew)

  // ---- what can be done ----

  const viewer = computed<Viewer>(() => ({
    userId: loginContext().userId,
    isKeptElsewhere: !!form.value?.settings.isKeptElsewhere,
    // Whoever gives it up needs none of the other settings.
    known: async () => settings.value?.data ?? readSettings({ isKeptElsewhere: keptElsewhere }),
    isSearching: opening.isSearching,
    details: detailsNow(),
  }))
  const detailsNow = (): Viewer['details'] => ({
    // What else somebody gets for the trip speaks against giving it up, as they do.
    orders:
      typeof drawnOn.data.value === 'boolean'
        ? booked.data.value?.map((order) => ({ isLive: isLeft(order) }))
        : undefined,
    isDrawnOn: !!drawnOn.data.value,
    hasBudget: isTypeUnknown.value ? undefined : !!form.value && budgetShow(form.value),
    async readAnew() {
      await Promise.all([booked, drawnOn].map(({ readAnew }) => readAnew(page.record!.id!)))
      return detailsNow()
    },
  })
  /** Approvers decide about it, and do nothing else with it. */
  const isOfOthers = (): boolean => page.isSnapshot || page.link().aprv !== undefined
  const isForeign = (): boolean => !!opening.archiveYear || isOfOthers()
  /** Without an answer its buttons ask again. */
  const isEndKnown = (): boolean => end.value?.state !== 'loading'
  const actions = computed((): Action[] => {
    if (!page.record || opening.isReadOnly || isForeign() || !isEndKnown()) return []
    const offered = actionsOf(page.record, viewer.value)
    const isWaiting =
      isToBeCancelled(page.record, viewer.value) &&
      [booked, drawnOn].some(({ data }) => data.value === undefined)
    // It comes first: the others would move from under the finger.
    return isWaiting
      ? [{ text: getLan('apply_order_details.cancelBtn'), isWaiting, run: async () => {} }, ...offered]
      : offered
  })

  return reactive({
    page,
    form,
    isTypeUnknown,
    booked,
    drawnOn,
    changes,
    files,
    isForeign,
    isEndKnown,
    actions,
    viewer,
  })
}
export type ApplicationDetails = ReturnType<typeof useApplicationDetails>

/**
 * What stands below the record, and is asked for beside it. Undefined while unknown, null where it can't be had: that is
 * said, and nothing is offered that depends on it.
 */
function below<Data>(read: (id: Id) => Promise<Data>) {
  const data = shallowRef<Data | null>()
  let newest = 0
  async function refresh(id: Id): Promise<void> {
    const turn = ++newest
    data.value ??= undefined
    const found = await retryOnce(() => read(id)).catch(() => null)
    if (turn === newest) data.value = found
  }
  /** For whoever can't go on without it. */
  async function readAnew(id: Id): Promise<void> {
    // What was asked before knows less, and may come later.
    newest++
    data.value = await retryOnce(() => read(id))
  }
  return { data, refresh, readAnew }
}
