import { computed, ref, shallowRef } from 'vue'
import type { Id, Page } from '@/api/records/common'
import type { Confirmation, SentConfirmation } from '@/api/records/order-confirmation'
import { useSubmit } from '@/components/form/use-submit'
import { usePagedList, type Part } from '@/components/page/paged-list/use-paged-list'
import { getLan, textsOf } from '@/locales'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { reached, sendOnce } from '@/utils/sending-once'
import { asGiven, wholeList } from '@/utils/whole-list'

/** By tab: nobody has said anything yet, something is wrong, confirmed. */
const states: Confirmation[] = [0, 2, 1]

/** In what orders and whole trips differ. */
export interface Confirmed<Row> {
  /** `isWhole`: also what the page leaves out by its filter. */
  read(part: Part, state: Confirmation, isWhole?: boolean): Promise<Page<Row> | null | undefined>
  isFiltered?(): boolean
  idOf(row: Row): Id
  /** Rows that go together only. */
  groupOf(row: Row): Id
  noneChosen: string
  question(rows: readonly Row[]): string
  /** Why these can't be confirmed yet. */
  objection?(rows: readonly Row[]): string | undefined
  send(record: SentConfirmation): Promise<unknown>
  /** Something else follows a confirmation than a word. */
  goOn?(): Promise<boolean>
}

/** Travellers look through what was booked for them: they confirm it, or say what is wrong. */
export function useConfirmation<Row>(kind: Confirmed<Row>) {
  const text = textsOf('order_confirm')
  const tab = ref(0)
  const list = usePagedList<Row>((part) => kind.read(part, states[tab.value]!))
  const ticked = shallowRef<ReadonlySet<Id>>(new Set())

  const chosen = computed(() => list.rows.filter((row) => ticked.value.has(kind.groupOf(row))))
  const readAll = (state: Confirmation) => wholeList((part) => kind.read(part, state, true))
  /** An order and its change go together, though one of them may lie further down, or outside the filter. */
  async function wholeChoice(): Promise<readonly Row[]> {
    const hasAll = list.tail === 'end' && !kind.isFiltered?.()
    if (!chosen.value.length || hasAll) return chosen.value
    const rows = await withLoading(asGiven(readAll(states[tab.value]!)))
    const found = rows.filter((row) => ticked.value.has(kind.groupOf(row)))
    // Somebody else has dealt with them meanwhile.
    if (!found.length) void list.refresh()
    return found
  }
  const areAllChosen = computed(() => !!list.rows.length && chosen.value.length === list.rows.length)
  function toggle(row: Row) {
    const next = new Set(ticked.value)
    if (!next.delete(kind.groupOf(row))) next.add(kind.groupOf(row))
    ticked.value = next
  }
  const toggleAll = () => (ticked.value = new Set(areAllChosen.value ? [] : list.rows.map(kind.groupOf)))

  function start(): Promise<void> {
    ticked.value = new Set()
    return list.start()
  }
  function showTab(index: number) {
    tab.value = index
    return start()
  }

  const tell = (content: string) =>
    void modal.showAlert(getLan('tips'), content, { confirmText: getLan('iKnow') })

  async function send(rows: readonly Row[], comfirmStatus: 1 | 2, suggest: string): Promise<void> {
    const { userId, loginOrgId: cid } = loginContext()
    const idList = rows.map(kind.idOf)
    /** What has moved to the other tab has arrived. */
    async function haveMoved() {
      const there = (await readAll(comfirmStatus)).map(kind.idOf)
      return idList.every((one) => there.some((other) => looseEqual(one, other)))
    }
    const work = () => kind.send({ cid, userId, idList, comfirmStatus, suggest })
    await withLoading(sendOnce(work, reached(haveMoved)), getLan('submitting'))
    ticked.value = new Set()
    void list.refresh()
    if (comfirmStatus === 1 && (await kind.goOn?.())) return
    modal.showToast(text('orderConfirmSucess'), 'success')
  }

  const { isBusy, submit: confirm } = useSubmit(async () => {
    const rows = await wholeChoice()
    if (!rows.length) return tell(kind.noneChosen)
    const objection = kind.objection?.(rows)
    if (objection) return tell(objection)
    const answers = {
      cancelText: getLan('costItemList.cancelTitle'),
      confirmText: getLan('train_apply_refund.refundBtnText'),
    }
    const others = rows.length > chosen.value.length ? `${text('orderConfirmRuleTips')}\n` : ''
    const answer = await modal.showConfirm(text('navTitle'), others + kind.question(rows), answers)
    return answer.confirm ? send(rows, 1, '') : undefined
  })

  const isObjecting = ref(false)
  const startObjecting = () => (chosen.value.length ? (isObjecting.value = true) : tell(kind.noneChosen))
  const { isBusy: isSending, submit: object } = useSubmit(async (reason: string) => {
    const rows = await wholeChoice()
    return rows.length ? send(rows, 2, reason) : tell(kind.noneChosen)
  })

  return {
    tab,
    list,
    chosen,
    /** Tells one choice from the next. */
    choice: computed(() => [...ticked.value].join()),
    areAllChosen,
    isBusy: computed(() => isBusy.value || isSending.value),
    isTicked: (row: Row) => ticked.value.has(kind.groupOf(row)),
    toggle,
    toggleAll,
    start,
    showTab,
    confirm,
    isObjecting,
    startObjecting,
    object,
    isFiltered: () => kind.isFiltered?.() ?? false,
  }
}

export type Confirming<Row> = ReturnType<typeof useConfirmation<Row>>
